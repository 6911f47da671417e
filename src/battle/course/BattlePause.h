// Holds the whole battle still, both computer players included, while views lie over it. The battle goes on
// when the last of these views has closed.
#pragma once

#include <set>

class CBattleInnerManager;

class BattlePause {
public:
    explicit BattlePause(CBattleInnerManager& battle) : battle(battle) {}

    enum class By { MENU, DECK_CHECK, HEAL_OFFER };

    void hold(By view);
    void release(By view);
    void releaseAll();
    bool isOn() const { return !views_.empty(); }

private:
    // The mask keeps the player from touching the field in the enemies' turn. Under a view it is not needed.
    // The button that fires an aimed mystery lies over the views, too, and would begin an action below them.
    void showControls();

    std::set<By> views_;
    CBattleInnerManager& battle;
};
