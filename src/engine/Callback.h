// A call that comes later: the end of a request, an effect, a voice, a dialog.
#pragma once

#include "engine/Log.h"
#include "engine/Ref.h"

#include <functional>

namespace engine {

// For callbacks that belong to nothing that can be destroyed.
struct Nobody {};
inline constexpr Nobody nobody;

// What Component::then makes; any Callback whose arguments the call takes can be made of it.
template <class Call>
struct OwnedCall {
    Living* owner;
    Call call;
};

template <class Signature>
class Callback;

// Cannot be made without its owner, whose memory it keeps until it has run. It runs even when the owner is
// destroyed, since a loading view may be waiting for it: it asks its Refs before it touches the screen. What
// it throws is logged.
//
//     CNetwork::I()->DeleteFriend(id, then([this](int result) { ... }));
template <class... Args>
class Callback<void(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <std::invocable<Args...> F>
    Callback(Living* owner, F&& call) : owner_(owner), call_(std::forward<F>(call)) {}
    template <std::invocable<Args...> F>
    Callback(OwnedCall<F> owned) : Callback(owned.owner, std::move(owned.call)) {}
    template <std::invocable<Args...> F>
    Callback(Nobody, F&& call) : call_(std::forward<F>(call)) {}

    explicit operator bool() const { return bool(call_); }

    // Does nothing when empty.
    void operator()(Args... args) const {
        if (!call_) return;
        const Callback running = *this; // may be replaced or dropped by what it calls
        guarded("callback", [&] { running.call_(std::forward<Args>(args)...); });
    }

private:
    Pin<Living> owner_;
    std::function<void(Args...)> call_;
};

} // namespace engine
