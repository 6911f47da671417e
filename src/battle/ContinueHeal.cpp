/*
 * The offer to continue, its two answers and the count of continues; each passes straight to
 * toCome().
 */
#include "battle/ContinueHeal.h"

#include "battle/rules/ToCome.h"

void ContinueHeal::showContinueHealPopup() {
    toCome();
}

void ContinueHeal::doContinueHealButton() {
    toCome();
}

void ContinueHeal::cancelContinueHealButton() {
    toCome();
}

int ContinueHeal::getContinueCount() const {
    toCome();
    return {};
}
