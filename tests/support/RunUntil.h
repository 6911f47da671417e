// Waiting for what comes from the server or the background.
#pragma once

#include "engine/App.h"

#include <chrono>
#include <thread>

// Runs frames until something holds, and returns whether it does. A busy machine gets a minute of real time.
inline bool runUntil(const auto& holds) {
    using namespace std::chrono;
    for (const auto end = steady_clock::now() + minutes(1); !holds() && steady_clock::now() < end;) {
        engine::App::frame(0.02f);
        std::this_thread::sleep_for(milliseconds(1));
    }
    return holds();
}
