/*
 * The steps at the end of a battle, from the last animation to the button in the result; each one
 * passes straight to toCome().
 */
#include "battle/BattleEnd.h"

#include "battle/rules/ToCome.h"

void BattleEnd::toEndAnimation(bool, bool) {
    toCome();
}

void BattleEnd::EndWinView() {
    toCome();
}

void BattleEnd::EndLoseView() {
    toCome();
}

void BattleEnd::PhaseShowResult() {
    toCome();
}

void BattleEnd::PhaseShowResultLose() {
    toCome();
}

void BattleEnd::PhaseShowArenaResult() {
    toCome();
}

void BattleEnd::PhaseEndBattle() {
    toCome();
}

void BattleEnd::DecideButtonInResult() {
    toCome();
}
