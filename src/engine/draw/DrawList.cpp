/*
 * Keeps the vertices of all items in one list, brush_, and mends that list from frame to frame.
 * update paints each changed item apart and copies its quads over the old ones; when an item no
 * longer fits its place, paintAll builds vertices and batches anew. The pixels that differ go to
 * Changes. submit then draws the batches in their order, cut to one part of the picture, so update
 * has to come before it. Items and batches name their clip by its index in clips_, which
 * updateClips fills in the order it is given.
 */
#include "engine/draw/DrawList.h"

#include "engine/Time.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/Card.h"
#include "engine/draw/Changes.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine {
namespace {

// From where to where a quad reaches, across or down.
inline std::pair<float, float> reach(std::span<const SDL_Vertex, 4> corners, float SDL_FPoint::*axis) {
    // A quad may be turned or mirrored, so none of its corners is known to be the lowest or
    // highest.
    const float a = corners[0].position.*axis, b = corners[1].position.*axis;
    const float c = corners[2].position.*axis, d = corners[3].position.*axis;
    return {std::min(std::min(a, b), std::min(c, d)), std::max(std::max(a, b), std::max(c, d))};
}

// The pixels that a quad touches.
SDL_Rect pixelsOf(std::span<const SDL_Vertex, 4> corners) {
    const auto pixels = [&](float SDL_FPoint::*axis) {
        // Held to 0 to 16384 before it becomes an int, as a float beyond an int's range has no
        // defined result. With 0 as the first argument of max, a place that is not a number
        // becomes 0 too.
        const auto within = [](float place) { return std::min(std::max(0.f, place), float(1 << 14)); };
        const auto [low, high] = reach(corners, axis);
        // Down at the low end and up at the high one, so that pixels touched in part count: 10.3
        // to 20.1 gives 10 to 21.
        return std::pair(int(within(low)), int(std::ceil(within(high))));
    };
    const auto [left, right] = pixels(&SDL_FPoint::x);
    const auto [top, bottom] = pixels(&SDL_FPoint::y);
    return {left, top, right - left, bottom - top};
}

// Two triangles for each four vertices that touch the area.
std::span<const int> trianglesIn(const SDL_Rect& area, std::span<const SDL_Vertex> vertices) {
    // One buffer for all calls: the result holds only until the next one. It is sized as if every
    // quad touched the area, and only the filled part is returned.
    static std::vector<int> indices;
    indices.resize(vertices.size() / 4 * 6);
    int* end = indices.data();
    for (int v = 0; v < int(vertices.size()); v += 4) {
        const auto touches = [&](float SDL_FPoint::*axis, int from, int size) {
            const auto [low, high] = reach(vertices.subspan(v).first<4>(), axis);
            // A quad that merely meets the edge is left out. So is one with all corners at (0, 0),
            // as long as the area starts at 0 or later; the spare room of items relies on that.
            return low < float(from + size) && high > float(from);
        };
        if (touches(&SDL_FPoint::x, area.x, area.w) && touches(&SDL_FPoint::y, area.y, area.h))
            for (const int corner : {0, 1, 2, 2, 1, 3}) *end++ = v + corner;
    }
    return {indices.data(), end};
}

// Whether they lie no further apart than so many pixels, and are the same otherwise.
bool areAlike(const SDL_Vertex& a, const SDL_Vertex& b, float way) {
    // Only the position has some play. Colour and place in the texture must be equal, or a slow
    // fade would stop short of its end.
    return std::abs(a.position.x - b.position.x) <= way && std::abs(a.position.y - b.position.y) <= way &&
           std::memcmp(&a.color, &b.color, sizeof a.color) == 0 && a.tex_coord.x == b.tex_coord.x &&
           a.tex_coord.y == b.tex_coord.y;
}

// All that is soft has its turn in the same frames, twelve times a second.
bool isTurnOfSoftOnes() {
    // The turn comes when the count of twelfths goes up within this frame: from 0.08 to 0.09
    // seconds it goes from 0 to 1. A frame longer than a twelfth has a turn anyway.
    const auto turn = [](double time) { return std::floor(time * 12); };
    return turn(Time::sinceStart()) != turn(Time::sinceStart() - Time::frameStep());
}

SDL_Vertex between(const SDL_Vertex& a, const SDL_Vertex& b, float share) {
    const auto mix = [share](auto from, auto to) {
        return decltype(from)(float(from) + (float(to) - float(from)) * share);
    };
    return {{mix(a.position.x, b.position.x), mix(a.position.y, b.position.y)},
        {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b),
            mix(a.color.a, b.color.a)},
        {mix(a.tex_coord.x, b.tex_coord.x), mix(a.tex_coord.y, b.tex_coord.y)}};
}

} // namespace

// Goes from a clip outwards and keeps what all of them leave. Where nothing is left the area is
// empty and doesn't fade, so strength is never asked about it.
DrawList::Area DrawList::area(std::span<const ClipArea> clips, int index, const View& view) {
    const SDL_Rect none{0, 0, 0, 0};
    // What slides in from beside the screen is painted there already, or its pictures would come late.
    const int width = int(view.size.x), height = int(view.size.y);
    Area all{{-width, -height, 3 * width, 3 * height}, 0, 0, 0, 0};
    for (; index >= 0; index = clips[index].outer) {
        const Clip& clip = *clips[index].clip;
        const Object& object = clip.object();
        const Rect own = object.rect();
        const Matrix& matrix = object.matrix();
        // Two opposite corners are enough for a clip that isn't turned; the smaller and larger of
        // each pair are taken because a scale can mirror it.
        const Vec2 a = view.toScreen(matrix.point(Vec2{own.x, own.y}).xy());
        const Vec2 b = view.toScreen(matrix.point(Vec2{own.x + own.w, own.y + own.h}).xy());
        const int left = int(std::lround(std::min(a.x, b.x))), right = int(std::lround(std::max(a.x, b.x)));
        const int low = int(std::lround(std::min(a.y, b.y))), high = int(std::lround(std::max(a.y, b.y)));
        // The view counts upwards and the card downwards: in a view 600 high, 100 to 300 becomes
        // an area from 300 with a height of 200.
        const SDL_Rect area{left, int(view.size.y) - high, right - left, high - low};
        if (!SDL_IntersectRect(&all.rect, &area, &all.rect)) return {none, 0, 0, 0, 0};
        if (all.fades()) continue; // the innermost one that fades
        // Pixels for each unit of the clip: 200 pixels for a height of 100 make 2, so a fade of 10
        // units takes 20 pixels. It is measured from the clip's own edges, also where an outer one
        // cuts it.
        const float unit = float(area.h) / std::max(own.h, 1.f);
        all.top = float(area.y);
        all.bottom = float(area.y + area.h);
        all.fadesFromTop = all.top + clip.fadesAbove * unit;
        all.fadesFromBottom = all.bottom - clip.fadesBelow * unit;
    }
    return all;
}

// From 0 at the edge to 1 where fading begins: with a top of 100 and fading from 120, a y of 105
// gives 0.25. At an edge without fading, what lies beyond it divides a negative way by zero, and
// the last line turns that into 0.
float DrawList::Area::strength(float y) const {
    float strength = 1;
    if (y < fadesFromTop) strength = (y - top) / (fadesFromTop - top);
    if (y > fadesFromBottom) strength = std::min(strength, (bottom - y) / (bottom - fadesFromBottom));
    return std::max(strength, 0.f);
}

bool DrawList::Area::operator==(const Area& other) const {
    return SDL_RectEquals(&rect, &other.rect) && top == other.top && fadesFromTop == other.fadesFromTop &&
           fadesFromBottom == other.fadesFromBottom && bottom == other.bottom;
}

// add doesn't ask for a new painting, so a list is filled again after this call.
void DrawList::clear() {
    items_.clear();
    isNew_ = true;
}

void DrawList::update(const View& view, std::span<const ClipArea> clips) {
    // Another view moves every vertex. It is stored before the clips are updated, since their
    // areas are worked out from it.
    if (view != view_) isNew_ = true;
    view_ = view;
    updateClips(clips);
    const bool softOnesWait = !isTurnOfSoftOnes();
    for (size_t i = 0; i < items_.size() && !isNew_; ++i) {
        Item& item = items_[i];
        // Its counters stay as they were, so the change isn't lost but painted at the next turn.
        // One that still lacks a picture doesn't wait.
        if (softOnesWait && item.drawable->isSoft && !item.isIncomplete) continue;
        const bool same = !item.isIncomplete && item.changes == item.drawable->changes() &&
                          item.placeChanges == item.drawable->object().placeChanges();
        // One that moved last time is painted once more though nothing changed, to bring it
        // exactly to its place.
        if ((!same || item.isMoving) && !paintAgain(item, same)) isNew_ = true;
    }
    if (isNew_) paintAll();
    isNew_ = false;
}

void DrawList::updateClips(std::span<const ClipArea> clips) {
    if (clips_.size() != clips.size()) Changes::addAll();
    clips_.resize(clips.size());
    for (size_t i = 0; i < clips.size(); ++i) {
        // An area depends on all clips around it, so when an outer one moves, those inside are
        // found changed as well.
        const Area now = area(clips, int(i), view_);
        if (now != clips_[i]) Changes::addAll();
        clips_[i] = now;
    }
}

void DrawList::paint(Item& item, Brush& brush) {
    const Object& object = item.drawable->object();
    // Noted before painting: if painting itself raises a counter, the next update sees it and
    // paints again.
    item.changes = item.drawable->changes();
    item.placeChanges = object.placeChanges();
    item.first = int(brush.vertices.size());
    item.isMoving = false;
    brush.moveTo(object.matrix(), view_, item.alpha);
    guarded("drawing " + object.name(), [&] {
        const bool isHidden = item.clip >= 0 && isOutsideOfClip(item, brush);
        if (item.alpha > 0 && !isHidden) item.drawable->paint(brush);
    });
    item.isIncomplete = brush.isIncomplete;
    if (item.isIncomplete) Arrivals::miss(object);
    item.count = int(brush.vertices.size()) - item.first;
}

bool DrawList::isOutsideOfClip(const Item& item, const Brush& brush) const {
    const auto bounds = item.drawable->bounds();
    if (!bounds) return false;
    const auto& [x, y, w, h] = *bounds;
    // All four corners, as the object may be turned. The box around them can be too large, which
    // at worst paints something unseen. They are right only once the brush has been moved to the
    // object.
    const Vec2 corners[] = {brush.toPixels({x, y}), brush.toPixels({x + w, y}), brush.toPixels({x, y + h}),
        brush.toPixels({x + w, y + h})};
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
    const auto [top, bottom] = std::ranges::minmax(corners, {}, &Vec2::y);
    const SDL_Rect& clip = clips_[item.clip].rect;
    return right.x <= float(clip.x) || left.x >= float(clip.x + clip.w) || bottom.y <= float(clip.y) ||
           top.y >= float(clip.y + clip.h);
}

// Paints into spare_ and takes over only the quads that differ. After false the item's first and
// count belong to spare_, so paintAll must follow before anything is submitted.
bool DrawList::paintAgain(Item& item, bool stands) {
    // Another depth may mean another place in the order, which only sorting finds.
    if (sorts_ && item.drawable->object().matrix().t.z != item.depth) return false;
    const Item before = item;
    spare_.clear();
    paint(item, spare_);
    if (item.count > before.count || !item.isOneRun || spare_.runs.size() > 1) return false;
    if (item.count > 0 && spare_.runs[0].texture != before.texture) return false;
    item.first = before.first;
    item.count = before.count; // its room stays, without any area
    item.isMoving = !stands;
    // Missing quads are filled up with zeros: an item that had 12 vertices and now has 8 gets a
    // last quad without any extent.
    spare_.vertices.resize(item.count);
    // What sways slowly is drawn anew only when it has come some way; where it stops, it lies exactly.
    const float leastWay = stands ? 0 : 0.25f;
    for (int i = 0; i < item.count; i += 4) {
        const auto now = std::span(spare_.vertices).subspan(i).first<4>();
        const auto shown = std::span(brush_.vertices).subspan(item.first + i).first<4>();
        // Compared with what is shown, not with the last painting, so small steps add up: at 0.1
        // pixels a frame the third one is drawn.
        if (std::ranges::equal(now, shown,
                [=](const SDL_Vertex& a, const SDL_Vertex& b) { return areAlike(a, b, leastWay); }))
            continue;
        // Both places change: the old one has to be cleared and the new one filled. The old one
        // must be noted before the copy, which overwrites it.
        noteChange(item, shown);
        noteChange(item, now);
        std::ranges::copy(now, shown.begin());
    }
    return true;
}

void DrawList::noteChange(const Item& item, std::span<const SDL_Vertex, 4> corners) const {
    SDL_Rect pixels = pixelsOf(corners);
    if (item.clip < 0 || SDL_IntersectRect(&pixels, &clips_[item.clip].rect, &pixels)) Changes::add(pixels);
}

void DrawList::paintAll() {
    Changes::addAll();
    if (sorts_) {
        // Read once, so that the order can't shift while sorting, and kept for paintAgain to
        // compare with. Equal ones stay in the order in which they were added.
        for (Item& item : items_) item.depth = item.drawable->object().matrix().t.z;
        std::ranges::stable_sort(items_, [](const Item& a, const Item& b) {
            const int orderA = a.drawable->order, orderB = b.drawable->order;
            return orderA != orderB ? orderA < orderB : a.depth > b.depth;
        });
    }
    brush_.clear();
    batches_.clear();
    for (Item& item : items_) {
        const size_t firstRun = brush_.runs.size();
        const int room = item.count;
        paint(item, brush_);
        if (item.count == 0) brush_.runs.resize(firstRun); // or the next item would go on with its run
        item.isOneRun = brush_.runs.size() - firstRun <= 1;
        // An item that had 40 vertices and now has 24 keeps 40, so it can grow back without
        // painting everything. This must come before the runs are measured, as the last one ends
        // where the vertices end.
        if (item.isOneRun && item.count > 0 && item.count < room) { // what needed more will need it again
            item.count = room;
            brush_.vertices.resize(size_t(item.first + room));
        }
        const uint32_t arrival = item.drawable->isBackdrop ? 0 : Arrivals::pending(item.drawable->object());
        for (size_t i = firstRun; i < brush_.runs.size(); ++i) {
            const auto [texture, first] = brush_.runs[i];
            const int end =
                i + 1 < brush_.runs.size() ? brush_.runs[i + 1].first : int(brush_.vertices.size());
            item.texture = texture;
            if (end == first) continue;
            // Only the last batch can be continued, or things would change their order: runs with
            // the textures A, A, B, A make three batches. Runs follow each other without gaps, so
            // adding to the count is enough.
            if (batches_.empty() || batches_.back().texture != texture || batches_.back().clip != item.clip ||
                batches_.back().arrival != arrival)
                batches_.push_back({texture, item.clip, arrival, first, 0});
            batches_.back().count += end - first;
        }
    }
}

// For batches with a clip that fades. It takes for granted that corners 0 and 1 lie at one height
// and 2 and 3 at another. The result holds until the next call.
std::span<const SDL_Vertex> DrawList::faded(const Batch& batch) const {
    const Area& area = clips_[batch.clip];
    faded_.clear();
    for (int i = batch.first; i < batch.first + batch.count; i += 4) {
        const SDL_Vertex* corners = &brush_.vertices[i];
        const float low = corners[0].position.y, high = corners[2].position.y;
        // The card changes colours evenly from corner to corner, so it is cut where fading begins and ends.
        float shares[] = {area.bottom, area.fadesFromBottom, area.fadesFromTop, area.top};
        // Shares of the way from the first pair of corners to the second. For a quad from 200 up
        // to 100, with fading from 120 to 100 and none below, they are 0, 0, 0.8 and 1: two parts.
        // What lies beyond the clip's edges gets no part.
        for (float& share : shares)
            share = low == high ? 0 : std::clamp((share - low) / (high - low), 0.f, 1.f);
        std::ranges::sort(shares);
        for (int part = 0; part < 3; ++part) {
            if (shares[part] == shares[part + 1]) continue;
            for (const float share : {shares[part], shares[part + 1]})
                for (const int side : {0, 1}) {
                    SDL_Vertex corner = between(corners[side], corners[side + 2], share);
                    const float strength = area.strength(corner.position.y);
                    // The half rounds to the nearest: 255 at half strength becomes 128.
                    for (Uint8* colour : {&corner.color.r, &corner.color.g, &corner.color.b, &corner.color.a})
                        *colour = Uint8(float(*colour) * strength + 0.5f);
                    faded_.push_back(corner);
                }
        }
    }
    return faded_;
}

void DrawList::submit(const SDL_Rect& part) const {
    for (const Batch& batch : batches_) {
        SDL_Rect area = part;
        if (batch.clip >= 0 && !SDL_IntersectRect(&part, &clips_[batch.clip].rect, &area)) continue;
        // Left out for now but kept in the list, so it can appear later without being painted
        // again.
        if (!batch.texture || Arrivals::isWaiting(batch.arrival)) continue;
        const auto vertices = batch.clip >= 0 && clips_[batch.clip].fades()
                                  ? faded(batch)
                                  : std::span(brush_.vertices).subspan(batch.first, batch.count);
        const auto indices = trianglesIn(area, vertices);
        if (indices.empty()) continue;
        // Triangles that touch the area also reach beyond it, and would otherwise paint over
        // pixels outside the part.
        SDL_RenderSetClipRect(Card::renderer, &area);
        SDL_RenderGeometry(Card::renderer, batch.texture, vertices.data(), int(vertices.size()),
            indices.data(), int(indices.size()));
    }
    // The card keeps the last clip, which would cut whatever is drawn next.
    SDL_RenderSetClipRect(Card::renderer, nullptr);
}

} // namespace engine
