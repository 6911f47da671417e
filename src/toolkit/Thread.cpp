#include "toolkit/Thread.h"

#include "engine/Log.h"

#include <thread>

namespace Vel {

static std::jthread slot;

void C::startThread(std::function<void()> func) {
    if (slot.joinable()) return;
    slot = std::jthread([func = std::move(func)] { engine::guarded("thread", func); });
}

void C::stopThread() {
    if (slot.joinable()) slot.join();
}

} // namespace Vel
