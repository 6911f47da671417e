// Work off the main thread, and the way back to it. Everything else in the program belongs to the main
// thread: the work touches nothing but what it was given.
#pragma once

#include "engine/Callback.h"

#include <functional>

namespace engine::Background {

// Runs the work on a thread of its own, then calls back on the main thread. What the work throws is logged,
// and the call comes all the same.
void run(std::function<void()> work, Callback<void()> done);

// From any thread: has the main thread run this at the beginning of its next frame, in the order in which
// the calls came.
void post(std::function<void()> call);

// Runs what was posted; the world does so at the beginning of each frame.
void deliver();

// From now on nothing is delivered: the program ends, and those who waited are destroyed.
void stopDelivering();

// Whether work or network requests are under way. A replay that runs faster than real time lets them end
// first.
bool isBusy();

// Counts as busy for as long as it lives.
class Busy {
public:
    Busy();
    ~Busy();
    Busy(const Busy&) = delete;
    Busy& operator=(const Busy&) = delete;
};

} // namespace engine::Background
