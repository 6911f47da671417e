/*
 * Looks up assets in bundles that are installed under the digest of their name, and keeps the
 * opened ones in one map, which the direct and the background lookups share. Direct lookups take a
 * plain bundle name and make the digest themselves; the asynchronous ones and UnloadAssetBundle
 * expect it ready made. Closing a bundle takes it out of that map, so that the next lookup opens
 * it anew. The cache of composed textures is separate, and closing bundles leaves its entries
 * alone.
 */
#include "net/CResource.h"

#include "engine/OnlyOne.h"
#include "engine/draw/Texture.h"
#include "engine/thread/Background.h"
#include "net/ZipManager.h"
#include "state/AssetFolder.h"

using engine::SpritePtr;

namespace {

// None when it is not installed.
std::optional<engine::Files::Path> installed(const std::string& fileName) {
    const auto file = AssetFolder::path() / fileName;
    std::error_code unreadable;
    // With the error code nothing is thrown: a path that cannot be examined counts as not
    // installed.
    return is_regular_file(file, unreadable) ? std::optional(file) : std::nullopt;
}

// Lookups return a reference, so the answer for a missing file has to outlive the call.
const Asset none;

// One a frame: to give back the memory of all would hold one up.
engine::Routine forget(std::vector<OpenBundle> closed) {
    for (; !closed.empty(); closed.pop_back()) co_await engine::nextFrame();
}

} // namespace

CResource* CResource::I() {
    return engine::OnlyOne<CResource>::get();
}

void CResource::created() {
    engine::OnlyOne<CResource>::claim(*this);
    installedName(""); // the first digest of all takes longer than a frame
    m_charaIconTexture = engine::Texture::createTarget(CHARA_ICON_TEXTURE_SIZE, CHARA_ICON_TEXTURE_SIZE);
}

// Only ASCII letters are lowered, so "Images/BG" and "images/bg" lead to the same file.
std::string CResource::installedName(std::string_view bundleName) {
    std::string lower(bundleName);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    return ZipManager::GetSHA256(lower);
}

const Asset& CResource::getAssetBundle(
    std::string_view bundleName, std::string_view assetPath, bool loadAll) {
    const std::string fileName = installedName(bundleName);
    auto open = m_LoadedAssetBundle.find(fileName);
    if (open == m_LoadedAssetBundle.end()) {
        const auto file = installed(fileName);
        if (!file) return none;
        open = m_LoadedAssetBundle.emplace(fileName, engine::Bundle::open(*file)).first;
        // Noted only when this call has opened it: a bundle that was open before the reserve began
        // survives ClearAssetBundle.
        if (m_bOnReserveUnloadAsset) m_listReserveUnloadAsset.push_back(fileName);
    }
    if (loadAll) open->second.loadAll();
    return open->second.asset(assetPath);
}

SpritePtr CResource::getSpriteByAsset(std::string_view bundleName, std::string_view assetPath) {
    return TextureToSprite(getAssetBundle<engine::TexturePtr>(bundleName, assetPath));
}

engine::Template CResource::getTemplateByAsset(std::string_view bundleName, std::string_view assetPath) {
    return getAssetBundle<engine::Template>(bundleName, assetPath);
}

SpritePtr CResource::TextureToSprite(engine::TexturePtr texture) {
    return texture ? engine::Sprite::create(std::move(texture)) : nullptr;
}

engine::Routine CResource::getAssetBundleAsync(engine::Callback<void(const Asset&)> callback,
    std::string fileName, std::string assetPath, bool loadAll) {
    if (!m_LoadedAssetBundle.contains(fileName)) {
        const auto file = installed(fileName);
        if (!file) {
            co_await engine::nextFrame();
            callback(none);
            co_return;
        }
        // Both are shared with the background job, which may still write to them after this
        // routine is gone.
        const auto bundle = std::make_shared<std::shared_ptr<const engine::Bundle>>();
        const auto done = std::make_shared<bool>(false);
        engine::Background::run(
            [=] { *bundle = engine::Bundle::open(*file); }, {engine::nobody, [done] { *done = true; }});
        while (!*done) co_await engine::nextFrame();
        // Someone else may have opened the same bundle during the wait. Then emplace keeps theirs,
        // and the lookup below finds that one.
        m_LoadedAssetBundle.emplace(fileName, *bundle);
    }
    OpenBundle& open = m_LoadedAssetBundle.at(fileName);
    if (loadAll) open.loadAll();
    callback(open.asset(assetPath));
}

engine::Routine CResource::getSpriteByAssetAsync(
    engine::Callback<void(SpritePtr)> callback, std::string fileName, std::string assetPath) {
    const auto found = [callback](const Asset& asset) {
        if (const auto* texture = std::get_if<engine::TexturePtr>(&asset))
            callback(TextureToSprite(*texture));
    };
    return getAssetBundleAsync(then(found), std::move(fileName), std::move(assetPath));
}

void CResource::UnloadAssetBundle(const std::string& fileName) {
    m_LoadedAssetBundle.erase(fileName);
}

void CResource::ClearAssetBundle() {
    std::vector<OpenBundle> closed;
    // The list is emptied for the next reserve. A name noted twice, or unloaded since, yields an
    // empty node and is skipped.
    for (const std::string& fileName : std::exchange(m_listReserveUnloadAsset, {}))
        if (auto bundle = m_LoadedAssetBundle.extract(fileName)) closed.push_back(std::move(bundle.mapped()));
    run(forget(std::move(closed)));
}

void CResource::addTextureCache(const std::string& cacheId, engine::TexturePtr texture) {
    m_TextureCache[cacheId] = std::move(texture);
}

engine::TexturePtr CResource::getCacheTexture(std::string_view cacheId) const {
    const auto cached = m_TextureCache.find(cacheId);
    return cached == m_TextureCache.end() ? nullptr : cached->second;
}
