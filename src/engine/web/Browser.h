// The thread on which the browser's library lives: nothing of it may be used on any other.
#pragma once

#include <functional>

namespace engine::Browser {

// Runs the calls there, in the order in which they came. The first one starts the thread.
void run(std::function<void()> call);

} // namespace engine::Browser
