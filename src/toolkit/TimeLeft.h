#pragma once

#include "engine/draw/Image.h"
#include "toolkit/DateTime.h"

#include <array>

// The badge that shows how long something remains: up to two digits and a unit. It follows the clock in steps
// of ten seconds. When the time is up or too many days are left, it hides itself, and only its owner shows it again.
class TimeLeft : public engine::Component {
public:
    enum TIME_UNIT { DAY, HOUR, MIN };

    std::array<engine::SpritePtr, 10> Digits;
    std::array<engine::SpritePtr, 3> Units; // by TIME_UNIT
    engine::Ref<engine::Image> TensFrame, OnesFrame, UnitsFrame;

    // Makes one, seen from the middle of an object.
    static TimeLeft& placeOn(engine::Object& object, engine::Vec3 place = {});

    // Shows the time to the limit, if it is not more than so many days.
    void SetTimeLimit(Vel::DateTime limit, int _dispLimitDays);

    void frame() override;

    REFLECT(TimeLeft, Digits, Units, TensFrame, OnesFrame, UnitsFrame)

private:
    void redraw();
    void show(int number, TIME_UNIT unit);

    static constexpr float timerSpan = 10;
    Vel::DateTime limit{};
    float timeElapsed = 0;
    int dispLimitDays = 3;
};
