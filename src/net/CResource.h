// The one locator of pictures, sounds and templates: screens ask for them by id, and it finds them in the
// installed bundles. A bundle is opened at its first use and stays open.
//
// What is missing answers none, without a word in the log: the screen decides what to show. While the server
// is left out, most pictures come from those that ship with the client.
#pragma once

#include "net/OpenBundle.h"

#include "engine/Component.h"

#include <optional>

class CResource : public engine::Component {
public:
    // The one locator, which outlives every scene; none before it woke.
    static CResource* I();

    // --- any asset of any bundle ---

    // The asset at a path in a bundle, or the bundle's main asset for the empty path. One of another kind
    // counts as missing.
    //
    //     auto sound = getAssetBundle<engine::SoundClipPtr>("sound/se/" + name, "sound/se/" + name + ".wav");
    template <class T>
    T getAssetBundle(std::string_view bundleName, std::string_view assetPath, bool loadAll = false) {
        const T* asset = std::get_if<T>(&getAssetBundle(bundleName, assetPath, loadAll));
        return asset ? *asset : T();
    }
    const Asset& getAssetBundle(std::string_view bundleName, std::string_view assetPath,
                                bool loadAll = false);
    engine::SpritePtr getSpriteByAsset(std::string_view bundleName, std::string_view assetPath);
    engine::Template getTemplateByAsset(std::string_view bundleName, std::string_view assetPath);

    // None for no texture.
    static engine::SpritePtr TextureToSprite(engine::TexturePtr texture);

    // These read the bundle in the background. They take the name of the installed file itself.
    engine::Routine getAssetBundleAsync(engine::Callback<void(const Asset&)> callback, std::string fileName,
                                        std::string assetPath, bool loadAll = false);
    // Does not call back when there is no such picture.
    engine::Routine getSpriteByAssetAsync(engine::Callback<void(engine::SpritePtr)> callback,
                                          std::string fileName, std::string assetPath);

    // --- closing bundles ---

    void UnloadAssetBundle(const std::string& fileName);
    void UnloadAllAssetBundle() { m_LoadedAssetBundle.clear(); }

    // Between start and end, the bundles that are opened are noted; ClearAssetBundle closes all of them.
    void startReserveUnloadAsset() { m_bOnReserveUnloadAsset = true; }
    void endReserveUnloadAsset() { m_bOnReserveUnloadAsset = false; }
    void ClearAssetBundle();

    // --- composed textures ---

    void addTextureCache(const std::string& cacheId, engine::TexturePtr texture);
    engine::TexturePtr getCacheTexture(std::string_view cacheId) const;
    void DeleteTextureCache(const std::string& cacheId) { m_TextureCache.erase(cacheId); }
    void ResetTextureCache() { m_TextureCache.clear(); }

    void created() override;

    REFLECT(CResource)

private:
    std::map<std::string, OpenBundle> m_LoadedAssetBundle; // by installed file
    std::map<std::string, engine::TexturePtr, std::less<>> m_TextureCache;
    std::vector<std::string> m_listReserveUnloadAsset;
    bool m_bOnReserveUnloadAsset = false;
};
