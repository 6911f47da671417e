#include "engine/ui/ScrollView.h"

#include "engine/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Place.h"

#include <algorithm>

namespace engine {
namespace {

constexpr float springSeconds = 0.1f; // how fast it comes back from beyond its ends, and follows the wheel
constexpr float notch = 120;          // of the wheel, in design pixels
constexpr float slowdown = 0.135f;    // what is left of its speed after a second
constexpr float softEdge = 36;        // where the content goes on, in design pixels
constexpr float slowest = 1;          // design pixels a second
constexpr float flight = 200;         // from so many on it flies
constexpr float givesWay = 0.55f;     // how far it follows the finger beyond its ends

// How much a span from a to b must move to cover the one from 0 to length; short ones keep to the near side.
float gap(float a, float b, float length, bool nearIsLow) {
    const float low = std::min(a, b), high = std::max(a, b);
    if (high - low <= length) return nearIsLow ? -low : length - high;
    if (low > 0) return -low;
    return high < length ? length - high : 0;
}

// The further beyond the end, the harder to pull.
float rubber(float beyond, float length) {
    const float way = std::abs(beyond);
    return std::copysign((1 - 1 / (way * givesWay / length + 1)) * length, beyond);
}

} // namespace

Vec2 ScrollView::corner() const {
    const Vec2 anchor =
        content->anchorMin() + (content->anchorMax() - content->anchorMin()) * content->pivot();
    return content->position().xy() + content->parent()->size() * anchor -
           content->size() * content->scale().xy() * content->pivot();
}

Vec2 ScrollView::overshoot() const {
    if (!content || !content->parent()) return {};
    const Vec2 view = content->parent()->size(), size = content->size() * content->scale().xy();
    const Vec2 corner = this->corner();
    return {horizontal ? gap(corner.x, corner.x + size.x, view.x, true) : 0,
        vertical ? gap(corner.y, corner.y + size.y, view.y, false) : 0};
}

void ScrollView::moveTo(Vec2 position) {
    const Vec3 now = content->position();
    content->setPosition({horizontal ? position.x : now.x, vertical ? position.y : now.y, now.z});
}

bool ScrollView::dragMayBegin(const PointerEvent&) {
    const float speed = speed_.length(); // the wheel's glide is no flight
    stop();
    return speed > flight;
}

void ScrollView::dragBegin(const PointerEvent& event) {
    if (!content || !content->parent()) return;
    isDragged_ = true;
    stop();
    pointer_ = localPoint(*content->parent(), event.position);
    grabbed_ = last_ = content->position().xy();
}

void ScrollView::drag(const PointerEvent& event) {
    if (!isDragged_ || !content || !content->parent()) return;
    moveTo(grabbed_ + localPoint(*content->parent(), event.position) - pointer_);
    const Vec2 back = overshoot();
    Vec2 position = content->position().xy() + back;
    if (movement == Movement::Elastic) {
        const Vec2 view = content->parent()->size();
        if (back.x != 0) position.x -= rubber(back.x, view.x);
        if (back.y != 0) position.y -= rubber(back.y, view.y);
    }
    moveTo(position);
}

void ScrollView::dragEnd(const PointerEvent&) {
    isDragged_ = false;
}

// Never beyond the ends.
void ScrollView::wheel(const PointerEvent&, float notches) {
    if (isDragged_ || !content || !content->parent()) return;
    speed_ = {};
    rolling_ = rolling_ + (vertical ? Vec2{0, -notches * notch} : Vec2{notches * notch, 0});
    const Vec2 now = content->position().xy();
    moveTo(now + rolling_);
    rolling_ = content->position().xy() + overshoot() - now;
    moveTo(now);
}

void ScrollView::softenEdges() {
    if (!vertical || !content || !content->parent()) return;
    Clip* clip = content->parent()->get<Clip>();
    if (!clip) return;
    const float below = -corner().y;
    const float above = content->size().y * content->scale().y - below - content->parent()->size().y;
    clip->fadesAbove = std::clamp(above, 0.f, softEdge);
    clip->fadesBelow = std::clamp(below, 0.f, softEdge);
}

// After everybody's frame hooks, which may move the content, and before its list lays out what is in view.
void ScrollView::lateFrame() {
    softenEdges();
    const float step = Time::frameStep();
    if (!content || step <= 0) return;
    const Vec2 now = content->position().xy();
    if (isDragged_) {
        const Vec2 speed = (now - last_) * (1 / step);
        speed_ = speed_ + (speed - speed_) * std::min(1.f, step * 10);
        last_ = now;
        return;
    }
    const Vec2 back = overshoot();
    Vec2 position = now;
    const auto slide = [&](float& place, float& speed, float& rolling, float back) {
        if (rolling != 0) {
            const float way =
                std::abs(rolling) < 0.5f ? rolling : rolling * (1 - std::exp(-step / springSeconds));
            place += way;
            rolling -= way;
        } else if (back != 0) {
            speed = 0;
            place += std::abs(back) < 0.5f ? back : back * (1 - std::exp(-step / springSeconds));
        } else if (speed != 0) {
            speed *= std::pow(slowdown, step);
            if (std::abs(speed) < slowest) speed = 0;
            place += speed * step;
        }
    };
    slide(position.x, speed_.x, rolling_.x, back.x);
    slide(position.y, speed_.y, rolling_.y, back.y);
    if (position != now) moveTo(position);
    if (movement == Movement::Elastic || overshoot() == Vec2{}) return;
    moveTo(position + overshoot());
    stop();
}

} // namespace engine
