/*
 * Each method calls toCome(), and CheckResult() has false behind it: not decided.
 */
#include "battle/TurnLoop.h"

#include "battle/rules/ToCome.h"

void TurnLoop::frame() {
    toCome();
}

void TurnLoop::TurnEnd() {
    toCome();
}

bool TurnLoop::CheckResult() {
    toCome();
    return {};
}

void TurnLoop::EndAIOneAction() {
    toCome();
}
