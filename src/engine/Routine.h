// Work that goes on over frames, written as a coroutine:
//
//     engine::Routine CTitle::blink() {
//         while (true) {
//             mark->setActive(!mark->isActive());
//             co_await engine::seconds(0.5f);
//         }
//     }
//     ...
//     run(blink());
//
// The first part runs inside run(). Then it goes on once a frame, after all frame() hooks and before the late
// ones. It ends for good when its component is destroyed or its object goes inactive. Write it as a member or
// a free function with parameters by value, never as a lambda that captures.
//
// To wait for something: while (!isDone) co_await nextFrame(). To wait for another routine, name it first:
//
//     engine::Routine greeting = greet(name);
//     co_await greeting;
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

namespace engine {

struct NextFrame {};
struct Seconds {
    float seconds;
};

inline NextFrame nextFrame() {
    return {};
}
inline Seconds seconds(float duration) {
    return {duration};
}

class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine();

    bool isDone() const;

    // Goes on until the next wait, if what it waits for has come. Throws what the routine throws, which ends
    // it.
    void step();

private:
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_ = nullptr;
};

struct Routine::promise_type {
    std::function<bool()> ready; // none: at the next step
    Routine inner;               // runs first, when the routine awaits another one
    std::exception_ptr failure, innerFailure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    std::suspend_always await_transform(NextFrame) { return {}; }
    std::suspend_always await_transform(Seconds wait);
    struct Nested {
        promise_type& outer;
        bool await_ready() const noexcept { return outer.inner.isDone(); }
        void await_suspend(Handle) const noexcept {}
        void await_resume() const {
            if (outer.innerFailure) std::rethrow_exception(std::exchange(outer.innerFailure, nullptr));
        }
    };
    // The other routine begins at once. What it throws is thrown on here, in whichever frame.
    Nested await_transform(Routine& other);
    // Not for a routine without a name: g++ 12 destroys its arguments twice where they are lambdas with captures
    // or written in braces.
    Nested await_transform(Routine&& other) = delete;
};

inline Routine::~Routine() {
    if (handle_) handle_.destroy();
}

inline bool Routine::isDone() const {
    return !handle_ || handle_.done();
}

} // namespace engine
