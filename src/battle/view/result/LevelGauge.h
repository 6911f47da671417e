// A bar that shows how much of a level is done, with the points still to go beside it.
#pragma once

#include "toolkit/action/Node.h"

#include <string>

// Where a level begins and ends, in points counted from the first level. The highest level has no end: it is
// 0, and then bar and number stay at 0.
struct LevelSpan {
    int begin = 0, end = 0;

    float rate(int points) const;
    int toGo(int points) const;
};

class LevelGauge {
public:
    // `fullWidth`: how wide the bar is when it is full. With 0 its scale changes, and not its width.
    LevelGauge(engine::Object* bar, engine::Object* toGo, float fullWidth)
        : bar_(bar), toGo_(toGo), fullWidth_(fullWidth) {}

    void set(LevelSpan level, int points, const std::string& format = "0") const;
    void setBar(float rate) const;
    // Both run, within one level.
    Vel::NodeRef run(LevelSpan level, int from, int to, float seconds, Vel::Ease ease = Vel::Ease::LINEAR,
        const std::string& format = "#,0") const;
    Vel::NodeRef runBar(float rate, float seconds, Vel::Ease ease = Vel::Ease::LINEAR) const;

private:
    engine::Ref<engine::Object> bar_, toGo_;
    float fullWidth_;
};
