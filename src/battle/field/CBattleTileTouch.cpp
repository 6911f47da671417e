/*
 * Turns touches on the ground into tile taps and map drags. onSPRDown starts a drag, which frame
 * follows by polling the pointer; while it moves, its speed is measured, and after the release
 * that speed drives the slide.
 */
#include "battle/field/CBattleTileTouch.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "engine/Time.h"
#include "engine/touch/Input.h"

#include <cmath>

using engine::Vec2;

void CBattleTileTouch::onSPRDown(Vec2 position) {
    m_bTouching = true;
    m_NowPointerPosition = position;
    way_ = {};
    span_ = 0;
}

void CBattleTileTouch::onSPRTap(Vec2 position) {
    CBattleInnerManager& battle = *CBattleInnerManager::I();
    battle.selection.SingleTapTile(tileUnder(screen2MapPos(position, battle.mapObjParent->getPosition())));
}

void CBattleTileTouch::frame() {
    LSPREventer::frame();
    m_bTouching &= engine::Input::pointer().isDown;
    if (m_bTouching)
        followFinger();
    else if (inertia)
        slideOn();
}

void CBattleTileTouch::followFinger() {
    const Vec2 position = touch_position(engine::Input::pointer().position);
    const Vec2 move = position - std::exchange(m_NowPointerPosition, position);
    CBattleInnerManager::I()->drag.DragMovingTile(move);
    way_ = way_ + move;
    span_ += engine::Time::ticks();
    if (!engine::Time::isTick()) return;
    // 6 pixels in 1.5 ticks give a speed of 4. A tick without movement keeps the earlier speed.
    if (way_ != Vec2()) m_OldMove = way_ * (1 / span_);
    way_ = {};
    span_ = 0;
}

void CBattleTileTouch::slideOn() {
    constexpr float slowdown = 0.9f; // in a tick
    const float speed = m_OldMove.length();
    // Below about 2.24 pixels a tick the slide ends.
    if (speed * speed < 5) return;
    const float left = std::pow(slowdown, engine::Time::ticks()); // of the speed, and so of the way to come
    // Sums the shrinking steps, so the way does not depend on the frame rate: one tick gives 1
    // times the speed, two give 1 + 0.9 = 1.9 times.
    CBattleInnerManager::I()->drag.DragMovingTile(m_OldMove * ((1 - left) / (1 - slowdown)));
    m_OldMove = m_OldMove * left;
}
