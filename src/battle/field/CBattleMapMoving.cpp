#include "battle/field/CBattleMapMoving.h"

#include "battle/rules/ToCome.h"

void CBattleMapMoving::setMapSize(int, int) {
    toCome();
}

void CBattleMapMoving::setScroll(CBattleOverlayScroll*) {
    toCome();
}

void CBattleMapMoving::DragMoveBy(engine::Vec2) {
    toCome();
}

void CBattleMapMoving::AnimationMoveTo(TilePos, bool) {
    toCome();
}

Vel::NodeRef CBattleMapMoving::makeAnimationMoveTo(TilePos) {
    toCome();
    return {};
}

void CBattleMapMoving::frame() {
    Action::frame();
    toCome();
}
