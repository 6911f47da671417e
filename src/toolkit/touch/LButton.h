// The button of every screen: it clicks only for a short press in one place, can be held, and plays a sound
// and a small bounce. For a moment after a click all buttons of the app ignore clicks.
//
// How it feels is set on the LButtonChild beside it.
#pragma once

#include "engine/ui/Button.h"

class LButtonChild;

namespace Vel {

class LButton : public engine::Button {
public:
    // Held for so long, it calls this once.
    float longPressIntervalSeconds = 1;
    engine::Event<> OnLongPress;

    // From then on this, again and again, and the last one when the press ends.
    engine::Event<> OnContinuousPress, OnContinuousPressFinish;

    // Ends the press as if the finger had been lifted, with or without the last call.
    void abortContinousPress(bool doLastAction);

    // Since the press, or since the long press was told, up to the last picture.
    float GetPressedTime() const;
    // For lists that take over the press. False when nobody listens, or has heard of it already.
    bool ExteranlInvokeLongPress();

    // True when a click has to be refused: it was a drag or a long press, or came too soon after the last
    // one.
    bool CheckEnable(const engine::PointerEvent& event) const;

    void created() override;
    void frame() override;
    void pointerDown(const engine::PointerEvent& event) override;
    void pointerUp(const engine::PointerEvent& event) override;
    void pointerLeave(const engine::PointerEvent& event) override;
    void pointerClick(const engine::PointerEvent& event) override;
    void submit() override;

    REFLECT(LButton, longPressIntervalSeconds, OnLongPress, OnContinuousPress, OnContinuousPressFinish)

private:
    // For a click of a button that can also be held.
    bool isTooLong(const engine::PointerEvent& event) const;
    // Once for each press, when it is due.
    void tellLongPress(float pressedTime);
    void endPress();

    engine::Ref<LButtonChild> child_;

    double m_clicked = 0; // from when on the pressed time counts
    bool isPressing = false, isLongPressed = false;

    float continuousPressIntervalSeconds = 0.2f;
    float continuousPressedTime = 0; // since the last call
    bool continuousPress = false, isContinuousPressed = false;
    bool aborted = false;

    float waitTime = 0;
    engine::Vec2 m_pos; // of the press, in screen pixels
};

} // namespace Vel
