/*
 * Each step drives the awaited inner routine first, then tests the pending wait, and only then
 * resumes the coroutine's own body.
 */
#include "engine/Routine.h"

#include "engine/Time.h"

namespace engine {

std::suspend_always Routine::promise_type::await_transform(Seconds wait) {
    ready = [end = Time::sinceStart() + wait.seconds] { return Time::sinceStart() >= end; };
    return {};
}

Routine::promise_type::Nested Routine::promise_type::await_transform(Routine& other) {
    inner = std::move(other);
    inner.step();
    return {*this};
}

void Routine::step() {
    if (isDone()) return;
    auto& promise = handle_.promise();
    if (!promise.inner.isDone()) {
        try {
            promise.inner.step();
            if (!promise.inner.isDone()) return;
        } catch (...) {
            // Kept until the resume below, where await_resume() throws it inside the waiting body,
            // which can catch it.
            promise.innerFailure = std::current_exception();
        }
        promise.inner = {};
    }
    if (promise.ready) {
        if (!promise.ready()) return;
        // Cleared before resuming, because the body may set its next wait there.
        promise.ready = nullptr;
    }
    handle_.resume();
    if (promise.failure) std::rethrow_exception(std::exchange(promise.failure, nullptr));
}

} // namespace engine
