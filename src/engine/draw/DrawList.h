// What one canvas or camera shows, kept from frame to frame: an object that stands still costs next to
// nothing.
#pragma once

#include "engine/draw/Brush.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Drawable.h"

namespace engine {

// A Clip that is at work, and the one around it; none: -1.
struct ClipArea {
    Clip* clip;
    int outer;
};

class DrawList {
public:
    // Room for most screens: to move to larger memory again and again would hold the first frame up.
    DrawList() { brush_.vertices.reserve(12'000); }

    struct Item {
        Drawable* drawable;
        float alpha;
        int clip;
        float depth = 0;
        // As they were painted last.
        uint32_t changes = 0, placeChanges = 0;
        SDL_Texture* texture = nullptr;
        int first = 0, count = 0;
        bool isOneRun = true;
        bool isIncomplete = false;
        bool isMoving = false; // it may lie a little behind, too little to be seen
    };

    // Far ones first; for lists of the world.
    void sortByDepth(bool sorts) { sorts_ = sorts; }
    void clear();
    void add(Drawable& drawable, float alpha, int clip) { items_.push_back({&drawable, alpha, clip}); }
    const std::vector<Item>& items() const { return items_; }

    // Paints what has changed since the last time. What lies outside of its clip is left out.
    void update(const View& view, std::span<const ClipArea> clips);

    // Hands to the card what lies in this part of the picture.
    void submit(const SDL_Rect& part) const;

private:
    struct Batch {
        SDL_Texture* texture;
        int clip;
        uint32_t arrival; // that may have to wait; else 0
        int first, count;
    };
    // A clip on the screen. Between an edge and the line where fading begins, things are the fainter the
    // nearer they are to the edge; without fading both are the same.
    struct Area {
        SDL_Rect rect;
        float top, fadesFromTop, fadesFromBottom, bottom;
        bool operator==(const Area& other) const;
        bool fades() const { return fadesFromTop > top || fadesFromBottom < bottom; }
        float strength(float y) const;
    };
    static Area area(std::span<const ClipArea> clips, int index, const View& view);
    // The batch as its clip's fading edges leave it.
    std::span<const SDL_Vertex> faded(const Batch& batch) const;
    void paintAll();
    void updateClips(std::span<const ClipArea> clips);
    // False when it needs another place in the list, or more room.
    bool paintAgain(Item& item, bool stands);
    void noteChange(const Item& item, std::span<const SDL_Vertex, 4> corners) const;
    void paint(Item& item, Brush& brush);
    bool isOutsideOfClip(const Item& item, const Brush& brush) const;

    std::vector<Item> items_;
    std::vector<Batch> batches_;
    std::vector<Area> clips_;
    mutable std::vector<SDL_Vertex> faded_;
    Brush brush_, spare_;
    View view_;
    bool isNew_ = true, sorts_ = false;
};

} // namespace engine
