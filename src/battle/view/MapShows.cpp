/*
 * Calls toCome() in both functions and hands the controller an empty NodeRef.
 */
#include "battle/view/MapShows.h"

#include "battle/rules/ToCome.h"

Vel::NodeRef simpleAttack(CBattleController&) {
    toCome();
    return {};
}

Vel::NodeRef noEffectAttack(CBattleController&) {
    toCome();
    return {};
}
