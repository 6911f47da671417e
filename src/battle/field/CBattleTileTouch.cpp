#include "battle/field/CBattleTileTouch.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "engine/touch/Input.h"

using engine::Vec2;

void CBattleTileTouch::onSPRDown(Vec2 position) {
    m_bTouching = true;
    m_NowPointerPosition = position;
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
    if (position == m_NowPointerPosition) return;
    m_OldMove = position - m_NowPointerPosition;
    m_NowPointerPosition = position;
    CBattleInnerManager::I()->drag.DragMovingTile(m_OldMove);
}

void CBattleTileTouch::slideOn() {
    const float speed = m_OldMove.length();
    if (speed * speed < 5) return;
    CBattleInnerManager::I()->drag.DragMovingTile(m_OldMove);
    m_OldMove = m_OldMove * 0.9f;
}
