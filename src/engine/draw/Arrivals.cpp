/*
 * Gives objects the number of the frame they appeared in and hides a number while its pictures are
 * missing. note() sets the number, miss() collects those that lack a picture, and endFrame() turns
 * them into the waiting list that the next frame asks.
 */
#include "engine/draw/Arrivals.h"

#include "engine/Object.h"
#include "engine/draw/Changes.h"
#include "engine/draw/Texture.h"

#include <algorithm>
#include <utility>

namespace engine {

bool Arrivals::isSeen(const Object& object) {
    return !isWaiting(object.arrival);
}

void Arrivals::note(Object& object, bool isVisible) {
    const Object* const above = object.parent();
    // What leaves and is back before the next gathering has never been away for the player.
    const bool wasAway = std::exchange(object.lastGathering, gathering_) + 1 < gathering_;
    // Last gathered in 5 and now in 7 means away, as 6 < 7; in 6 it was not.
    if (!isVisible || wasAway) object.arrival = 0;
    // Below something still hidden, an object joins that arrival, so both show together.
    if (isVisible && object.arrival == 0) object.arrival = above && !isSeen(*above) ? above->arrival : now_;
}

void Arrivals::miss(const Object& object) {
    if (std::ranges::find(missing_, object.arrival) == missing_.end()) missing_.push_back(object.arrival);
}

uint32_t Arrivals::pending(const Object& object) {
    return object.arrival == now_ || !isSeen(object) ? object.arrival : 0;
}

// A screenshot doesn't wait for arrivals: it shows everything.
bool Arrivals::isWaiting(uint32_t arrival) {
    return !Texture::Complete::isAsked() && std::ranges::find(waiting_, arrival) != waiting_.end();
}

void Arrivals::endFrame() {
    constexpr uint32_t longest = 20;
    areWhole_ = missing_.empty();
    // Arrival 5 is given up from frame 25 on. One that has already been shown is dropped too, so a
    // late picture doesn't hide it again.
    std::erase_if(missing_, [](uint32_t arrival) {
        return now_ - arrival >= longest || (arrival != now_ && !isWaiting(arrival));
    });
    if (missing_ != waiting_) Changes::addAll();
    waiting_ = std::exchange(missing_, {});
    ++now_;
}

} // namespace engine
