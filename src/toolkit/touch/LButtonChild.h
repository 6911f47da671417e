// How a button feels: its bounce, its sound, and which presses count as clicks.
#pragma once

#include "toolkit/Audio.h"
#include "toolkit/action/Action.h"

#include <initializer_list>
#include <optional>

namespace Vel {
class LButton;
}

class LButtonChild : public Vel::Action {
public:
    bool ScalingButton = true;
    bool LongTap = false;          // a click must be short, for a long press does something else
    bool disableDoubleTap = false; // no click for a while after each
    float TapIntervalTime = 1;
    // Each click keeps the app's buttons from others for a moment. Not where one taps several times in a row.
    bool pausesButtons = true;

    enum class BUTTON_TYPE { MENU, DECIDE, CANCEL, NONE };
    REFLECT_NESTED_ENUM(BUTTON_TYPE, MENU, DECIDE, CANCEL, NONE)
    BUTTON_TYPE buttonSEType = BUTTON_TYPE::MENU; // all sound the same so far

    enum class ON_OFF { ON, OFF };
    REFLECT_NESTED_ENUM(ON_OFF, ON, OFF)
    ON_OFF buttonSE = ON_OFF::ON;
    Audio::SE seId = Audio::SE::SENI;

    // The button tells what happens to it. One that cannot be used stays still.
    void press();
    void release();
    void click();
    void submit();

    void start() override;
    void hidden() override;
    REFLECT(LButtonChild, ScalingButton, LongTap, disableDoubleTap, TapIntervalTime, pausesButtons,
        buttonSEType, buttonSE)

private:
    bool isInteractable() const;
    void upScaling();
    void downScaling();
    void bounce(std::initializer_list<float> sizes); // as shares of its own

    std::optional<engine::Vec3> rest_; // its own size; none before the first bounce

    engine::Ref<Vel::LButton> lButton;
};
