// What taps on the field mean: which unit the player has selected, and on whom it is about to act. Drags are
// UnitDrag's.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/Ref.h"

#include <string>

class CBattleInnerManager;
class CBattleUnitBase;
class CBattleUserUnit;

class FieldSelection {
public:
    explicit FieldSelection(CBattleInnerManager& battle) : battle(battle) {}

    engine::Ref<CBattleUnitBase> m_SelectedActUnit, m_SelectedTargetUnit;
    // Where the selected unit was when its way was shown last; see UnitDrag.
    TilePos m_SelectUserOnTile = NO_TILE;

    // Whether taps on units count; the tutorial switches it.
    bool enableUnitSelect = true;
    // The player may act now.
    bool isEnableUserInteract() const;
    std::string getSelectedCardId() const; // empty for none

    // --- taps ---
    //
    // One on the balloon over the marked target means the target, unless another unit stands behind it.

    void SelectUserUnit(CBattleUserUnit* unit);
    // An enemy or an object. With a unit selected, the first tap marks the target, and the unit walks to
    // where it reaches it; the second tap strikes. Without one, the tap shows how far the enemy reaches.
    void SelectEnemyUnit(CBattleUnitBase* unit);
    void SingleTapTile(TilePos tile);
    void DoubleTappedUserUnit();
    bool isFingerOnBaloon() const; // over the marked target

    // --- what taps and drags share ---

    // Selects the unit, and shows its reach.
    void command(CBattleUserUnit& unit);
    // Marks whom the selected unit is about to strike or support.
    void markTarget(CBattleUnitBase& target, bool support);
    // Shows on the status panel what the unit and its target would do to each other.
    void showForecast(bool support);

    // --- ending a selection; see also CBattleInnerManager::clearSelection ---

    void ResetTargetUnit();
    void ResetSelectAndTargetUnit();
    // The selected unit goes back to where its move began, and is selected no more.
    void takeBack();

    // Scrolls to a unit that can still act, unless one is in sight.
    void FocusForUserUnit();

private:
    void aimAt(CBattleUnitBase& target);
    void finish(CBattleUserUnit& unit);
    void moveTo(TilePos place);

    CBattleInnerManager& battle;
};
