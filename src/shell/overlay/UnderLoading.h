// The player waits for an answer. The small loading view covers the screen until then, and the button whose
// click has asked takes no other:
//
//     CNetwork::I()->SearchFriend(id, underLoading(then([this](int result, CNetwork::Friend found) { ...
//     })));
//
// The callback runs when the view is on its way out. Of several answers that are waited for, the last one
// takes the view away. It goes also when no answer can come any more, since the server has ended the game.
#pragma once

#include "engine/Callback.h"

#include <memory>

namespace engine {
class Button;
}
class COverlayManager;

// One wait, from when it is made until its end.
class LoadingWait {
public:
    LoadingWait();
    LoadingWait(const LoadingWait&) = delete;
    LoadingWait& operator=(const LoadingWait&) = delete;
    ~LoadingWait() { end(); }
    void end();

private:
    bool isOver_ = false;
    engine::Ref<COverlayManager> overlay_; // a scene change takes it away, and the view with it
    engine::Ref<engine::Button> asker_;
};

template <class Call>
auto underLoading(engine::OwnedCall<Call> answered) {
    auto call = [ wait = std::make_shared<LoadingWait>(), call = std::move(answered.call) ]<class... Args>(
        Args && ... args) mutable requires std::invocable<Call&, Args...> {
        wait->end();
        call(std::forward<Args>(args)...);
    };
    return engine::OwnedCall<decltype(call)>{answered.owner, std::move(call)};
}

template <class... Args>
engine::Callback<void(Args...)> underLoading(engine::Callback<void(Args...)> answered) {
    return {engine::nobody, [wait = std::make_shared<LoadingWait>(), answered](Args... args) {
                wait->end();
                answered(std::forward<Args>(args)...);
            }};
}
