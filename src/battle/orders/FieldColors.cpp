/*
 * Turns the state of the battle into marks on the tiles: who stands where, the reach of one unit,
 * the arrow of its way and the enemies' danger area. ResetTileMovableColor() wipes the field and
 * draws the standing units; showReach() builds on it, first with the tiles the unit can walk to,
 * then with those it can strike or support from there. The arrow is a layer of numbered pieces
 * that is wiped and drawn separately. The danger area is a mesh of its own, computed in one call
 * and switched on or off in others.
 */
#include "battle/orders/FieldColors.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/CBattleDangerAreaMesh.h"
#include "battle/rules/Ranges.h"
#include "toolkit/Format.h"
#include "toolkit/Log.h"

#include <algorithm>

namespace {
constexpr int LONGEST_ARROW = 9; // steps
}

void FieldColors::ResetTileMovableColor() {
    hideTileMoveArrow();
    for (auto& column : battle.m_MapTiles)
        for (FieldTile* tile : column) tile->hide();

    // These are the full lists, the dead included, so the display state of each unit is renewed
    // along with the marks.
    for (const auto* units : {&battle.m_UserTeam.units, &battle.m_EnemyTeam.units, &battle.m_MapObjects})
        for (Combatant* unit : *units) CBattleUnitBase::of(*unit).UpdateIsInDisplay();

    // A unit that has walked and not acted still counts as standing where it began.
    for (const Combatant* unit : battle.m_UserTeam.living()) {
        // activeTurn is set once a unit has acted, so isActive here means that it still may. Such
        // a unit is marked on preMoveTilePosition, the others on tilePosition.
        const bool isActive = !unit->activeTurn;
        FieldTile* const tile =
            battle.getBattleTile(isActive ? unit->preMoveTilePosition : unit->tilePosition);
        if (!tile) continue;
        tile->showFriendColor(unit->cardId, isActive);
        if (isActive) tile->showSelectTile(FieldTile::SELECT_TYPE::USER_UNIT);
    }
    for (const Combatant* unit : battle.m_EnemyTeam.living())
        if (FieldTile* tile = battle.getBattleTile(unit->tilePosition)) tile->showEnemyColor(unit->cardId);
    for (const Combatant* unit : battle.m_MapObjects) {
        FieldTile* const tile = battle.getBattleTile(unit->tilePosition);
        if (unit->dead() || !tile) continue;
        const CTMapObject& object = *unit->mapObjectData;
        // Objects with any other action get no colour from this loop.
        if (object.action == CTMapObject::MAP_OBJECT_ACTION::ATTACK) tile->showObjectColor(object.id);
        if (object.action == CTMapObject::MAP_OBJECT_ACTION::RIDE) tile->showObjectOnColor(object.id);
    }

    if (battle.isPhase(BattleState::PHASE::USER_RESET_FORMATION) && battle.lineUp())
        for (const auto& start : battle.lineUp()->userFirstPos)
            if (FieldTile* tile = battle.getBattleTile(tilePos(start))) tile->showUserUnitFirstColor();
}

// --- ranges ---

std::vector<TilePos> FieldColors::applyMovableTileColor(bool user, const Combatant& unit) {
    // The tiles come back to the caller because the attack range is worked out from them;
    // computing them once keeps both ranges in step.
    const std::vector<TilePos> movableTiles = getMovableTile(battle, user, unit);
    for (const TilePos place : movableTiles)
        if (FieldTile* tile = battle.getBattleTile(place)) tile->showMoveColor();
    return movableTiles;
}

void FieldColors::applyAttackableTileColor(const std::vector<TilePos>& movableTiles, const Combatant& unit) {
    // Both lists must hold only tiles of the map, as each tile is used without a check for null.
    // Support is marked second, so a tile in both lists gets that mark last.
    const auto [attack, support] = getAttackableTile(battle, movableTiles, unit);
    for (const TilePos place : attack) {
        FieldTile& tile = *battle.getBattleTile(place);
        if (tile.data && tile.data->type != TILE_TYPE::WALL) tile.showAttackColor();
    }
    for (const TilePos place : support) battle.getBattleTile(place)->showSupportColor();
}

void FieldColors::showReach(const Combatant& unit) {
    ResetTileMovableColor();
    applyAttackableTileColor(applyMovableTileColor(unit.userUnit, unit), unit);
}

void FieldColors::HideUserUnitSelectTile() {
    // A unit that has walked has two tiles, and the marker may be on either, so both are cleared.
    for (const Combatant* unit : battle.m_UserTeam.living())
        for (const TilePos place : {unit->tilePosition, unit->preMoveTilePosition})
            if (FieldTile* tile = battle.getBattleTile(place)) tile->hideSelectTile();
}

// --- the arrow ---

void FieldColors::showTileMoveArrow(TilePos start, TilePos end) {
    if (!battle.selection.m_SelectedActUnit) return;
    // Wiped before the comparison below, so that coming back to the start leaves no arrow behind.
    hideTileMoveArrow();
    if (start == end) return;
    const TilePos way = end - start;
    Vel::C::LOG(
        Vel::format("({0}, {1})/({2}, {3})/({4}, {5})", {start.x, start.y, end.x, end.y, way.x, way.y}));
    const TilePos stepX{way.x < 0 ? -1 : 1, 0}, stepY{0, way.y < 0 ? -1 : 1};
    const auto isWay = [&](TilePos place) {
        const FieldTile* const tile = battle.getBattleTile(place);
        return tile && tile->isEnableMove();
    };
    const auto show = [&](TilePos place, int piece) {
        if (FieldTile* tile = battle.getBattleTile(place)) tile->setArrowTile(piece);
    };
    TilePos at = start, entered;
    // Each round takes one step, along x if that is still needed and free, otherwise along y, and
    // gives up when neither works. From (0, 0) to (2, 1) on free tiles it goes right, right, up:
    // piece 2 on the start, 5 on (1, 0), 7 on (2, 0) and 11 on the end.
    for (int steps = 0; at != end && steps < LONGEST_ARROW; ++steps) {
        TilePos left;
        if (at.x != end.x && isWay(at + stepX))
            left = stepX;
        else if (at.y != end.y && isWay(at + stepY))
            left = stepY;
        else
            return;
        show(at, tileArrowDir(steps == 0, false, entered, left));
        at = at + left;
        // Unless this is the end, the piece is provisional: the next round replaces it once the
        // way out of the tile is known. If the way is blocked here, the straight piece stays.
        show(at, tileArrowDir(false, at == end, left, left));
        entered = left;
    }
}

// Directions are unit steps. On the start only `left` counts, on the end only `entered`, which is
// why the caller may pass an unset `entered` for the first tile.
int FieldColors::tileArrowDir(bool start, bool end, TilePos entered, TilePos left) {
    const auto piece = [](TilePos direction, std::initializer_list<std::pair<TilePos, int>> pieces) {
        const auto found = std::ranges::find(pieces, direction, &std::pair<TilePos, int>::first);
        return found == pieces.end() ? 0 : found->second;
    };
    constexpr TilePos UP{0, 1}, RIGHT{1, 0}, DOWN{0, -1}, LEFT{-1, 0};
    if (start) return piece(left, {{UP, 1}, {RIGHT, 2}, {DOWN, 3}, {LEFT, 4}});
    if (end) return piece(entered, {{UP, 11}, {RIGHT, 12}, {DOWN, 13}, {LEFT, 14}});
    if (entered == left) return piece(left, {{LEFT, 5}, {RIGHT, 5}, {UP, 6}, {DOWN, 6}});
    // A corner, by the two sides that it joins.
    return piece(left - entered, {{LEFT + UP, 7}, {RIGHT + UP, 8}, {RIGHT + DOWN, 9}, {LEFT + DOWN, 10}});
}

void FieldColors::hideTileMoveArrow() {
    for (auto& column : battle.m_MapTiles)
        for (FieldTile* tile : column) tile->setArrowTile(0);
}

// --- the danger area ---

void FieldColors::calcDangerArea() {
    // Renews only the shape; whether the area is seen stays as it was.
    if (!battle.dangerAreaParent) return;
    const CActiveMapData* const map = battle.getActiveMapData();
    if (auto* const mesh = battle.dangerAreaParent->get<CBattleDangerAreaMesh>())
        mesh->ApplyDangerArea(map->w, map->h, dangerGrid(battle));
}

void FieldColors::showDangerArea() {
    if (battle.dangerAreaParent) battle.dangerAreaParent->setActive(!battle.dangerAreaParent->isActiveSelf());
}

void FieldColors::hideDangerArea() {
    if (battle.dangerAreaParent) battle.dangerAreaParent->setActive(false);
}
