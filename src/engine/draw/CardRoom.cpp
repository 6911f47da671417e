#include "engine/draw/CardRoom.h"

#include <algorithm>
#include <vector>

namespace engine {
namespace {

// Static pictures leave after the program's end, and still find it.
std::vector<CardRoom::Guest*>& guests() {
    static auto& all = *new std::vector<CardRoom::Guest*>;
    return all;
}

} // namespace

CardRoom::Guest::Guest(size_t bytes, std::function<void()> leave) : bytes_(bytes), leave_(std::move(leave)) {
    taken_ += bytes_;
    guests().push_back(this);
}

CardRoom::Guest::~Guest() {
    taken_ -= bytes_;
    std::erase(guests(), this);
}

void CardRoom::dismissUnseen() {
    std::vector<Guest*> unseen;
    std::ranges::copy_if(guests(), std::back_inserter(unseen),
        [](const Guest* guest) { return guest->leave_ && guest->shown_ < now_; });
    std::ranges::stable_sort(unseen, {}, &Guest::shown_);
    for (Guest* guest : unseen) {
        if (taken_ <= budget_) break;
        const auto leave = guest->leave_; // outlives the guest
        leave();
    }
    constexpr size_t growth = 4 << 20; // painting everything for each new icon would be too much
    full_ = std::max(budget_, taken_ + growth);
}

} // namespace engine
