#include "battle/rules/WinLose.h"

#include "battle/rules/ToCome.h"

bool checkWinCondition(const BattleState&) {
    toCome();
    return {};
}

bool checkLoseCondition(const BattleState&) {
    toCome();
    return {};
}

bool checkWinloseCondition(const BattleState&, const ConditionList&) {
    toCome();
    return {};
}
