/*
 * Fills two facing views, either with the live state of the fighters in an action or with a
 * forecast of an attack or support, and slides a skill name across. The forecast is written once,
 * by UpdateCharaStatusPredict. UpdateCharaStatus stores two pointers that frame reads again on
 * each pass, so while they are set the live values replace the forecast. Both ways begin with
 * showFighter, which hides the optional marks, and then add what applies.
 */
#include "battle/view/CSingleBattleHeader.h"

#include "battle/rules/Combatant.h"
#include "battle/rules/Damage.h"
#include "battle/view/attack/CBattlerData.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Object;
using engine::Vec3;

namespace {

// Bars are FULL_BAR wide at full hit points. The banner rests at x = 0 and starts and ends
// BANNER_WAY to either side.
constexpr float FULL_BAR = 146, BANNER_HEIGHT = 170, BANNER_WAY = 750, BANNER_SECONDS = 0.3f;

void write(const Object& view, const char* part, int number) {
    parts::write(view, part, std::to_string(number));
}

// A maximum of 0 gives an empty bar instead of a division by zero. Otherwise 50 of 100 hit points
// make a width of 73.
void setBar(const Object& view, const char* part, int hp, int maxhp) {
    parts::setWidth(view, part, maxhp > 0 ? float(hp) / float(maxhp) * FULL_BAR : 0);
}

// What both views say of a fighter, be it a unit or its data.
template <class Fighter>
void showFighter(const Object& view, engine::Image& face, const Fighter& fighter) {
    CResource& pictures = *CResource::I();
    face.sprite = pictures.getCharaStatusSprite(fighter.resourceId);
    // These marks apply only in some forecasts, so they are hidden first. Code that shows one must
    // run after showFighter.
    for (const char* part : {"hpBefore", "arrow", "hpGaugeHeal", "hpGaugeDamage", "up", "down"})
        parts::show(view, part, false);
    parts::write(view, "name", fighter.unitName);
    parts::write(view, "wname", "-");
    write(view, "lv", fighter.level);
    parts::setPicture(view, "element", pictures.getElemnetSprite(fighter.element, fighter.weapon));
}

// Writes over the plain hit points that the forecast put in "hp" and reveals the old value with
// its arrow.
void showChange(const Object& view, int before, int after) {
    write(view, "hpBefore", before);
    write(view, "hp", after);
    parts::show(view, "hpBefore", true);
    parts::show(view, "arrow", true);
}

// The fraction of the damage is cut off. Without an attack skill the damage is 0.
int damageOf(const Combatant& attacker, const Combatant& defender) {
    EFFECT_TYPE flags = EFFECT_TYPE::NONE;
    const CTSkillData* const skill = attacker.attackSkill();
    return skill ? int(calcAttackDamageAdv(skill, attacker, defender, flags)) : 0;
}

} // namespace

// --- the fighters of an action ---

void CSingleBattleHeader::UpdateCharaStatus(CBattlerData* left, CBattlerData* right) {
    // Only the pointers are kept, so both fighters must stay alive until others, or null, take
    // their place.
    leftBattler = left;
    rightBattler = right;
}

void CSingleBattleHeader::frame() {
    Action::frame();
    UpdateStatus(left(), leftBattler);
    UpdateStatus(right(), rightBattler);
}

void CSingleBattleHeader::UpdateStatus(Side side, const CBattlerData* fighter) {
    // Without a fighter the view keeps what it last showed, which leaves a forecast standing.
    if (!fighter) return;
    const auto& [view, face] = side;
    showFighter(view, face, *fighter);
    parts::write(view, "hp", std::to_string(fighter->hp) + "/" + std::to_string(fighter->maxhp));
    write(view, "atk", fighter->atk);
    // Replaces the "-" that showFighter has just written, if there is an attack skill.
    if (const CTSkillData* const skill = fighter->unitData->attackSkill())
        parts::write(view, "wname", skill->name);
    setBar(view, "hpGauge", fighter->hp, fighter->maxhp);
}

// --- the forecast ---

void CSingleBattleHeader::UpdateCharaStatusPredict(
    const Combatant& leftUnit, const Combatant& rightUnit, bool support) {
    // Run once for each side with the roles swapped. showFighter has to come before the
    // prediction, which turns some of the hidden marks on again.
    const auto predict = [&](Side side, const Combatant& unit, const Combatant& opponent, bool isLeft) {
        const Object& view = side.view;
        showFighter(view, side.face, unit);
        write(view, "hp", unit.hp);
        const auto [before, after] = support ? predictSupport(view, unit, isLeft ? nullptr : &opponent)
                                             : predictAttack(view, unit, opponent, isLeft);
        const char* const difference = support ? "hpGaugeHeal" : "hpGaugeDamage";
        // The main bar has the width after the action, the second one the width before. With 50 of
        // 100 hit points and 20 damage they are 43.8 and 73 wide; with a heal of 20, 102.2 and 73.
        setBar(view, "hpGauge", after, unit.maxhp());
        setBar(view, difference, before, unit.maxhp());
        parts::show(view, difference, after != before);
    };
    predict(left(), leftUnit, rightUnit, true);
    predict(right(), rightUnit, leftUnit, false);
}

// `supporter`: who heals the unit; none when the unit itself is the healer.
CSingleBattleHeader::Change CSingleBattleHeader::predictSupport(
    const Object& view, const Combatant& unit, const Combatant* supporter) {
    if (!supporter) {
        if (unit.supportSkill()) write(view, "atk", unit.supportSkill()->power);
        return {unit.hp, unit.hp};
    }
    const CTSkillData* const skill = supporter->supportSkill();
    const int heal = skill ? calcSupportSkillHeal(skill, *supporter, unit) : 0;
    // A heal stops at the maximum: 90 of 100 with a heal of 30 gives 100.
    const int after = std::min(unit.hp + heal, unit.maxhp());
    showChange(view, unit.hp, after);
    write(view, "atk", 0);
    return {unit.hp, after};
}

CSingleBattleHeader::Change CSingleBattleHeader::predictAttack(
    const Object& view, const Combatant& unit, const Combatant& opponent, bool isAttacker) {
    if (!unit.attackSkill()) return {unit.hp, unit.hp};
    // A counter needs an attack skill on the other side and equal ranges. The attacker always
    // strikes and is struck only when countered; the defender is always struck and strikes only
    // when countering.
    const bool isCountered = opponent.attackSkill() && unit.range() == opponent.range();
    const bool strikes = isAttacker || isCountered, isStruck = !isAttacker || isCountered;
    write(view, "atk", strikes ? damageOf(unit, opponent) : 0);
    if (strikes) {
        const bool mayBeGuarded = calcGuardProb(unit, opponent) > 0;
        parts::show(view, "down", mayBeGuarded);
        // The two marks exclude each other: a possible guard hides the chance of a critical hit.
        parts::show(view, "up", !mayBeGuarded && calcCriticalProb(unit) > 0);
    }
    if (!isStruck) return {unit.hp, unit.hp};
    // Hit points end at 0 at the lowest: 12 less 20 damage shows 0.
    const int after = std::max(unit.hp - damageOf(opponent, unit), 0);
    showChange(view, unit.hp, after);
    return {unit.hp, after};
}

// --- the skill's name ---

Vel::NodeRef CSingleBattleHeader::showSkillNameAnimation(const std::string& text, bool left) {
    // Activation, starting place and text take effect during this call; only the slide waits for
    // the returned node to run.
    skillName->setActive(true);
    skillName->setPosition({left ? -BANNER_WAY : BANNER_WAY, BANNER_HEIGHT});
    parts::write(*skillName, "Text", text);
    return Vel::MoveTo::create(skillName, {0, BANNER_HEIGHT}, BANNER_SECONDS, Vel::Ease::QUAD_OUT);
}

Vel::NodeRef CSingleBattleHeader::hideSkillNameAnimation(const std::string&, bool left) {
    const Vec3 away{left ? BANNER_WAY : -BANNER_WAY, BANNER_HEIGHT};
    // The name is switched off only after the slide, or it would vanish before leaving.
    return Vel::Sequence::create({
        Vel::MoveTo::create(skillName, away, BANNER_SECONDS, Vel::Ease::QUAD_OUT),
        Vel::SetActive::create(skillName, false),
    });
}
