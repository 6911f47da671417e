// Waiting for what comes from the server or the background.
#pragma once

#include "engine/App.h"

#include <chrono>
#include <thread>

// Runs frames until something holds, and returns whether it does. Some seconds of real time are the limit.
inline bool runUntil(const auto& holds) {
    for (int i = 0; i < 3000 && !holds(); ++i) {
        engine::App::frame(0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return holds();
}
