// What taps on the field mean: which unit is commanded, and on whom it is about to act.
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

    // Whether taps on units count; the tutorial switches it.
    bool enableUnitSelect = true;
    // The player may act now.
    bool isEnableUserInteract() const;
    std::string getSelectedCardId() const; // empty for none

    // --- taps ---

    void SelectUserUnit(CBattleUserUnit* unit);
    // The first tap marks a target, walking there if need be; the second one strikes.
    void SelectEnemyUnit(CBattleUnitBase* unit, bool isObject);
    void SingleTapTile(TilePos tile);
    void DoubleTappedUserUnit();

    // --- ends; see also CBattleInnerManager::clearSelection ---

    void ResetTargetUnit();
    void ResetSelectAndTargetUnit();

    // Scrolls to a unit that can still act, unless one is in sight.
    void FocusForUserUnit();

private:
    void _SelectOtherUserUnit(CBattleUserUnit& unit); // to support it

    CBattleInnerManager& battle;
};
