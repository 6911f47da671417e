/*
 * Judges the outcome of a battle by conditions, which are lists of short text terms. A check finds
 * the record that belongs to the battle, and its terms are read by their prefix: "turn" looks at
 * the turn count, while "c_" and "o_" hand the rest to one of the two teams. A term with an
 * unknown prefix does not hold.
 */
#include "battle/rules/WinLose.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "battle/rules/Condition.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "engine/Numbers.h"

#include <algorithm>

namespace {

// The number counts units from 0 in the order of the team. One that cannot be read or lies beyond
// the team does not hold, which also keeps the access within bounds.
bool isDead(const CBattleTeam& side, std::string_view number) {
    const auto index = engine::parseNumber<size_t>(number);
    return index && *index < side.units.size() && side.units[*index]->dead();
}

// The tile is written as "3,7".
bool isReached(const CBattleTeam& side, std::string_view tile) {
    const size_t comma = tile.find(',');
    if (comma == std::string_view::npos) return false;
    const auto x = engine::parseNumber<int>(tile.substr(0, comma));
    const auto y = engine::parseNumber<int>(tile.substr(comma + 1));
    return x && y && std::ranges::any_of(side.units, [&](const Combatant* unit) {
        return unit->judgedPosition() == TilePos{*x, *y};
    });
}

// Terms of one side, such as "eliminate", "unit_num<=2" or "tile==3,7".
bool holdsFor(const CBattleTeam& side, std::string term) {
    if (cut(term, "eliminate")) return side.isWipedOut();
    if (cut(term, "dead_unit==")) return isDead(side, term);
    if (cut(term, "unit_num")) return checkRemString(term, int(side.living().size()), 0);
    if (cut(term, "tile==")) return isReached(side, term);
    return false;
}

bool _checkWinloseCondition(const BattleState& battle, std::string term) {
    if (cut(term, "turn")) return checkRemString(term, battle.m_nTurnCount, 0);
    // "c_tile==3,7" asks whether a unit of m_UserTeam is on column 3, row 7; the two letters are
    // cut off first.
    if (term.starts_with("c_")) return holdsFor(battle.m_UserTeam, term.substr(2));
    if (term.starts_with("o_")) return holdsFor(battle.m_EnemyTeam, term.substr(2));
    return false;
}

// The member pointer picks the win or the lose condition, so both treat a battle without detail or
// record alike: the answer is false.
bool check(const BattleState& battle, std::string CTBattleDetail::*condition) {
    const CTBattleDetail* const detail = battle.getBattleDetail();
    const auto* const record = detail ? CData::I()->getWinloseCondition(detail->*condition) : nullptr;
    return record && checkWinloseCondition(battle, record->condition);
}

} // namespace

bool checkWinCondition(const BattleState& battle) {
    return check(battle, &CTBattleDetail::win_condition);
}

bool checkLoseCondition(const BattleState& battle) {
    return check(battle, &CTBattleDetail::lose_condition);
}

bool isDecided(const BattleState& battle) {
    return checkWinCondition(battle) || checkLoseCondition(battle);
}

bool checkWinloseCondition(const BattleState& battle, const ConditionList& condition) {
    return holds(condition, [&](const std::string& term) { return _checkWinloseCondition(battle, term); });
}
