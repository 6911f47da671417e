// The locator's icons of units, for screens that show many of them.
#include "data/CData.h"
#include "data/Unit.h"
#include "engine/draw/Texture.h"
#include "net/CResource.h"
#include "toolkit/Log.h"

#include <algorithm>

using engine::SpritePtr;

// --- in the background ---

SpritePtr CResource::getCharaIconSpriteAsync(Id characterId, engine::Image* image, onSprite callback) {
    if (const CTCharacter* unit = CData::I()->getCharacterData(characterId))
        return getCharaIconSpriteAsync(
            unit->resourceId, int(unit->rarity), int(unit->max_rarity), image, std::move(callback));
    // An image that now shows something else must not be overwritten when its earlier request is
    // served.
    forgetIconRequest(image);
    const bool isSign = characterId == "remove" || characterId == "select";
    return isSign ? getCharaIconSprite(characterId) : getCharaIconDammySprite();
}

SpritePtr CResource::getCharaIconSpriteAsync(
    Id resourceId, int star, int, engine::Image* image, onSprite callback) {
    // The latest request for an image wins: whatever it waited for before may not reach it any
    // more.
    forgetIconRequest(image);
    // Id 13000010 with star 3 gives the key 13000010_3, so each star count has an entry of its
    // own.
    const std::string key = std::string(resourceId) + "_" + std::to_string(star);
    if (const auto known = m_CharaIconCache.find(key); known != m_CharaIconCache.end()) {
        // A copy, because the callback may change the cache and so invalidate the iterator.
        const SpritePtr icon = known->second;
        callback(icon);
        if (image) image->sprite = icon;
        return icon;
    }
    // Looked up before the new request joins the list, or that request would count itself and no
    // load would start. Later requests for the same key wait for the routine that is already
    // running.
    const bool isUnderWay = std::ranges::count(m_iconRequests, key, &IconRequest::key) > 0;
    m_iconRequests.push_back({key, image, std::move(callback)});
    if (!isUnderWay) run(loadCharaIcon(std::string(resourceId), key));
    return getCharaIconDammySprite();
}

void CResource::forgetIconRequest(const engine::Image* image) {
    if (!image) return;
    // Only the image is taken out. The request stays listed, so its callback still runs and its
    // key still counts as under way.
    for (IconRequest& request : m_iconRequests)
        if (request.image == image) request.image = nullptr;
}

// The strings come by value: the routine lives on over several frames, when the caller's own may
// be gone.
engine::Routine CResource::loadCharaIcon(std::string resourceId, std::string key) {
    const SpritePtr icon = getCharaIconSprite(resourceId);
    if (icon) {
        // At least one frame passes even if the texture is ready. The icon enters the cache after
        // decoding, so a later hit can be shown at once.
        do co_await engine::nextFrame();
        while (icon->texture->isDecoding());
        m_CharaIconCache.emplace(key, icon);
    }
    // The requests leave the list before any callback runs, since a callback may ask for another
    // icon and so change the list.
    std::vector<IconRequest> served;
    std::erase_if(m_iconRequests, [&](IconRequest& request) {
        if (request.key != key) return false;
        served.push_back(std::move(request));
        return true;
    });
    // After a failed load the requests are gone and their callbacks stay silent. The next request
    // for the key loads again.
    if (!icon) co_return;
    for (const IconRequest& request : served) {
        if (request.image) request.image->sprite = icon;
        request.callback(icon);
    }
}

// --- in cells of one texture ---

namespace {

std::string cellKey(int type, std::string_view resourceId) {
    return std::to_string(type) + "_" + std::string(resourceId);
}

} // namespace

// The front cells are for protected icons, the rest for floating ones. With a grid 8 wide and a
// division of 2, cells 0 to 15 would be protected. The index counts from the start of the whole
// array in both cases; -1 means that this part is full.
int CResource::findCharaIconIndex(T type) const {
    const auto cells = m_CharaIconIndex.begin(), floating = cells + CHARA_ICON_GRID * CHARA_ICON_GRID_DIV;
    const auto first = type == ICON_TYPE_PROTECT ? cells : floating;
    const auto last = type == ICON_TYPE_PROTECT ? floating : m_CharaIconIndex.end();
    const auto free = std::find(first, last, "");
    return free == last ? -1 : int(free - cells);
}

SpritePtr CResource::get_chara_icon(T type, int index, Id resourceId) {
    if (index < 0) return nullptr;
    const std::string key = cellKey(type, resourceId);
    // An icon that has its cell already keeps it, and the offered index stays free.
    if (const auto known = m_CharaIconCache.find(key); known != m_CharaIconCache.end()) return known->second;
    constexpr int side = CHARA_ICON_SIZE;
    const SpritePtr icon = getCharaIconSprite(resourceId);
    // Any other size would leave part of the cell stale or spill into its neighbours.
    if (!icon || icon->pixels() != engine::Vec2{side, side}) return nullptr;

    // Cells run from left to right, then down. With a grid 8 wide and a side of 100, index 10
    // would lie at x 200, y 100.
    const int x = index % CHARA_ICON_GRID * side, y = index / CHARA_ICON_GRID * side;
    m_CharaIconIndex[size_t(index)] = key;
    m_charaIconTexture->write(x, y, *icon->texture);
    return m_CharaIconCache[key] =
               engine::Sprite::create(m_charaIconTexture, {float(x), float(y), side, side});
}

// Frees the cell and forgets the sprite together, as both go by the same key. The pixels stay
// until another icon is written there.
void CResource::deleteCharaIconCache(T type, Id resourceId) {
    const std::string key = cellKey(type, resourceId);
    std::ranges::replace(m_CharaIconIndex, key, "");
    m_CharaIconCache.erase(key);
}

SpritePtr CResource::getProtectCharaIcon(Id resourceId) {
    const int index = findCharaIconIndex(ICON_TYPE_PROTECT);
    Vel::C::LOG("icon:" + std::string(resourceId) + "/" + std::to_string(index));
    return get_chara_icon(ICON_TYPE_PROTECT, index, resourceId);
}

void CResource::deleteProtectCharaIcon(Id resourceId) {
    if (!resourceId.empty()) return deleteCharaIconCache(ICON_TYPE_PROTECT, resourceId);
    // An empty id clears the whole protected part; the floating cells behind it are left alone.
    for (int i = 0; i < CHARA_ICON_GRID * CHARA_ICON_GRID_DIV; ++i)
        m_CharaIconCache.erase(std::exchange(m_CharaIconIndex[size_t(i)], ""));
}

void CResource::loadFloatCharaIcon(const std::vector<std::string>& resourceIds) {
    const std::string ours = cellKey(ICON_TYPE_FLOAT, "");
    // Goes over a copy, because each deletion changes the array. Dropping the unwanted icons first
    // makes room for the new ones below.
    for (const std::string& key : std::array(m_CharaIconIndex))
        if (key.starts_with(ours) && std::ranges::count(resourceIds, key.substr(ours.size())) == 0)
            deleteCharaIconCache(ICON_TYPE_FLOAT, key.substr(ours.size()));
    for (const std::string& id : resourceIds)
        get_chara_icon(ICON_TYPE_FLOAT, findCharaIconIndex(ICON_TYPE_FLOAT), id);
}

// Loads nothing: an icon that loadFloatCharaIcon has not placed gives null.
SpritePtr CResource::getFloatCharaIcon(Id resourceId) const {
    const auto known = m_CharaIconCache.find(cellKey(ICON_TYPE_FLOAT, resourceId));
    return known == m_CharaIconCache.end() ? nullptr : known->second;
}
