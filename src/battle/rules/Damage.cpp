/*
 * Works out a hit in two steps that share one set of flags. skillProbCheck rolls the chances into
 * the flags; calcAttackSkillDamage then reads them, takes the defence off the base damage,
 * multiplies by elements and special attacks, and adds the element flags to the same set. The
 * rolls must therefore come first. The attacker's attack_element decides whether the defender's
 * physical or magical stats count. Healing takes neither rolls nor defence.
 */
#include "battle/rules/Damage.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Unit.h"
#include "toolkit/Maths.h"
#include "toolkit/Random.h"

#include <algorithm>

namespace {

using Stat = int (Combatant::*)() const;

// What the defender sets against an attack of that kind.
int against(const Combatant& attacker, const Combatant& defender, Stat physic, Stat magic) {
    // An attack of any other kind meets 0 everywhere: no defence, no guard and no mitigation.
    switch (attacker.attack_element) {
    case AttackElement::PHYSIC: return (defender.*physic)();
    case AttackElement::MAGIC: return (defender.*magic)();
    default: return 0;
    }
}

float calcAvoidProb(const Combatant& attacker, const Combatant& defender) {
    const bool canBeAvoided =
        attacker.attack_element == AttackElement::PHYSIC || attacker.attack_element == AttackElement::MAGIC;
    // Leaves before luck is added, so luck does not help against other kinds of attack.
    if (!canBeAvoided) return 0;
    // Luck counts in whole tens: an avoid stat of 5 and a luck of 39 give 8 percent.
    return float(
        against(attacker, defender, &Combatant::physic_avoid, &Combatant::magic_avoid) + defender.luck / 10);
}

// By how much a bonus widens the advantage or disadvantage of elements, in percentage points.
int advantageBonus(const Combatant& attacker, const Combatant& defender) {
    int bonus = 0;
    if (const auto* const ground = attacker.tileEffect.find(TILE_EFFECT::CHANGE_ADV))
        bonus = (*ground)->value;
    // ELEMENT_INTENSE_DELETE cancels only the part that comes from the buf; the ground's bonus
    // stays.
    if (attacker.isHaveBuf(CTBuf::Effect::ELEMENT_INTENSE) &&
        !defender.isHaveBuf(CTBuf::Effect::ELEMENT_INTENSE_DELETE))
        bonus += attacker.element_intence();
    return bonus;
}

float elementAdvantage(
    const CTSkillData* skill, const Combatant& attacker, const Combatant& defender, EFFECT_TYPE& flags) {
    // A missing skill, or one whose element is UNIT, strikes with the attacker's own element.
    const Element element = skill && skill->element != Element::UNIT ? skill->element : attacker.element;
    const float advantage = CData::I()->getElementAdvantage(element, defender.element);
    // Neutral pairs leave here, so a bonus cannot create an advantage and no flag is set.
    if (advantage == 1) return 1;
    const float bonus = float(advantageBonus(attacker, defender)) / 100;
    flags |= advantage > 1 ? EFFECT_TYPE::ELEMENT_ADV : EFFECT_TYPE::ELEMENT_NADV;
    // A bonus of 20 points turns 1.5 into 1.7, and 0.5 into 0.3.
    return advantage > 1 ? advantage + bonus : advantage - bonus;
}

// What the attacker is good at: places, and kinds of enemies. Added up in this order.
float specialAttack(const Combatant& attacker, const Combatant& defender) {
    // Drops the bonuses for places as well as those for kinds of enemies.
    if (defender.isHaveBuf(CTBuf::Effect::SPATK_DELETE)) return 1;
    const CData& data = *CData::I();
    const std::string& id = attacker.characterId;
    // Bonuses add up on top of 1 and do not multiply each other: 0.5 and 0.2 give 1.7.
    float sum = 1;
    const CActiveMapData* const map = attacker.battle ? attacker.battle->getActiveMapData() : nullptr;
    // Without a battle or data for its map only the place bonuses fall away.
    if (const CTBattleData* const place = map ? data.getBattleData(map->id) : nullptr) {
        sum += data.getWorldSPAttack(id, place->midmapId);
        sum += data.getQuestSPAttack(id, place->questId);
        sum += data.getBattleSPAttack(id, place->id);
    }
    sum += data.getEnemySPAttack(id, defender.cId);
    if (const CTCharacter* const unit = data.getCharacterData(id)) {
        if (defender.moveType) sum += unit->getSPMoveType(defender.moveType->moveType);
        sum += unit->getSPWeaponType(defender.weapon);
        sum += unit->getSPElementType(defender.element);
    }
    return sum;
}

} // namespace

// --- chances ---

EFFECT_TYPE skillProbCheck(const Combatant& attacker, const Combatant& defender, EFFECT_TYPE flags) {
    using Vel::C::prob;
    if (prob(calcAvoidProb(attacker, defender))) flags |= EFFECT_TYPE::AVOID;
    if (prob(calcGuardProb(attacker, defender))) {
        flags |= EFFECT_TYPE::GUARD;
        // GUARD stays set beside GUARD_BREAK, so even a broken guard rules out a critical below.
        if (prob(calcPerforateProb(attacker, defender))) flags |= EFFECT_TYPE::GUARD_BREAK;
    }
    // Rolled in any case, so that each hit takes its draws in the same order.
    if (prob(calcCriticalProb(attacker)) && !has(flags, EFFECT_TYPE::GUARD)) flags |= EFFECT_TYPE::CRITICAL;
    return flags;
}

float calcGuardProb(const Combatant& attacker, const Combatant& defender) {
    // The cap of 95 keeps a guard from ever being certain, however high the stat.
    return float(
        std::clamp(against(attacker, defender, &Combatant::physic_guard, &Combatant::magic_guard), 0, 95));
}

float calcPerforateProb(const Combatant& attacker, const Combatant& defender) {
    return float(std::clamp(
        against(attacker, defender, &Combatant::physic_perforate, &Combatant::magic_perforate), 0, 100));
}

float calcCriticalProb(const Combatant& attacker) {
    return float(attacker.critical() + attacker.luck / 10);
}

// --- damage ---

float calcAttackBaseDamage(const CTSkillData* skill, const Combatant& attacker) {
    // Power 50 and powerP 120 with an attack of 200 give 50 + 240 = 290.
    return skill ? float(skill->power) + float(skill->powerP) * float(attacker.atk()) / 100 : 0;
}

float calcAttackDamageAdv(
    const CTSkillData* skill, const Combatant& attacker, const Combatant& defender, EFFECT_TYPE& flags) {
    const int defence = against(attacker, defender, &Combatant::def, &Combatant::mdef);
    // Defence comes off before the multiplication: 290 against a defence of 90, magnified by 1.5,
    // gives 300.
    return (calcAttackBaseDamage(skill, attacker) - float(defence)) *
           calcAttackMagnification(skill, attacker, defender, flags);
}

float calcAttackMagnification(
    const CTSkillData* skill, const Combatant& attacker, const Combatant& defender, EFFECT_TYPE& flags) {
    return elementAdvantage(skill, attacker, defender, flags) * specialAttack(attacker, defender);
}

int calcAttackSkillDamage(
    const CTSkillData* skill, const Combatant& attacker, const Combatant& defender, EFFECT_TYPE& flags) {
    if (has(flags, EFFECT_TYPE::AVOID)) return 0;
    const bool isGuarded = has(flags, EFFECT_TYPE::GUARD);
    float guard = 1;
    // A mitigation of 50 lets half of the damage through; a broken guard lets all of it through.
    if (isGuarded && !has(flags, EFFECT_TYPE::GUARD_BREAK))
        guard =
            float(100 - against(attacker, defender, &Combatant::physic_mitig, &Combatant::magic_mitig)) / 100;
    // Guard is tested again, so the rule also holds for flags that were not rolled by
    // skillProbCheck.
    const float critical = has(flags, EFFECT_TYPE::CRITICAL) && !isGuarded ? 1.5f : 1;
    const float damage = calcAttackDamageAdv(skill, attacker, defender, flags);
    // When defence exceeds the base damage the product is negative, and the hit still costs 1.
    return std::max(Vel::C::ceil(guard * (critical * damage)), 1);
}

int calcSupportSkillHeal(const CTSkillData* skill, const Combatant& healer, const Combatant& target) {
    if (!skill) return 0;
    // power is a share of the target's maximum, powerP one of the healer's attack: 20 percent of
    // 500 and 50 percent of 120 heal 160.
    return Vel::C::ceil(
        float(target.maxhp() * skill->power) / 100 + float(healer.atk() * skill->powerP) / 100);
}
