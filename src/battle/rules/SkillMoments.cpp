/*
 * Fires the effects of skills whose conditions hold at a trigger or a moment. The two check
 * functions pack who acts, on whom and with what into a SkillMoment; fireEffects takes it through
 * the skill's effects, asks SkillCondition, and applies what passes to the units aimed at.
 * SkillCondition asks _sc about single terms, and _sc leaves a unit's properties to _scc. An
 * effect whose condition has no record passes at every such call.
 */
#include "battle/rules/SkillMoments.h"

#include "battle/rules/Bufs.h"
#include "battle/rules/Combatant.h"
#include "battle/rules/Condition.h"
#include "battle/rules/SkillTypes.h"
#include "data/CData.h"
#include "toolkit/Random.h"

#include <algorithm>

using C = CTSkillCondition::C;
using B = CTSkillCondition::B;
using T = CTSkillCondition::T;

// --- whose effects fire ---

namespace {

// The five effects of a skill, one after the other: each may change what the next one asks about.
void fireEffects(const SkillMoment& moment, bool lastingOnly = false) {
    // The conditions read fireSkill->type, so a moment without that skill must end here.
    if (!moment.fireSkill || !moment.effectSkill) return;
    for (int slot = 0; slot < CTSkillData::BUF_NUM; ++slot) {
        const CTSkillData::Buf effect = moment.effectSkill->buf(slot);
        const CTBuf* const buf = CData::I()->getBuf(effect.id);
        if (!buf || !SkillCondition(moment, effect.condition)) continue;
        // The condition was asked once, but the chance is rolled for each unit. The roll comes
        // before the lastingOnly test, so effects skipped by it use up a roll too.
        for (Combatant* unit :
            makeBufRadiusTarget(moment.skillUser, moment.skillTarget, effect.target, effect.radius))
            if (Vel::C::prob(float(effect.prob)) && !(lastingOnly && actsAtOnce(*buf)))
                ApplyBufInSkillCondition(
                    *unit, *moment.skillUser, *moment.effectSkill, *buf, effect.condition);
    }
}

} // namespace

// The unit is user, target and attacker in one, so "c" and "o" terms read the same unit.
void checkPassiveSkillCondition(Combatant& unit, T trigger, bool lastingOnly) {
    for (const UnitSkill& passive : unit.passiveSkills)
        fireEffects({&unit, &unit, &unit, passive.data, passive.data, trigger, B::NONE}, lastingOnly);
}

void checkUseSkillCondition(
    Combatant& unit, Combatant* skillUser, Combatant* skillTarget, const CTSkillData* skill, B moment) {
    if (!skill) return;
    // The skill's own effects go first, so the conditions of passive skills already see what these
    // changed.
    if (&unit == skillUser) fireEffects({skillUser, skillTarget, skillUser, skill, skill, T::NONE, moment});
    // For a unit that is hit, "the target" of its own passive skills is the attacker.
    Combatant* const opposite = &unit == skillTarget ? skillUser : skillTarget;
    // The passive skill supplies the effects, but fireSkill stays the skill in use, so terms about
    // the kind of attack ask about the action.
    for (const UnitSkill& passive : unit.passiveSkills)
        fireEffects({&unit, opposite, skillUser, skill, passive.data, T::NONE, moment});
}

// --- conditions ---

namespace {

// The first word of the list that the term contains.
template <class Meaning>
const std::pair<std::string_view, Meaning>* wordIn(
    const std::string& term, const ConditionWords<Meaning>& words) {
    // The first match wins, so the order of the list matters where one word is part of another.
    const auto word = std::ranges::find_if(
        words, [&](const auto& each) { return term.find(each.first) != std::string::npos; });
    return word == words.end() ? nullptr : &*word;
}

// One property of a unit; `rest` is what the term compares it with.
bool _scc(const Combatant& unit, const SkillMoment& moment, C property, const std::string& rest) {
    const auto compare = [&](auto value) { return checkRemString(rest, int(value), 0); };
    switch (property) {
    case C::NONE: return true;
    case C::WEAPON: return compare(unit.weapon);
    case C::MOVE: return unit.moveType && compare(unit.moveType->moveType);
    case C::ELEMENT: return compare(unit.element);
    case C::HP: return checkRemString(rest, unit.hp, unit.maxhp());
    case C::ATK: return compare(unit.atk());
    case C::DEF: return compare(unit.def());
    case C::MDEF: return compare(unit.mdef());
    case C::ALIVE: return !unit.dead();
    // True for the unit that deals the damage; ATTACK_ENEMY is its counterpart for any other unit.
    case C::ATTACK_ME: return &unit == moment.attacker && isDamage(moment.fireSkill->type);
    case C::ATTACK_ENEMY: return &unit != moment.attacker && isDamage(moment.fireSkill->type);
    case C::ENABLE_COUNTER: return moment.attacker && unit.isEnableCounter(*moment.attacker);
    case C::ENABLE_CHASE: return moment.attacker && unit.isEnableChaser(*moment.attacker);
    default: return false; // words without a meaning
    }
}

// One term. A term that names a trigger or a moment asks for nothing else.
bool _sc(const SkillMoment& moment, std::string term) {
    const auto has = [&](std::string_view word) { return term.find(word) != std::string::npos; };
    // t_always holds at the moments of an action as well, while b_always fails at the triggers of
    // a turn, where b is NONE.
    if (has("t_always") || (has("b_always") && moment.b != B::NONE)) return true;
    if (const auto* trigger = wordIn(term, CTSkillCondition::T_DICT)) return trigger->second == moment.t;
    if (const auto* when = wordIn(term, CTSkillCondition::B_DICT)) return when->second == moment.b;
    // For other skills the term is not refused yet but goes on to the checks below.
    if (has("mystery") && isUnitMystery(moment.fireSkill->type)) return true;

    const Combatant* subject = nullptr;
    if (term.starts_with('c')) subject = moment.skillUser;
    if (term.starts_with('o')) {
        subject = moment.skillTarget;
        // One list of words serves both sides: an "o_" term is looked up in its "c_" form, on the
        // target.
        term.replace(0, 2, "c_");
    }
    // An "o" term fails when there is no target, before the unit is dereferenced.
    if (!subject) return false;
    const auto* const property = wordIn(term, CTSkillCondition::C_DICT);
    if (!property) return false;
    cut(term, property->first);
    return _scc(*subject, moment, property->second, term);
}

} // namespace

bool SkillCondition(const SkillMoment& moment, std::string_view conditionId) {
    const CTSkillCondition* const record = CData::I()->getSkillCondition(conditionId);
    return !record || holds(record->condition, [&](const std::string& term) { return _sc(moment, term); });
}
