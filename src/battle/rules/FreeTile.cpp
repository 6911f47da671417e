/*
 * Probes twelve directions at a growing radius and searches the whole map only when that finds
 * nothing; both passes judge a tile by isFreeFor.
 */
#include "battle/rules/FreeTile.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "toolkit/Maths.h"

#include <optional>

using namespace Vel::C;

namespace {

bool isFreeFor(const BattleState& battle, const Combatant& unit, TilePos place) {
    const FieldTile* const tile = battle.getBattleTile(place);
    if (!tile || !tile->data || battle.getUnitInTile(place)) return false;
    const int cost = unit.getMoveCost(tile->data->type);
    return cost != -1 && cost != CTMoveType::NO_COST;
}

// In rings around the place, each beginning at the right and going round to the left.
std::optional<TilePos> probeRings(const BattleState& battle, const Combatant& unit, TilePos place) {
    // Ring 0 is the place itself, so it wins when free. At ring 2 and 30 degrees, 1.73 and 1.0
    // round to an offset of (2, 1). Wide rings leave gaps between the directions.
    for (int ring = 0; ring < 20; ++ring)
        for (int degrees = 0; degrees < 360; degrees += 30) {
            const float angle = float(degrees) / 180 * PI;
            const TilePos tile{round(float(place.x) + float(ring) * cos(angle)),
                round(float(place.y) + float(ring) * sin(angle))};
            if (isFreeFor(battle, unit, tile)) return tile;
        }
    return std::nullopt;
}

} // namespace

TilePos freeTileNear(const BattleState& battle, const Combatant& unit, TilePos place) {
    if (const auto tile = probeRings(battle, unit, place)) return *tile;

    // Catches tiles in those gaps; on equal distance the earlier one stays. With none free, the
    // place is returned although it is not free.
    std::optional<TilePos> nearest;
    for (const auto& column : battle.m_MapTiles)
        for (const FieldTile* tile : column)
            if (isFreeFor(battle, unit, tile->pos()) &&
                (!nearest || distance(tile->pos(), place) < distance(*nearest, place)))
                nearest = tile->pos();
    return nearest.value_or(place);
}
