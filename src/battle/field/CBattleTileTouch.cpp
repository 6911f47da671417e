#include "battle/field/CBattleTileTouch.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"

using engine::Vec2;

void CBattleTileTouch::onSPRDown(Vec2 position) {
    m_bTouching = true;
    m_NowPointerPosition = position;
}

void CBattleTileTouch::onSPRUp(Vec2) {
    m_bTouching = false;
}

// By the positions, since the given move is larger than the finger's on large screens.
void CBattleTileTouch::onSPRMove(Vec2 position, Vec2) {
    if (!m_bTouching) return;
    m_OldMove = position - m_NowPointerPosition;
    m_NowPointerPosition = position;
    CBattleInnerManager::I()->drag.DragMovingTile(m_OldMove);
}

void CBattleTileTouch::onSPRTap(Vec2 position) {
    CBattleInnerManager& battle = *CBattleInnerManager::I();
    battle.selection.SingleTapTile(tileUnder(screen2MapPos(position, battle.mapObjParent->getPosition())));
}

void CBattleTileTouch::frame() {
    LSPREventer::frame();
    const float speed = m_OldMove.length();
    if (!inertia || m_bTouching || speed * speed < 5) return;
    CBattleInnerManager::I()->drag.DragMovingTile(m_OldMove);
    m_OldMove = m_OldMove * 0.9f;
}
