/*
 * Carries one use of a skill through its conditions, its hits and the counter and chaser that may
 * follow. begin sets the fighters, prepare and strike open the exchange, and each followUp that
 * returns true has already dealt another blow, with the fighters swapped if the other side struck.
 * m_UseSkillDataList collects the skills used over the whole exchange, while m_BattleProcessList
 * holds the hits of the latest blow. The hits leave the dead in place; removeDead takes them off
 * as a step of its own.
 */
#include "battle/rules/Exchange.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/CBattleLog.h"
#include "battle/rules/Combatant.h"
#include "battle/rules/SkillMoments.h"
#include "battle/rules/SkillTypes.h"
#include "data/CData.h"
#include "data/Parameter.h"
#include "toolkit/Log.h"
#include "toolkit/Maths.h"

#include <algorithm>
#include <set>

using B = CTSkillCondition::B;

bool Exchange::begin(
    const CTSkillData* skill, Combatant& attack, std::vector<Combatant*> defence, TilePos targetTile) {
    if (!skill) return false;
    // A radius with one entry means a single target, and any other number of defenders is refused.
    // An area skill may start with an empty list.
    const bool hasOneTarget = skill->radius.size() == 1;
    if (hasOneTarget && defence.size() != 1) return false;

    m_AttackUnit = &attack;
    // A unit that targets itself goes into the list instead, so followUp finds no opponent and
    // ends.
    m_DefenceUnit = hasOneTarget && defence[0] != &attack ? defence[0] : nullptr;
    // Targets are in m_DefenceUnit or in the list, never in both; the loops that visit both would
    // otherwise hit a unit twice.
    m_DefenceUnitList = m_DefenceUnit ? std::vector<Combatant*>() : std::move(defence);
    m_UseSkillData = skill;
    m_UseSkillDataList = {{m_AttackUnit, m_DefenceUnit, skill}};
    m_BattleProcessList.clear();
    m_TargetTile = targetTile;
    leftToRight = !attack.isEnemy();
    m_bCounterAttack = m_bChaserAttack = isDamageFixed_ = false;
    if (CBattleLog::I() && isMystery(skill->type)) CBattleLog::I()->addMysteryLog();
    return true;
}

void Exchange::prepare() {
    checkUseSkillCondition(B::BEFORE);
    if (isUnitMystery(m_UseSkillData->type)) checkUseSkillCondition(B::MYSTERY);
}

// Asks for the attacker first, then for the defender. With a list of targets the attacker is asked
// once without a defender and again for each target.
void Exchange::checkUseSkillCondition(const SUseSkillData& use, B moment) {
    ::checkUseSkillCondition(*use.atk, use.atk, use.def, use.skill, moment);
    if (use.def) ::checkUseSkillCondition(*use.def, use.atk, use.def, use.skill, moment);
    for (Combatant* unit : m_DefenceUnitList) {
        ::checkUseSkillCondition(*use.atk, use.atk, unit, use.skill, moment);
        ::checkUseSkillCondition(*unit, use.atk, unit, use.skill, moment);
    }
}

// --- hits ---

void Exchange::strike() {
    checkUseSkillCondition(B::PRE);
    hitAll();
}

void Exchange::hitAll() {
    // Begins anew with each blow, so after a counter gainExperience judges the counter's hits.
    m_BattleProcessList.clear();
    if (m_DefenceUnit) calcSkillDamage(*m_DefenceUnit);
    for (Combatant* unit : m_DefenceUnitList) calcSkillDamage(*unit);
}

// All hits are dealt, also after the defender's last hit point is gone.
void Exchange::calcSkillDamage(Combatant& defender) {
    // A random skill hits once for each entry in the list; a unit that was drawn twice stands
    // there twice.
    const int hits = m_UseSkillData->random ? 1 : m_UseSkillData->attack_count;
    for (int hit = 0; hit < hits; ++hit) {
        CBattleProcess process{m_AttackUnit, &defender, m_UseSkillData};
        if (isDamage(m_UseSkillData->type)) damage(process);
        if (isHeal(m_UseSkillData->type)) heal(process);
        // Done before the new hit is added: after three hits on one defender the first two have
        // isLast cleared.
        for (CBattleProcess& earlier : m_BattleProcessList) earlier.isLast &= earlier.defence != &defender;
        m_BattleProcessList.push_back(process);
        // The log gets the number as worked out, even when the defender had fewer hit points to
        // lose.
        if (CBattleLog::I())
            CBattleLog::I()->addSkillLog(
                *m_AttackUnit, defender, m_UseSkillData->id, process.param, process.type);
    }
}

void Exchange::damage(CBattleProcess& hit) {
    hit.type = EFFECT_TYPE::DAMAGE;
    if (hit.skill->type == SKILL_TYPE::MYSTERY) hit.type |= EFFECT_TYPE::MYSTERY;
    if (hit.skill->type == SKILL_TYPE::ALL_MYSTERY) hit.type |= EFFECT_TYPE::ALL_MYSTERY;
    hit.type = skillProbCheck(*hit.attack, *hit.defence, hit.type);
    hit.param = calcAttackSkillDamage(hit.skill, *hit.attack, *hit.defence, hit.type);
    // Replaces the number whatever was rolled, also the 0 of an avoided hit; the flags stay as
    // they are.
    if (isDamageFixed_)
        hit.param =
            CData::I()->GetGameParameterInt(GAME_PARAM_IDS::TUTORIAL_FIXED_DAMAGE, GAME_PARAM_INDEX::VALUE1);
    // Removal is put off, because later hits and the conditions after them still deal with this
    // unit.
    hit.defence->ApplyChangeHP(-hit.param, true, false);
    // Runs for an avoided hit too. It comes before followUp asks for a counter, so a unit struck
    // in its sleep can answer.
    hit.defence->Damaged();
    m_nEffectedValue = hit.param;
}

void Exchange::heal(CBattleProcess& hit) {
    hit.type = EFFECT_TYPE::HEAL;
    hit.param = calcSupportSkillHeal(hit.skill, *hit.attack, *hit.defence);
    // Must be read before the healing: a target that is already full gives 0, for which
    // experienceOf grants nothing.
    m_nEffectedValue = hit.defence->hp < hit.defence->maxhp() ? hit.param : 0;
    hit.defence->ApplyChangeHP(hit.param, true, false);
}

// --- counter and chaser ---

bool Exchange::followUp() {
    // m_bCounterAttack stays set, so a chaser that comes after a counter ends with RE_POST as
    // well.
    checkUseSkillCondition(m_bCounterAttack ? B::RE_POST : B::POST);
    if (m_UseSkillData->type != SKILL_TYPE::ATTACK || !m_DefenceUnit) return false;
    Combatant &attacker = *m_AttackUnit, &defender = *m_DefenceUnit;
    // One counter and one chaser at most: with both flags set, the next call returns false.
    if (!m_bCounterAttack)
        if (const CTSkillData* const skill = defender.isEnableCounter(attacker)) {
            setForCounterAttack(*skill);
            return true;
        }
    if (m_bChaserAttack) return false;
    // Only who has struck may follow up. The defender is asked first.
    if (const CTSkillData* const skill = defender.isEnableChaser(attacker); skill && hasAttacked(defender)) {
        setForChaserAttack(true, *skill);
        return true;
    }
    // The present attacker needs no such check, having just dealt the latest blow.
    if (const CTSkillData* const skill = attacker.isEnableChaser(defender)) {
        setForChaserAttack(false, *skill);
        return true;
    }
    return false;
}

void Exchange::setForCounterAttack(const CTSkillData& skill) {
    m_bCounterAttack = true;
    // Swapped before use, which records the fighters as they stand at that moment.
    swapFighters();
    use(skill);
    // Set after use, which clears it. The fixed damage thus applies to the counter and not to a
    // chaser after it.
    isDamageFixed_ =
        m_AttackUnit->battle && m_AttackUnit->battle->playerTutorialFlag == TUTORIAL_FLAG::BATTLE1;
    checkUseSkillCondition(B::RE_PRE);
    hitAll();
}

// Goes straight to the hits, without a condition check before them as in strike and the counter.
// swap is true when the present defender follows up.
void Exchange::setForChaserAttack(bool swap, const CTSkillData& skill) {
    m_bChaserAttack = true;
    if (swap) swapFighters();
    use(skill);
    hitAll();
}

void Exchange::swapFighters() {
    std::swap(m_AttackUnit, m_DefenceUnit);
    leftToRight = !leftToRight;
    // Called last, when fighters and direction have both changed.
    swapped();
}

void Exchange::use(const CTSkillData& skill) {
    m_UseSkillData = &skill;
    isDamageFixed_ = false;
    m_UseSkillDataList.push_back({m_AttackUnit, m_DefenceUnit, &skill});
}

bool Exchange::hasAttacked(const Combatant& unit) const {
    // Uses are recorded with their attacker, so the unit that was struck first counts as soon as
    // it has countered.
    return std::ranges::find(m_UseSkillDataList, &unit, &SUseSkillData::atk) != m_UseSkillDataList.end();
}

// --- the end ---

void Exchange::finish() {
    // Each use is asked with the fighters it was recorded with, not as they stand after the swaps.
    for (const SUseSkillData& use : m_UseSkillDataList) checkUseSkillCondition(use, B::AFTER);
    // A set, since a unit may heal itself, or be drawn as a target more than once.
    std::set<Combatant*> units{m_AttackUnit};
    for (Combatant* unit : defenders()) units.insert(unit);
    // The whole exchange counts once for each unit, however many blows it had.
    for (Combatant* unit : units) unit->CheckBufBattle();
}

// Unlike finish, counts no exchange against the bufs.
void Exchange::finishSimple() {
    checkUseSkillCondition(B::AFTER);
}

std::vector<Combatant*> Exchange::defenders() const {
    return m_DefenceUnit ? std::vector{m_DefenceUnit} : m_DefenceUnitList;
}

void Exchange::removeDead() {
    // Looks at the defending side as it now stands. After a counter that is the unit which began,
    // the one the latest blow may have killed.
    for (Combatant* unit : defenders())
        if (unit->dead()) unit->removeDead();
}

void Exchange::gainExperience() {
    // The first hit by a player's unit stands for the blow, so an area skill earns experience for
    // one target.
    const auto hit = std::ranges::find_if(
        m_BattleProcessList, [](const CBattleProcess& each) { return each.attack->userUnit; });
    if (hit == m_BattleProcessList.end() || hit->attack->dead()) return;
    Combatant& unit = *hit->attack;
    const auto [exp, kind] = experienceOf(*hit);
    Vel::C::LOG("Add EXP : " + std::string(kind) + std::to_string(exp) + "/ " + std::to_string(unit.exp) +
                " -> " + std::to_string(unit.exp + exp));
    // Only addExp grows; exp keeps its value from before the battle.
    unit.addExp += exp;
}

std::pair<int, std::string_view> Exchange::experienceOf(const CBattleProcess& hit) const {
    const Combatant &unit = *hit.attack, &defender = *hit.defence;
    const float rate = CData::I()->getExpBattleRate(defender.level - unit.level);
    switch (hit.skill->type) {
    case SKILL_TYPE::SUPPORT: {
        const auto upTo = [&](int level) {
            return CData::I()->getNeedExpNextLevelFull(level, unit.characterId);
        };
        // The span is the difference of two totals: 300 and 500 give 200, and a fifth of it at
        // rate 1 earns 40.
        const float span = float(upTo(unit.level) - upTo(unit.level - 1));
        return {m_nEffectedValue != 0 ? Vel::C::ceil(rate * (span * 0.2f)) : 0, "SUPPORT"};
    }
    case SKILL_TYPE::ATTACK:
        // Only a blow that leaves the defender dead pays.
        if (!defender.dead()) return {0, "ATTACK ALIVE"};
        return {Vel::C::ceil(rate * float(defender.exp_in_dead)), "ATTACK DEAD"};
    default: return {0, ""};
    }
}
