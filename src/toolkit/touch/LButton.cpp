/*
 * Sorts a touch into a click, a long press or a long press that repeats. pointerDown notes time
 * and place, frame watches the hold and fires OnLongPress and then OnContinuousPress, and
 * pointerUp and pointerClick ask CheckEnable whether a click may still follow. The LButtonChild on
 * the same object supplies the tap settings and is told of presses, releases and clicks.
 */
#include "toolkit/touch/LButton.h"

#include "engine/Time.h"
#include "engine/touch/Input.h"
#include "shell/overlay/COverlayManager.h"
#include "toolkit/touch/LButtonChild.h"

using engine::PointerEvent;

namespace Vel {

void LButton::created() {
    // One already on the object is kept, with its settings.
    child_ = object().get<LButtonChild>();
    if (!child_) child_ = &object().add<LButtonChild>();
}

float LButton::GetPressedTime() const {
    // m_clicked is not just the moment of the press: long presses and idle frames also move it to
    // the present.
    return float(engine::Input::pointer().liftTime - m_clicked);
}

// True means that the click is refused: held too long, moved too far, or too soon after the last.
// From (100, 100) to (130, 130) is about 42 pixels, so that one is refused.
bool LButton::CheckEnable(const PointerEvent& event) const {
    constexpr float LONGEST_WAY = 40; // in screen pixels
    return isTooLong(event) || (event.position - m_pos).length() > LONGEST_WAY || waitTime > 0;
}

bool LButton::isTooLong(const PointerEvent& event) const {
    constexpr float LONG_CLICK_TIME = 0.2f;
    // Without LongTap a long hold does not stand in the way of a click.
    if (!isUsable() || !child_ || !child_->LongTap) return false;
    return isLongPressed || engine::Input::pointer().liftTime - event.pressTime > LONG_CLICK_TIME;
}

void LButton::pointerDown(const PointerEvent& event) {
    Button::pointerDown(event);
    if (child_) child_->press();
    m_clicked = event.pressTime;
    m_pos = event.position;
    isLongPressed = false;
    isPressing = true;
    continuousPressedTime = 0;
}

void LButton::pointerUp(const PointerEvent& event) {
    if (child_) child_->release();
    // A slow picture may have held the long press up until now, and no click will follow.
    if (isPressing && isTooLong(event)) tellLongPress(GetPressedTime());
    // Comes after tellLongPress, which may have set continuousPress; left set, it would let the
    // next press repeat before it was long enough.
    isPressing = continuousPress = aborted = false;
    if (!CheckEnable(event)) Button::pointerUp(event); // else its look returns when the finger leaves
}

void LButton::pointerLeave(const PointerEvent& event) {
    Button::pointerLeave(event);
    if (child_) child_->release();
}

void LButton::pointerClick(const PointerEvent& event) {
    if (COverlayManager* overlay = COverlayManager::I()) {
        if (overlay->IsInButtonInterval()) return;
        if (!child_ || child_->pausesButtons) overlay->ResetGlobalButtonInterval();
    }
    if (child_) child_->click(); // also when the click is refused
    if (CheckEnable(event)) return;
    // Set only after CheckEnable, which would otherwise refuse this very click.
    if (child_ && child_->disableDoubleTap) waitTime = child_->TapIntervalTime;
    Button::pointerClick(event);
}

void LButton::submit() {
    if (child_) child_->submit();
    Button::submit();
}

void LButton::frame() {
    const float step = engine::Time::frameStep();
    if (waitTime > 0) waitTime -= step;
    if (!isPressing || !isInteractable()) return endPress();

    tellLongPress(GetPressedTime() + step);
    if (!continuousPress) return;
    continuousPressedTime += step;
    if (continuousPressedTime < continuousPressIntervalSeconds) return;
    // Starts again from 0 and drops the excess: with an interval of 0.1 and steps of 0.04, every
    // third frame calls.
    continuousPressedTime = 0;
    OnContinuousPress();
    isContinuousPressed = true;
}

void LButton::tellLongPress(float pressedTime) {
    // Once per press, since only pointerDown clears isLongPressed.
    if (isLongPressed || pressedTime < longPressIntervalSeconds) return;
    m_clicked = engine::Time::sinceStart();
    OnLongPress();
    isLongPressed = continuousPress = true;
}

void LButton::endPress() {
    m_clicked = engine::Time::sinceStart();
    // Runs in every idle frame; the exchange lets the finish be told once, and only after at least
    // one repeat.
    if (std::exchange(isContinuousPressed, false) && !aborted) OnContinuousPressFinish();
}

void LButton::abortContinousPress(bool doLastAction) {
    // The next frame sees the press as over and calls endPress, which leaves out the finish when
    // aborted is set.
    isPressing = false;
    aborted = !doLastAction;
}

bool LButton::ExteranlInvokeLongPress() {
    if (isLongPressed || OnLongPress.empty()) return false;
    OnLongPress();
    m_clicked = engine::Time::sinceStart();
    return true;
}

} // namespace Vel
