/*
 * Calls toCome() in each function, and hands back a value-initialized HitLook or an empty NodeRef
 * where a result is due.
 */
#include "battle/view/DamageNumber.h"

#include "battle/rules/ToCome.h"

HitLook hitLook(EFFECT_TYPE, int, bool) {
    toCome();
    return {};
}

void shootDamageNumber(const HitLook&, engine::Vec3, engine::Object*) {
    toCome();
}

Vel::NodeRef createDamageEffect(engine::Vec3, int, EFFECT_TYPE) {
    toCome();
    return {};
}
