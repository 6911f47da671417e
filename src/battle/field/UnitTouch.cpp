#include "battle/field/UnitTouch.h"

#include "battle/rules/ToCome.h"

void UnitTouch::onSPRDown(engine::Vec2) {
    toCome();
}

void UnitTouch::onSPRMove(engine::Vec2, engine::Vec2) {
    toCome();
}

void UnitTouch::onSPRUp(engine::Vec2) {
    toCome();
}

void UnitTouch::frame() {
    toCome();
}

void UnitTouch::end() {
    toCome();
}

TilePos UnitTouch::getEnableAttackLocus(TilePos) {
    toCome();
    return {};
}

TilePos UnitTouch::getEnableSupportLocus(TilePos) {
    toCome();
    return {};
}

void UnitTouch::onSPRTap(engine::Vec2) {
    toCome();
}

void UnitTouch::onSPRDoubleTap(engine::Vec2) {
    toCome();
}

void UnitTouch::ForceTurnEnd() {
    toCome();
}
