// From the decision to the menu: the last banner, the request, the result, and the way back.
#pragma once

class CBattleInnerManager;

class BattleEnd {
public:
    explicit BattleEnd(CBattleInnerManager& battle) : battle(battle) {}

    void toEndAnimation(bool win, bool lose);
    void EndWinView();
    void EndLoseView();

    void PhaseShowResult();
    void PhaseShowResultLose();
    void PhaseShowArenaResult();
    void PhaseEndBattle();

    void DecideButtonInResult(); // the result was read

private:
    int WinLoseAnimationIndex = 0; // the effect that loops until it is touched
    CBattleInnerManager& battle;
};
