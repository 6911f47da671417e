/*
 * Works out reach in two steps: getMovableTile spreads out from where the move began, and
 * getAttackableTile takes its list and lays a ring for each skill around the tiles where the unit
 * could stop. dangerGrid runs both for the living enemies. getOptimumTilefor does not search anew
 * but reads the MOVE flags, so the tiles must have been marked for this unit before.
 */
#include "battle/rules/Ranges.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"

#include <map>

namespace {

// A unit passes its own side; the other side and things in the way stop it. -1: it cannot enter.
int entryCost(const BattleState& battle, bool user, const Combatant& unit, TilePos place) {
    const FieldTile* const tile = battle.getBattleTile(place);
    if (!tile || !tile->data || tile->isInObjectUnit()) return -1;
    const bool isOpposed = user ? tile->isInEnemyUnit() : tile->isInFriendUnit();
    // A tile marked with the unit's own cardId stays open, even when its flag counts as the other
    // side's.
    return isOpposed && tile->unitId != unit.cardId ? -1 : unit.getMoveCost(tile->data->type);
}

// The tiles of the map at exactly that range, column by column from the left.
std::vector<TilePos> ring(const BattleState& battle, TilePos center, int range) {
    std::vector<TilePos> tiles;
    for (int dx = -range; dx <= range; ++dx) {
        // Range 2 gives dy 0, 1, 2, 1, 0, so 8 tiles. At dy 0 both ends are one tile, which must
        // be added once.
        const int dy = range - std::abs(dx);
        const auto add = [&](TilePos place) {
            if (battle.getBattleTile(place)) tiles.push_back(place);
        };
        add(center + TilePos{dx, -dy});
        if (dy > 0) add(center + TilePos{dx, dy});
    }
    return tiles;
}

int squaredLength(TilePos way) {
    return way.x * way.x + way.y * way.y;
}

} // namespace

std::vector<TilePos> getMovableTile(const BattleState& battle, bool user, const Combatant& unit) {
    const int move = unit.move();
    std::vector<TilePos> reached{unit.preMoveTilePosition};
    std::map<TilePos, int> cheapest{{unit.preMoveTilePosition, 0}};
    for (size_t next = 0; next < reached.size(); ++next) {
        const TilePos from = reached[next];
        const int spent = cheapest[from];
        for (const TilePos step : {TilePos{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
            const TilePos to = from + step;
            const int cost = entryCost(battle, user, unit, to);
            if (cost < 0 || spent + cost > move) continue;
            const auto [known, isNew] = cheapest.try_emplace(to, spent + cost);
            // Only a strictly cheaper way goes on, which ends the loop even where a step costs
            // nothing. A tile reached for 3 and later for 2 is queued again so that its neighbours
            // gain the point; the result then holds it twice.
            if (!isNew && known->second <= spent + cost) continue;
            known->second = spent + cost;
            reached.push_back(to); // a second time, when this way is cheaper
        }
    }
    return reached;
}

AttackableTiles getAttackableTile(
    const BattleState& battle, const std::vector<TilePos>& movableTiles, const Combatant& unit) {
    AttackableTiles found;
    const TilePos own = unit.preMoveTilePosition;
    const auto addTargets = [&](std::vector<TilePos>& targets, const std::vector<UnitSkill>& skills,
                                TilePos place, auto isTarget) {
        for (const UnitSkill& skill : skills) {
            // Reach is exact, not "up to": a skill of range 2 lists nothing at distance 1.
            if (!skill.data || skill.data->range < 1) continue;
            for (const TilePos target : ring(battle, place, skill.data->range))
                if (target != own && isTarget(*battle.getBattleTile(target))) targets.push_back(target);
        }
    };
    // Silence takes away support only; attacks are still listed.
    const bool isSilent = unit.isHaveBuf(CTBuf::Effect::SILENCE);
    for (const TilePos place : movableTiles) {
        const FieldTile* const tile = battle.getBattleTile(place);
        // The unit's own tile is flagged as taken by the unit itself, so it needs the exception. A
        // target seen from several places is listed several times.
        if (!tile || (tile->isInOtherUnit() && place != own)) continue;
        addTargets(found.attack, unit.attackSkills, place, [](const FieldTile&) { return true; });
        if (!isSilent)
            addTargets(found.support, unit.supportSkills, place,
                [](const FieldTile& target) { return target.isInFriendUnit(); });
    }
    return found;
}

// Measured from tilePosition, while the other functions here start from preMoveTilePosition.
bool checkEnableAccessRange(const Combatant& unit, TilePos tile, int range) {
    return distance(unit.tilePosition, tile) == range;
}

TilePos getOptimumTilefor(const BattleState& battle, const Combatant& unit, TilePos target, int range) {
    const TilePos own = unit.preMoveTilePosition;
    if (distance(own, target) == range) return own;
    std::optional<TilePos> nearest;
    for (const TilePos place : ring(battle, target, range)) {
        const FieldTile& tile = *battle.getBattleTile(place);
        if (!tile.isEnableMove() || tile.isInOtherUnit()) continue;
        // Straight-line length decides: of two tiles two steps away, one step each way (1 + 1 = 2)
        // beats two sideways (4). On a tie the first in the ring's order stays.
        if (!nearest || squaredLength(place - own) < squaredLength(*nearest - own)) nearest = place;
    }
    return nearest.value_or(own);
}

std::vector<std::vector<bool>> dangerGrid(const BattleState& battle) {
    // The map is stored by column and the grid by row, so the indices change places below. An
    // empty map gives an empty grid.
    const size_t width = battle.m_MapTiles.size(), height = width ? battle.m_MapTiles[0].size() : 0;
    std::vector<std::vector<bool>> danger(height, std::vector<bool>(width));
    const auto mark = [&](const std::vector<TilePos>& places) {
        for (const TilePos place : places)
            if (battle.getBattleTile(place)) danger[size_t(place.y)][size_t(place.x)] = true;
    };
    for (const Combatant* enemy : battle.m_EnemyTeam.living()) {
        const std::vector<TilePos> movable = getMovableTile(battle, false, *enemy);
        mark(movable);
        mark(getAttackableTile(battle, movable, *enemy).attack);
    }
    return danger;
}
