/*
 * Collects drags and pinches as they are added and delivers them in lateFrame, the chosen pinch
 * before the drags, which follow in the order they came.
 */
#include "toolkit/touch/CTouchManager.h"

#include "engine/OnlyOne.h"

#include <algorithm>

CTouchManager* CTouchManager::I() {
    return engine::OnlyOne<CTouchManager>::get();
}

void CTouchManager::created() {
    engine::OnlyOne<CTouchManager>::claim(*this);
}

void CTouchManager::AddDrag(onDragCB callback, engine::Vec2 pos, engine::Vec2 move, int priority) {
    m_DragList.push_back({move, pos, priority, std::move(callback)});
}

void CTouchManager::AddPinch(onPinchCB callback, engine::Vec2 center, float distance, int priority) {
    m_PinchList.push_back({distance, center, priority, std::move(callback)});
}

void CTouchManager::lateFrame() {
    // Both lists are emptied before any call, so what a callback adds waits for the next lateFrame
    // and cannot disturb the loop.
    const auto pinches = std::exchange(m_PinchList, {});
    const auto drags = std::exchange(m_DragList, {});
    // Among equal priorities max_element takes the pinch added first.
    if (const auto first = std::ranges::max_element(pinches, {}, &Pinch::priority); first != pinches.end())
        first->callback(first->center, first->distance);
    for (const Drag& drag : drags) drag.callback(drag.pos, drag.move);
}
