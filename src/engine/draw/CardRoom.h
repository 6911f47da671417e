// The room that pictures take on the card. When they take too much, those that nobody shows go, the ones first
// that were painted longest ago. Who shows one again gets it some frames later, like any new picture.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>

namespace engine {

class CardRoom {
public:
    // One picture there.
    class Guest {
    public:
        // `leave` destroys the picture; none for one that can't be made again, and so has to stay.
        Guest(size_t bytes, std::function<void()> leave);
        ~Guest();
        Guest(const Guest&) = delete;

        // To be called whenever somebody paints with it.
        void show() { shown_ = now_; }

    private:
        friend class CardRoom;
        const size_t bytes_;
        const std::function<void()> leave_;
        uint64_t shown_ = now_;
    };

    // In bytes.
    static size_t taken() { return taken_; }

    // Whether pictures have to go. Then everything on show is painted anew, which tells what is needed, and
    // the others leave.
    static bool isFull() { return taken_ > full_; }
    static void beginPainting() { ++now_; }
    static void dismissUnseen();

    // What may lie there before pictures have to go.
    static constexpr size_t usualBudget = 40 << 20;
    static void setBudget(size_t bytes) { full_ = budget_ = bytes; }

private:
    static inline size_t taken_ = 0, budget_ = usualBudget;
    static inline size_t full_ = budget_; // more than the budget while that much is on show
    static inline uint64_t now_ = 0;      // counts the paintings
};

} // namespace engine
