// The deck for a fight in the arena: the quest decks, one in view. From here one goes on to the rivals.
#pragma once

#include "quest/sortie/CQuestSortie.h"

inline constexpr Panel GetArenaDeck{"arena/deck", Panel::MAIN, Panel::ACTIVE};

class CArenaDeckController : public CQuestSortie {
public:
    // Saves the decks first. The rivals come whether that succeeds or not.
    void buttonSelectTarget();

    void start() override;

    REFLECT(CArenaDeckController, buttonSelectTarget)

private:
    void resetView();
    void showTarget();
};
