/*
 * Answers enter, attack and leave with a call of toCome() and an empty NodeRef; reset and clear
 * only make the call.
 */
#include "battle/view/CloseUp.h"

#include "battle/rules/ToCome.h"

void CloseUp::reset() {
    toCome();
}

Vel::NodeRef CloseUp::enter(CBattleController&) {
    toCome();
    return {};
}

Vel::NodeRef CloseUp::attack(CBattleController&) {
    toCome();
    return {};
}

Vel::NodeRef CloseUp::leave(CBattleController&) {
    toCome();
    return {};
}

void CloseUp::clear() {
    toCome();
}
