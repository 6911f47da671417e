// Holds the whole battle still, both computer players included, while something lies over it. It goes on when
// the last of them has closed.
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
    void showMask(); // over the field in the enemies' turn, but not under a view

    std::set<By> views_;
    CBattleInnerManager& battle;
};
