// The last stop before a quest battle: the player's decks, one in view, and the button that goes to battle
// with it. A DeckPager stands beside it.
#pragma once

#include "data/Battle.h"
#include "engine/scene/Template.h"
#include "shell/overlay/Panel.h"
#include "toolkit/action/Action.h"

inline constexpr Panel GetSortieObject{"quest/sortie", Panel::MAIN, Panel::ACTIVE};

class CQuestSortie : public Vel::Action {
public:
    // Slides in. The callback comes when the player goes back instead of into the battle.
    void ShowQuestSortie(const CTBattleData* battle, int difficulty, engine::Callback<void()> closeCallback);

    // Called by the pages when a deck has changed.
    void OnDeckMemberChanged(bool isDeckChanged);

    void ShowBattleDetail(); // what the battle holds

    void ShowNextDeck() { turn(1); }
    void ShowPreviousDeck() { turn(-1); }
    void Sortie();
    // Slides out, and sends what was changed.
    void CloseSelf();

    engine::Template DeckFrameTemplate;

    REFLECT(CQuestSortie, DeckFrameTemplate, ShowBattleDetail, ShowNextDeck, ShowPreviousDeck, Sortie)

protected:
    void setDeckEditView();

    const CTBattleData* m_Data = nullptr;
    DECK_TYPE m_deckType = DECK_TYPE::QUEST; // that the pages are drawn as
    std::string m_arenaRule;                 // for pages of the arena
    int m_difficulty = 0;

private:
    void turn(int step);
    void slideOut();
};
