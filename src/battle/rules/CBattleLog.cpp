/*
 * Collects the entries of a battle in the order they happen, writes them out as JSON and measures
 * missions by them. Most measures need to know which cards are the player's, and learn it from the
 * battle that the closing LogResult points to. So addResultLog() has to come last, and before
 * checkQuestMission(); until then those measures find no units of the player.
 */
#include "battle/rules/CBattleLog.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "data/CData.h"
#include "data/Quest.h"
#include "engine/JsonWriter.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>

namespace {

std::vector<CBattleLog::LogUnit> logUnits(const std::vector<Combatant*>& units) {
    std::vector<CBattleLog::LogUnit> logged;
    for (const Combatant* unit : units) logged.push_back({unit->cardId, unit->hp, unit->addExp, unit->luck});
    return logged;
}

template <class Kind>
std::vector<const Kind*> entries(const std::vector<CBattleLog::LogChild>& logs) {
    std::vector<const Kind*> found;
    for (const auto& log : logs)
        if (const Kind* const entry = std::get_if<Kind>(&log)) found.push_back(entry);
    return found;
}

} // namespace

void CBattleLog::created() {
    // Makes this log the one that I() returns.
    engine::Newest<CBattleLog>::set(*this);
}

// --- writing ---

void CBattleLog::addMoveLog(const Combatant& unit, TilePos start, TilePos end) {
    m_logs.emplace_back(LogMove{unit.cardId, unit.userUnit, start.x, start.y, end.x, end.y});
}

void CBattleLog::addSkillLog(const Combatant& attack, const Combatant& defence, const std::string& skillId,
    int value, EFFECT_TYPE type) {
    m_logs.emplace_back(LogSkill{attack.cardId, defence.cardId, skillId, value, int(type)});
}

void CBattleLog::addResultLog(const BattleState& battle) {
    // Hit points, experience and luck are copied as they stand now, but the battle is kept as a
    // pointer: it must outlive every mission check.
    m_logs.emplace_back(LogResult{logUnits(battle.m_UserTeam.units), logUnits(battle.m_EnemyTeam.units),
        logUnits(battle.m_MapObjects), &battle});
}

std::string CBattleLog::getLogString() const {
    engine::JsonWriter json;
    json.openArray();
    for (const LogChild& log : m_logs)
        json.value(std::visit([](const auto& entry) { return Vel::writeRecord(entry); }, log));
    return json.closeArray().take();
}

// --- missions ---

bool CBattleLog::checkQuestMission(std::string_view missionId) const {
    const CTQuestMission* const mission = CData::I()->GetQuestMission(missionId);
    if (!mission) return true;
    const int value = measure(mission->type);
    // The condition picks the comparison with num. With num 5, condition 1 holds for 5 turns and
    // fails for 6. An unknown condition is never met.
    switch (mission->condition) {
    case 1: return value <= mission->num;
    case 2: return value >= mission->num;
    case 3: return value == mission->num;
    case 4: return value != mission->num;
    default: return false;
    }
}

int CBattleLog::measure(std::string_view mission) const {
    // Codes not listed here fall through to countDeckMember(), which gives 0 for those it does not
    // know either.
    if (mission == "100000") return countTurn();
    if (mission == "500000" || mission == "600000") return MaxDamage(mission);
    if (mission == "650000") return endedBattle() ? endedBattle()->m_nContinueCount : 0;
    if (mission == "700000") return countMove();
    if (mission == "810000") return countAttackSkill();
    if (mission == "820000") return countSupportSkill();
    if (mission == "830000") return countMystery();
    return countDeckMember(mission);
}

int CBattleLog::countTurn() const {
    // One entry is written as a turn starts, so a turn that was broken off counts too.
    return int(entries<LogTurnStart>(m_logs).size());
}

int CBattleLog::countMove() const {
    int sum = 0;
    for (const LogMove* move : entries<LogMove>(m_logs))
        if (isUserCardId(move->unitId)) sum += (move->ex - move->sx) + (move->ey - move->sy);
    return sum;
}

int CBattleLog::countDeckMember(std::string_view mission) const {
    static constexpr std::pair<std::string_view, Element> ELEMENTS[] = {{"410000", Element::FIRE},
        {"420000", Element::AQUA}, {"430000", Element::WOOD}, {"440000", Element::LIGHT},
        {"450000", Element::DARK}};
    if (!endedBattle()) return 0;
    const auto& units = endedBattle()->m_UserTeam.units;
    if (mission == "200000") return int(units.size());
    // Counts the player's units that are dead, whereas the code above counts all of them.
    if (mission == "210000") return int(std::ranges::count_if(units, &Combatant::dead));
    for (const auto& [code, element] : ELEMENTS)
        if (mission == code) return int(std::ranges::count(units, element, &Combatant::element));
    return 0;
}

int CBattleLog::MaxDamage(std::string_view mission) const {
    const bool byUser = mission == "500000";
    int most = 0;
    // For the other code the hits of everybody but the player's units count. Starting from 0, the
    // result is never negative.
    for (const LogSkill* hit : entries<LogSkill>(m_logs))
        if (isUserCardId(hit->attackId) == byUser) most = std::max(most, hit->damage);
    return most;
}

int CBattleLog::countSkill(std::initializer_list<SKILL_TYPE> types) const {
    // Counts entries, not uses: each entry names a single defender, so a skill logged against
    // three units counts three times. A skill missing from the tables is left out.
    return int(std::ranges::count_if(entries<LogSkill>(m_logs), [&](const LogSkill* hit) {
        const CTSkillData* const skill = CData::I()->getSkillData(hit->skillId);
        return skill && std::ranges::count(types, skill->type) > 0 && isUserCardId(hit->attackId);
    }));
}

const BattleState* CBattleLog::endedBattle() const {
    // Only the very last entry is looked at. Anything logged after the result would hide it, and
    // the battle would pass for one still running.
    const auto* const result = m_logs.empty() ? nullptr : std::get_if<LogResult>(&m_logs.back());
    return result ? result->battle : nullptr;
}

bool CBattleLog::isUserCardId(std::string_view cardId) const {
    // False for every card until the result is logged.
    return endedBattle() && endedBattle()->getUserUnitData(cardId);
}
