/*
 * Shares out rectangles on large textures. take() tries the pages in order and adds one when none
 * has room; the place it returns carries the page, the position and the age of the screen. need()
 * drops all pages once that age has changed, and has() then turns down the older places.
 */
#include "engine/draw/Atlas.h"

#include "engine/draw/Card.h"

#include <algorithm>
#include <map>
#include <optional>
#include <stdexcept>
#include <utility>

namespace engine {
namespace {

constexpr int side = 2048;

// Places are taken from left to right, in rows of about their height.
struct Row {
    int y, height, end;
};

struct Page {
    SDL_Texture* texture = nullptr;
    std::vector<Row> rows;
    // Only a request of exactly the same size gets such a place again; neighbours are not joined.
    std::map<std::pair<int, int>, std::vector<SDL_Point>> free; // given back, by size
    int taken = 0;

    std::optional<SDL_Point> take(int width, int height) {
        if (auto& left = free[{width, height}]; !left.empty()) {
            const SDL_Point point = left.back();
            left.pop_back();
            return point;
        }
        // A row may be somewhat too high, but not by much, to limit waste: a height of 40 goes
        // into rows from 40 to 54 high, as 40 * 5 / 4 + 4 = 54.
        for (Row& row : rows)
            if (height <= row.height && row.height <= height * 5 / 4 + 4 && row.end + width <= side)
                return SDL_Point{std::exchange(row.end, row.end + width), row.y};
        const int y = rows.empty() ? 0 : rows.back().y + rows.back().height;
        if (y + height > side) return std::nullopt;
        rows.push_back({y, height, width});
        return SDL_Point{0, y};
    }
};

std::vector<Page> pages;
uint32_t agesPages = 0;
Atlas::Place whitePlace;

void addPage() {
    const Card::Work work;
    Page page;
    page.texture =
        SDL_CreateTexture(Card::renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, side, side);
    if (!page.texture) throw std::runtime_error(std::string("no room on the card: ") + SDL_GetError());
    SDL_SetTextureBlendMode(page.texture, Card::blending());
    SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);
    pages.push_back(std::move(page));
}

// The pages of an older screen are gone.
void need() {
    if (agesPages == Card::age) return;
    pages.clear();
    // Has to come before take(), which calls need() again: with the old age that would never end.
    agesPages = Card::age;
    whitePlace = Atlas::take(3, 3);
    Atlas::fill(whitePlace, std::vector<Pixel>(9, {255, 255, 255, 255}));
}

} // namespace

Atlas::Place Atlas::take(int width, int height) {
    need();
    for (int i = 0;; ++i) {
        if (i == int(pages.size())) addPage();
        if (const auto point = pages[i].take(width, height)) {
            ++pages[i].taken;
            return {i, point->x, point->y, width, height, Card::age};
        }
    }
}

void Atlas::giveBack(const Place& place) {
    // After a new screen the same page number means another page, so an old place must not be
    // counted there.
    if (!has(place)) return;
    Page& page = pages[place.page];
    // With its last place gone, a page starts afresh with its texture but without rows, so its
    // room can be cut into other sizes.
    if (--page.taken == 0)
        page = {page.texture};
    else
        page.free[{place.width, place.height}].push_back({place.x, place.y});
}

bool Atlas::has(const Place& place) {
    return place.age != 0 && place.age == agesPages && Card::age == agesPages;
}

void Atlas::fill(const Place& place, std::span<const Pixel> pixels) {
    const SDL_Rect area{place.x, place.y, place.width, place.height};
    const Card::Work work;
    SDL_UpdateTexture(pages[place.page].texture, &area, pixels.data(), place.width * 4);
}

// A place 34 wide with a rim of 1 shows the 32 pixels in its middle.
Texture::OnCard Atlas::onCard(const Place& place, int rim) {
    constexpr float share = 1.f / side;
    return {pages[place.page].texture, Vec2{float(place.x + rim), float(place.y + rim)} * share,
        Vec2{float(place.width - 2 * rim), float(place.height - 2 * rim)} * share};
}

Texture::OnCard Atlas::white() {
    if (!Card::renderer) return {};
    need();
    // The white place is the first one taken on a new page, so it lies at 0, 0 and 1.5 is its
    // middle. White pixels all round keep linear filtering from mixing in neighbours, and the size
    // of zero leads every uv to this point.
    return {pages[whitePlace.page].texture, Vec2{1.5f, 1.5f} * (1.f / side), {}};
}

} // namespace engine
