#include "toolkit/action/Action.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/touch/Input.h"
#include "toolkit/touch/CTouchManager.h"

using engine::Input;
using engine::Vec2;

namespace Vel {

int Action::runAction(NodeRef node) {
    if (!node) return 0;
    const int id = node->getId();
    if (isAlive()) m_actionList.push_back(std::move(node));
    return id;
}

void Action::runActions(const std::vector<NodeRef>& nodes, std::vector<int>& ids) {
    for (const NodeRef& node : nodes)
        if (node) ids.push_back(runAction(node));
}

void Action::stopAction(int nId) {
    for (const NodeRef& node : m_actionList)
        if (node->getId() == nId) node->End();
}

void Action::stopAllAction() {
    for (const NodeRef& node : m_actionList) node->End();
}

void Action::frame() {
    UpdateAction(false);
    const auto* manager = CTouchManager::I();
    if (USE_TOUCH && isAlive() && manager && manager->isEnableTouchEvent()) updateTouches();
}
void Action::lateFrame() {
    UpdateAction(true);
}
void Action::destroyed() {
    m_actionList.clear();
}

// Backwards, so that nodes which are added on the way wait for the next tick. A node may also destroy this
// runner, and with it the list.
void Action::UpdateAction(bool lateTick) {
    const float delta = engine::Time::frameStep();
    for (std::size_t i = m_actionList.size(); isAlive() && i-- > 0;) {
        const NodeRef node = m_actionList[i];
        if (node->isLateTick() != lateTick) continue;
        if (node->isEnd()) {
            m_actionList.erase(m_actionList.begin() + static_cast<std::ptrdiff_t>(i));
            continue;
        }
        try {
            node->advance(delta);
        } catch (...) { // it is tried again on every tick, but logged once
            if (!node->failed_) engine::logCaught("action on " + object().path());
            node->failed_ = true;
        }
    }
}

// --- touch ---

Vec2 Action::touch_position(Vec2 screen) {
    return engine::Canvas::designView().fromScreen(screen);
}

void Action::updateTouches() {
    const std::size_t fingers = Input::touches().size();
    if (fingers == 2) return updatePinch();
    if (fingers == 1 && !isPinched_) return SingleTouch();
    if (fingers > 0) return;

    isPinched_ = false;
    SingleTouch();
    if (Input::wheel() != 0 && PinchPriority >= 0 && CTouchManager::I())
        CTouchManager::I()->AddPinch(then([this](Vec2 center, float change) { onPinch(center, change); }),
            touch_position(Input::pointer().position), Input::wheel() * 10, PinchPriority);
}

void Action::updatePinch() {
    const Input::Touch &a = Input::touches()[0], &b = Input::touches()[1];
    const float distance = (a.position - b.position).length();
    if (a.began || b.began) interval = distance;
    const float change = (interval - distance) / 10;
    interval = distance;
    if (PinchPriority >= 0 && CTouchManager::I())
        CTouchManager::I()->AddPinch(then([this](Vec2 center, float change) { onPinch(center, change); }),
            touch_position((a.position + b.position) * 0.5f), change, PinchPriority);
    isPinched_ = true;
    mouseTouched_ = false; // onUp is not called
}

// Neither the frame of the press nor that of the release counts as holding.
void Action::SingleTouch() {
    constexpr float MOUSE_TAP_TIME = 0.25f, MOUSE_TAP_MOVE = 10;
    const Input::Pointer& pointer = Input::pointer();
    const Vec2 position = touch_position(pointer.position);

    if (mouseTouched_ && !pointer.isDown) {
        onUp(position);
        mouseTouched_ = false;
        if (pointer.released && pointer.liftTime - mouseHeldFrom_ < MOUSE_TAP_TIME &&
            (position - mouseTouchedPos_).length() < MOUSE_TAP_MOVE)
            onTap(position);
        mouseTouchedPos_ = mouseMovingPos_ = position;
    }
    if (mouseTouched_) {
        if (DragPriority >= 0 && CTouchManager::I())
            CTouchManager::I()->AddDrag(then([this](Vec2 position, Vec2 move) { onDrag(position, move); }),
                position, position - mouseMovingPos_, DragPriority);
        mouseMovingPos_ = position;
    }
    if (pointer.pressed) {
        onDown(position);
        mouseTouchedPos_ = mouseMovingPos_ = position;
        mouseHeldFrom_ = pointer.pressTime + engine::Time::frameStep();
        mouseTouched_ = true;
    }
}

} // namespace Vel
