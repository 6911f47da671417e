/*
 * Turns the flags of a hit into a look and shows that look as an effect whose picture carries the
 * number. hitLook() chooses from the table and fills in the number; shootDamageNumber() starts the
 * effect and swaps its picture, while createDamageEffect() puts the same call into a node that
 * runs later.
 */
#include "battle/field/DamageNumber.h"

#include "net/CResource.h"
#include "shell/effects/CEffectManager.h"
#include "toolkit/action/Steps.h"

#include <algorithm>

namespace {

using E = EFFECT_TYPE;

constexpr int HIGHEST_NUMBER = 99999; // the effects have five places for digits

constexpr HitLook PLAIN{"damage", "damage", "08_damage"};
constexpr HitLook HEAL{"damage_heal", "heal", "01_wait"};

struct LookRow {
    E type;
    HitLook look;
};
// Of damage. The first row that fits counts.
constexpr LookRow LOOKS[] = {
    {E::AVOID, {"damage_miss", "", "12_avoid"}},
    {E::GUARD_BREAK, {"damage_guardbreak", "guardbreak", "08_damage"}}, // in close-ups alone
    {E::GUARD, {"damage_guard", "guard", "11_guard"}},
    {E::CRITICAL, {"damage_critical", "critical", "08_damage"}},
    {E::ELEMENT_NADV, {"damage_resist", "resist", "08_damage"}},
    {E::ELEMENT_ADV, {"damage_weak", "weak", "08_damage"}},
};

HitLook lookOf(E type, bool isCloseUp) {
    // Damage is asked first, so a type with both flags looks like damage. Earlier rows of the
    // table win: a critical hit with an elemental advantage shows as critical.
    if (has(type, E::DAMAGE)) {
        for (const LookRow& row : LOOKS)
            if (has(type, row.type) && (isCloseUp || row.type != E::GUARD_BREAK)) return row.look;
        return PLAIN;
    }
    return has(type, E::HEAL) ? HEAL : PLAIN;
}

} // namespace

HitLook hitLook(E type, int param, bool isCloseUp) {
    HitLook look = lookOf(type, isCloseUp);
    if (!look.label.empty()) look.number = param;
    return look;
}

void shootDamageNumber(const HitLook& look, engine::Vec3 position, engine::Object* parent) {
    const std::string effect(look.effect);
    // Capped before the digits are counted, since the effect is given their count: 480 gives 3,
    // while 1234567 becomes 99999 and gives 5.
    const int number = std::min(look.number, HIGHEST_NUMBER);
    const auto digits = std::to_string(std::to_string(number).size());
    const int id = CEffectManager::I()->shotEffect("effect/battle/" + effect, effect, digits, position,
        {1, 1, 1}, {}, parent, {}, CEffectManager::FRONT);
    if (auto picture = CResource::I()->getDamageNumberApplyed(effect, look.label, number))
        CEffectManager::I()->setSwapImage(id, {{0, std::move(picture)}});
}

Vel::NodeRef createDamageEffect(engine::Vec3 position, int damage, E type) {
    HitLook look = has(type, E::DAMAGE) || !has(type, E::HEAL) ? PLAIN : HEAL;
    look.number = damage;
    // The look is copied into the node; its texts are constants, so they outlast it.
    return Vel::Callback::create(engine::nobody, [=] { shootDamageNumber(look, position); });
}
