#include "engine/Time.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <optional>

namespace engine::Time {
namespace {

constexpr float ticksPerSecond = 60;

float step = 0;
double elapsed = 0;
bool tick = true;
int64_t ticksSoFar = 0;
float sinceTick = 0; // in ticks

struct Fixed {
    int64_t at;
    double elapsed;
};
std::optional<Fixed> fixed;

} // namespace

float frameStep() {
    return step;
}
bool isTick() {
    return tick;
}
int64_t tickCount() {
    return ticksSoFar;
}
float ticks() {
    return step * ticksPerSecond;
}
double sinceStart() {
    return elapsed;
}

int64_t now() {
    if (fixed) return fixed->at + int64_t((elapsed - fixed->elapsed) * 1000);
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

double worked() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void advance(float seconds) {
    step = seconds;
    elapsed += seconds;
    sinceTick += ticks();
    tick = sinceTick > 0.75f; // frames don't come to the millisecond
    ticksSoFar += tick;
    if (tick) --sinceTick;
    // Short frames carry over all that is left or owed. A long one starts afresh, so that nothing piles up at 60.
    if (ticks() >= 1) sinceTick = std::clamp(sinceTick, 0.f, 0.25f);
}

void fix(int64_t milliseconds) {
    fixed = {milliseconds, elapsed};
}
void release() {
    fixed.reset();
}

} // namespace engine::Time
