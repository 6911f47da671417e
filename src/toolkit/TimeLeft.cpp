#include "toolkit/TimeLeft.h"

#include "engine/Time.h"
#include "engine/scene/Template.h"
#include "toolkit/Clock.h"

TimeLeft& TimeLeft::placeOn(engine::Object& object, engine::Vec3 place) {
    return *engine::Template("time_left").make(&object, place)->get<TimeLeft>();
}

void TimeLeft::SetTimeLimit(Vel::DateTime _limit, int _dispLimitDays) {
    limit = _limit;
    dispLimitDays = _dispLimitDays;
    redraw();
}

void TimeLeft::frame() {
    timeElapsed += engine::Time::frameStep();
    if (timeElapsed < timerSpan) return;
    redraw();
    timeElapsed = 0;
}

void TimeLeft::redraw() {
    const auto seconds = (Vel::C::Date2UnixTime(limit) - Vel::C::UnixTime()) / 1000;
    const auto minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    if (seconds < 1 || days > dispLimitDays)
        object().setActive(false);
    else if (days > 0)
        show(static_cast<int>(days), DAY);
    else if (hours > 0)
        show(static_cast<int>(hours), HOUR);
    else
        show(std::max(static_cast<int>(minutes), 1), MIN);
}

void TimeLeft::show(int number, TIME_UNIT unit) {
    const auto draw = [](engine::Image* frame, const engine::SpritePtr& picture) {
        if (!frame) return;
        frame->sprite = picture;
        frame->setNativeSize();
    };
    if (TensFrame) TensFrame->object().setActive(number > 9);
    if (OnesFrame) OnesFrame->object().setActive(true);
    draw(TensFrame.get(), Digits[number / 10 % 10]);
    draw(OnesFrame.get(), Digits[number % 10]);
    draw(UnitsFrame.get(), Units[unit]);
}
