#include "battle/field/CBattleTileTouch.h"

#include "battle/rules/ToCome.h"

void CBattleTileTouch::onSPRDown(engine::Vec2) {
    toCome();
}

void CBattleTileTouch::onSPRUp(engine::Vec2) {
    toCome();
}

void CBattleTileTouch::onSPRMove(engine::Vec2, engine::Vec2) {
    toCome();
}

void CBattleTileTouch::onSPRTap(engine::Vec2) {
    toCome();
}

void CBattleTileTouch::frame() {
    LSPREventer::frame();
    toCome();
}
