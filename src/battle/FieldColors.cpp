/*
 * Paints the field's tiles from the state of the battle. ResetTileMovableColor wipes every tile
 * and builds the resting picture anew from the teams, the map objects and the phase, so it can be
 * called at any time to drop earlier marks. The danger area is a separate object that is only
 * switched on and off. The functions for movable and attackable tiles, for the arrow's course and
 * for calculating the danger area pass to toCome().
 */
#include "battle/FieldColors.h"

#include "battle/CBattleInnerManager.h"
#include "battle/rules/ToCome.h"

void FieldColors::ResetTileMovableColor() {
    hideTileMoveArrow();
    // All tiles are hidden before any is coloured; done later, this would wipe the new colours.
    for (auto& column : battle.m_MapTiles)
        for (FieldTile* tile : column) tile->hide();

    // Goes over the whole lists, whereas the colours below leave out the dead.
    for (const auto* units : {&battle.m_UserTeam.units, &battle.m_EnemyTeam.units, &battle.m_MapObjects})
        for (Combatant* unit : *units) CBattleUnitBase::of(*unit).UpdateIsInDisplay();

    // A unit that has walked and not acted still counts as standing where it began.
    for (const Combatant* unit : battle.m_UserTeam.living()) {
        // While activeTurn is false, a unit that walked from (2, 3) to (4, 3) colours (2, 3) and
        // gets the select mark there. Once it is true, (4, 3) is coloured, without the mark.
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
        // Dead objects and those without a tile are skipped before mapObjectData is read, which a
        // living object must have. Actions other than ATTACK and RIDE leave the tile without an
        // object colour.
        if (unit->dead() || !tile) continue;
        const CTMapObject& object = *unit->mapObjectData;
        if (object.action == CTMapObject::MAP_OBJECT_ACTION::ATTACK) tile->showObjectColor(object.id);
        if (object.action == CTMapObject::MAP_OBJECT_ACTION::RIDE) tile->showObjectOnColor(object.id);
    }

    // The starting places come last, and only while the formation is being changed and there is a
    // line-up.
    if (battle.isPhase(BattleState::PHASE::USER_RESET_FORMATION) && battle.lineUp())
        for (const auto& start : battle.lineUp()->userFirstPos)
            if (FieldTile* tile = battle.getBattleTile(tilePos(start))) tile->showUserUnitFirstColor();
}

void FieldColors::hideTileMoveArrow() {
    for (auto& column : battle.m_MapTiles)
        for (FieldTile* tile : column) tile->setArrowTile(0);
}

void FieldColors::showDangerArea() {
    // A toggle: it goes by the object's own flag, so a second call hides the area again.
    // hideDangerArea can be repeated without harm.
    if (battle.dangerAreaParent) battle.dangerAreaParent->setActive(!battle.dangerAreaParent->isActiveSelf());
}

void FieldColors::hideDangerArea() {
    if (battle.dangerAreaParent) battle.dangerAreaParent->setActive(false);
}

std::vector<TilePos> FieldColors::applyMovableTileColor(bool, const Combatant&) {
    toCome();
    return {};
}

void FieldColors::applyAttackableTileColor(const std::vector<TilePos>&, const Combatant&) {
    toCome();
}

void FieldColors::HideUserUnitSelectTile() {
    toCome();
}

void FieldColors::showTileMoveArrow(TilePos, TilePos) {
    toCome();
}

int FieldColors::tileArrowDir(bool, bool, TilePos, TilePos) {
    toCome();
    return {};
}

void FieldColors::calcDangerArea() {
    toCome();
}
