#include "toolkit/Thread.h"

#include "engine/Log.h"
#include "engine/thread/Background.h"

#include <thread>

namespace Vel {

static std::jthread slot;

void C::startThread(std::function<void()> func) {
    if (slot.joinable()) return;
    slot = std::jthread([func = std::move(func), busy = std::make_unique<engine::Background::Busy>()] {
        engine::guarded("thread", func);
    });
}

void C::stopThread() {
    if (slot.joinable()) slot.join();
}

} // namespace Vel
