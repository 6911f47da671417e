// An event of a component: listeners come from code or from a scene file, and run in the order in which they
// came.
#pragma once

#include "engine/Callback.h"

#include <algorithm>
#include <vector>

namespace engine {

template <class... Args>
class Event {
public:
    // A listener is removed with its owner. Returns a number to remove it by.
    int add(Living* owner, std::function<void(Args...)> call) {
        return listeners_.emplace_back(++last_, owner, false, std::move(call)).id;
    }
    int add(Nobody, std::function<void(Args...)> call) {
        return listeners_.emplace_back(++last_, nullptr, true, std::move(call)).id;
    }
    void remove(int id) {
        std::erase_if(listeners_, [id](const Entry& entry) { return entry.id == id; });
    }
    void clear() { listeners_.clear(); }
    bool empty() const { return listeners_.empty(); }

    // Listeners added or removed meanwhile count from the next time on.
    void operator()(Args... args) const {
        const auto running = listeners_;
        for (const Entry& entry : running)
            if (entry.forever || entry.owner) guarded("event", [&] { entry.call(args...); });
    }

private:
    struct Entry {
        Entry(int id, Living* owner, bool forever, std::function<void(Args...)> call)
            : id(id), owner(owner), forever(forever), call(std::move(call)) {}
        int id;
        Ref<Living> owner;
        bool forever;
        std::function<void(Args...)> call;
    };
    std::vector<Entry> listeners_;
    int last_ = 0;
};

} // namespace engine
