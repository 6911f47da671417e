/*
 * Prepares the tables of the battle field and answers questions about the active map, its tiles,
 * move types and objects. The order of loading matters: tile types take their targets from the
 * tile move table, and move types then collect their costs from the tile types. Both reach the
 * earlier tables through CData::I().
 */
#include "data/Map.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/MasterTables.h"
#include "engine/file/Resources.h"

#include <algorithm>

int CTTileType::getCost(MOVE_TYPE move) const {
    switch (move) {
    case MOVE_TYPE::WALK: return walk;
    case MOVE_TYPE::HEAVY: return heavy;
    case MOVE_TYPE::EQUE: return eque;
    case MOVE_TYPE::FLY: return fly;
    case MOVE_TYPE::WALK2: return walk2;
    case MOVE_TYPE::EQUE2: return eque2;
    case MOVE_TYPE::HEAVY2: return heavy2;
    case MOVE_TYPE::FLY2: return fly2;
    case MOVE_TYPE::NO_MOVE: return nomove;
    }
    // Reached for numbers outside the enum, which the cast in CTMoveType::afterRead lets through.
    return -1;
}

void CTTileType::afterRead() {
    tileType = TILE_TYPE(id);
    // If the targets are not loaded yet, the list stays empty, and that means every move type
    // feels the effect.
    if (const CData* data = CData::I()) effefctTarget = data->getTileTypeTargetMove(tileType);
}

int CTMoveType::getCost(TILE_TYPE tile) const {
    const auto found = cost.find(tile);
    return found == cost.end() ? NO_COST : found->second;
}

void CTMoveType::afterRead() {
    moveType = MOVE_TYPE(id);
    const auto* tiles = CData::I() ? CData::I()->getTileTypeList() : nullptr;
    if (!tiles) return;
    // Turns the table round: a tile's row has a cost for each move type, while this map has one
    // for each tile type.
    for (const auto& [number, tile] : *tiles) cost[tile->tileType] = tile->getCost(moveType);
}

void CActiveMapData::afterRead() {
    // The width is cut first, because the loop uses it to reach the columns; then the height
    // shrinks to the shortest of them. A width of 10 with 8 columns becomes 8, and a height of 12
    // becomes 9 if one of them has 9 tiles. Without stages the width is 0 and the loop does not
    // touch maps[0].
    const auto atMost = [](int& size, size_t there) { size = std::clamp(size, 0, int(there)); };
    atMost(w, maps.empty() ? 0 : maps[0].tiles.size());
    for (int x = 0; x < w; ++x) atMost(h, maps[0].tiles[size_t(x)].T.size());
}

const CActiveMapData* CData::getActiveMapData() const {
    return tables_->m_ActiveMapData.get();
}
Vel::DataRef CData::getActiveMapBg() const {
    return tables_->m_ActiveMapBg;
}
const CTTileType* CData::getTileTypeData(TILE_TYPE type) const {
    return tables_->m_TileTypeData.find(int(type));
}
const Table<int, CTTileType>* CData::getTileTypeList() const {
    return tables_->m_TileTypeData.get();
}
const CTMoveType* CData::getMoveTypeData(MOVE_TYPE type) const {
    return tables_->m_MoveTypeData.find(int(type));
}
const CTMapObject* CData::getMapObjectData(std::string_view id) const {
    return tables_->m_MapObjectData.find(id);
}
const Table<std::string, CTMapObject>* CData::getMapObjectList() const {
    return tables_->m_MapObjectData.get();
}

// The active map carries the id of its battle, which leads to the battle's row.
const CTBattleData* CData::getActiveMapBattleData() const {
    return tables_->m_ActiveMapData ? getBattleData(tables_->m_ActiveMapData->id) : nullptr;
}

// If there is no such text, the active map stays as it was.
void CData::debug_setActiveMapDataWithLocal(const std::string& battleId) {
    if (const auto map = engine::Resources::text("on_server/battle/" + battleId))
        loadTable("active_map", *map);
}

// A missing table and a tile type without rows both give an empty list.
std::vector<std::string> CData::getTileTypeTargetMove(TILE_TYPE type) const {
    std::vector<std::string> targets;
    if (tables_->m_TileTypeMoveData)
        for (const CTTileTypeMove* each : *tables_->m_TileTypeMoveData.index)
            if (each->id == int(type)) targets.push_back(each->target);
    return targets;
}
