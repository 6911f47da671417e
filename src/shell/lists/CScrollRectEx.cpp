#include "shell/lists/CScrollRectEx.h"

#include "engine/touch/Input.h"
#include "toolkit/touch/LButton.h"

namespace {

constexpr float MAX_DISTANCE = 30, LONG_TAP_TIME = 1;

} // namespace

void CScrollRectEx::dragBegin(const engine::PointerEvent& event) {
    ScrollView::dragBegin(event);
    startPos = nowPos = event.position;
    pressedAt_ = event.pressTime;
    // A press that was long before the finger moved has been told by the button itself.
    const bool isLong = engine::Input::pointer().liftTime - pressedAt_ >= LONG_TAP_TIME;
    clickedObject = isLong ? engine::Ref<engine::Object>() : event.pressed;
}

void CScrollRectEx::drag(const engine::PointerEvent& event) {
    ScrollView::drag(event);
    nowPos = event.position;
}

void CScrollRectEx::dragEnd(const engine::PointerEvent& event) {
    ScrollView::dragEnd(event);
    clickedObject = nullptr;
}

void CScrollRectEx::frame() {
    if (!clickedObject || engine::Input::pointer().liftTime - pressedAt_ < LONG_TAP_TIME) return;
    auto* const button = clickedObject->get<Vel::LButton>();
    clickedObject = nullptr; // asked once for each press
    if (button && (nowPos - startPos).length() < MAX_DISTANCE) button->ExteranlInvokeLongPress();
}
