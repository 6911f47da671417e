/*
 * Lookups over the state of a battle, none of which changes it. Those by map and difficulty go
 * through m_MapData, those by tile through m_MapTiles or the lists of units. A missing map, an
 * index out of range or an unknown id gives null or false, so callers have to check.
 */
#include "battle/rules/BattleState.h"

#include "battle/rules/Combatant.h"
#include "data/CData.h"

#include <algorithm>

namespace {

template <class Test>
Combatant* firstUnit(const std::vector<Combatant*>& units, Test test) {
    const auto found = std::ranges::find_if(units, test);
    return found == units.end() ? nullptr : *found;
}

Combatant* unitAt(const std::vector<Combatant*>& units, TilePos tile) {
    // Compares judgedPosition(), not preMoveTilePosition as getUserUnitInTile() does, so the two
    // can differ for a unit that has moved but not settled.
    return firstUnit(units, [&](const Combatant* unit) { return unit->judgedPosition() == tile; });
}

} // namespace

const CTBattleDetail* BattleState::getBattleDetail() const {
    return m_MapData ? CData::I()->GetBattleDetail(m_MapData->id, getDifficulty()) : nullptr;
}

const CActiveMapData::CSingleMapData::CDifficulty* BattleState::lineUp() const {
    // As a size_t a negative index becomes huge, so this one comparison turns away both ends of
    // the range.
    if (!m_MapData || size_t(m_nowMapIndex) >= m_MapData->maps.size()) return nullptr;
    const auto& difficulties = m_MapData->maps[size_t(m_nowMapIndex)].difficulty;
    return size_t(m_Difficulty) < difficulties.size() ? &difficulties[size_t(m_Difficulty)] : nullptr;
}

bool BattleState::isFirstUserUnitPos(TilePos tile) const {
    return lineUp() && std::ranges::any_of(lineUp()->userFirstPos,
                           [&](const CActiveMapData::Position& start) { return tilePos(start) == tile; });
}

const CActiveMapData::CSingleMapData::CMapTileData* BattleState::getTile(int index, int x, int y) const {
    if (!m_MapData || index < 0 || size_t(index) >= m_MapData->maps.size()) return nullptr;
    return m_MapData->maps[size_t(index)].tile(x, y);
}

Combatant* BattleState::getEnemyUnitData(std::string_view cardId) const {
    return firstUnit(m_EnemyTeam.units, [&](const Combatant* unit) { return unit->cardId == cardId; });
}
Combatant* BattleState::getUserUnitData(std::string_view cardId) const {
    return firstUnit(m_UserTeam.units, [&](const Combatant* unit) { return unit->cardId == cardId; });
}

FieldTile* BattleState::getBattleTile(TilePos tile) const {
    // The sign is checked before the casts. Each column is measured by itself below, so columns
    // may differ in length.
    if (tile.x < 0 || tile.y < 0 || size_t(tile.x) >= m_MapTiles.size()) return nullptr;
    const auto& column = m_MapTiles[size_t(tile.x)];
    return size_t(tile.y) < column.size() ? column[size_t(tile.y)] : nullptr;
}

Combatant* BattleState::getUnitInTile(TilePos tile) const {
    // The order decides who is found when several share a tile.
    for (const auto* units : {&m_EnemyTeam.units, &m_UserTeam.units, &m_MapObjects})
        if (Combatant* const unit = unitAt(*units, tile)) return unit;
    return nullptr;
}

Combatant* BattleState::getUserUnitInTile(TilePos tile) const {
    return firstUnit(
        m_UserTeam.units, [&](const Combatant* unit) { return unit->preMoveTilePosition == tile; });
}

Combatant* BattleState::getMapObjectUnit(TilePos tile) const {
    return unitAt(m_MapObjects, tile);
}
