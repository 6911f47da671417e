/*
 * Lets the player swap or move units among their start tiles before the first action.
 * IntoChangeFormaion() opens this phase, taps and drops then both end in place(), and
 * endChangeFormaion() leads back to the start of the turn. A tapped unit waits in
 * selection.m_SelectedActUnit for the second tap.
 */
#include "battle/orders/Formation.h"

#include "battle/CBattleInnerManager.h"

#include <algorithm>

using PHASE = BattleState::PHASE;

bool Formation::IntoChangeFormaion() {
    // First of all, because aiming a mystery is a phase of its own and would fail the test for
    // USER_TURN below. The aiming is lost even if the answer is false.
    battle.mystery.cancelMystery();
    const CBattleAIController& ai = *battle.userAIController;
    const bool hasActed = std::ranges::any_of(battle.m_UserTeam.units, &Combatant::activeTurn);
    if (!battle.isPhase(PHASE::USER_TURN) || battle.m_nTurnCount > 1 || ai.isActive() || ai.isON() ||
        hasActed)
        return false;
    battle.m_ePhase = PHASE::USER_RESET_FORMATION;
    IsResetFormation(true);
    battle.selection.takeBack();
    return true;
}

void Formation::endChangeFormaion() {
    IsResetFormation(false);
    battle.turns.isBegunAnew = true;
    battle.m_ePhase = PHASE::USER_TURN_INIT;
}

void Formation::IsResetFormation(bool on) {
    for (const auto& unit : battle.m_UserUnits) unit->m_bIsResetFormation = on;
}

// The first tap on a unit only selects it. The second changes places with another unit or moves to
// a start tile, and ends the selection in any case.
void Formation::selectTileUnitInChangeFormation(CBattleUnitBase* unit, TilePos tile) {
    CBattleUnitBase* const selected = battle.selection.m_SelectedActUnit.get();
    if (unit && !selected) {
        battle.selection.m_SelectedActUnit = unit;
        battle.colors.ResetTileMovableColor();
        battle.colors.HideUserUnitSelectTile();
        battle.getBattleTile(unit->preMoveTilePosition)
            ->showSelectTile(FieldTile::SELECT_TYPE::CONTROLL_TARGET);
        return;
    }
    if (unit)
        swapTo(*selected, unit->preMoveTilePosition);
    else if (selected && battle.isFirstUserUnitPos(tile))
        place(*selected, tile);
    battle.clearSelection();
}

void Formation::devideMovePositionFormation(CBattleUserUnit& unit, TilePos tile) {
    if (!battle.isFirstUserUnitPos(tile)) {
        unit.returnToPreMoveTile();
    } else if (swapTo(unit, tile) && battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE2) {
        battle.tutorial.showNextTutorial();
    }
    battle.clearSelection();
}

// `tile` is a copy on purpose: callers pass the other unit's preMoveTilePosition, and that unit is
// placed first. With A on (1, 0) and B on (2, 0), B goes to (1, 0) and then A to (2, 0). A unit
// that meets only itself yields false.
bool Formation::swapTo(CBattleUnitBase& unit, TilePos tile) {
    Combatant* const other = battle.getUserUnitInTile(tile);
    if (other) place(*other, unit.preMoveTilePosition);
    place(unit, tile);
    return other && other != &unit;
}

void Formation::place(Combatant& unit, TilePos tile) {
    unit.MoveToAimTappedTile(tile);
    unit.ResetTilePos();
}
