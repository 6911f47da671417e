#include "engine/Time.h"

#include <chrono>
#include <ctime>
#include <optional>

namespace engine::Time {
namespace {

float step = 0;
double elapsed = 0;

struct Fixed {
    int64_t at;
    double elapsed;
};
std::optional<Fixed> fixed;

} // namespace

float frameStep() {
    return step;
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
}

void fix(int64_t milliseconds) {
    fixed = {milliseconds, elapsed};
}
void release() {
    fixed.reset();
}

} // namespace engine::Time
