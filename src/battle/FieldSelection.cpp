/*
 * Every method hands over to toCome() and touches neither the battle nor the selected units. Where
 * a value is due, the braces after the call give false for the bool and an empty string for the
 * card id.
 */
#include "battle/FieldSelection.h"

#include "battle/rules/ToCome.h"

bool FieldSelection::isEnableUserInteract() const {
    toCome();
    return {};
}

std::string FieldSelection::getSelectedCardId() const {
    toCome();
    return {};
}

void FieldSelection::SelectUserUnit(CBattleUserUnit*) {
    toCome();
}

void FieldSelection::SelectEnemyUnit(CBattleUnitBase*, bool) {
    toCome();
}

void FieldSelection::SingleTapTile(TilePos) {
    toCome();
}

void FieldSelection::DoubleTappedUserUnit() {
    toCome();
}

void FieldSelection::ResetTargetUnit() {
    toCome();
}

void FieldSelection::ResetSelectAndTargetUnit() {
    toCome();
}

void FieldSelection::FocusForUserUnit() {
    toCome();
}
