#include "net/OpenBundle.h"

#include "engine/draw/Texture.h"

using engine::Bundle;

namespace {

const std::string root = "assets/editor/resources/asset/";

// An animation goes by its path in the bundle, without the extension: so its template names it.
std::string animationName(std::string_view path) {
    path.remove_prefix(std::min(path.size(), root.size()));
    return std::string(path.substr(0, path.rfind('.')));
}

} // namespace

const Asset& OpenBundle::asset(std::string_view path) {
    static const Asset none;
    if (!bundle_) return none;
    const Bundle::Asset* found = path.empty() ? bundle_->main() : bundle_->find(root + std::string(path));
    return found ? load(*found) : none;
}

void OpenBundle::loadAll() {
    if (!bundle_) return;
    for (const Bundle::Asset& each : bundle_->assets()) load(each);
}

const Asset& OpenBundle::load(const Bundle::Asset& asset) {
    // It is there, still empty, while it is made: a damaged one may name itself as its picture.
    const auto [made, isNew] = made_.try_emplace(asset.path);
    if (isNew) engine::guarded(asset.path, [&, at = made] { at->second = make(asset); });
    return made->second;
}

Asset OpenBundle::make(const Bundle::Asset& asset) {
    const auto kept = [](auto pointer) { return pointer ? Asset(std::move(pointer)) : Asset(); };
    const engine::Bytes bytes(bundle_, asset.bytes);
    switch (asset.kind) {
    case Bundle::Kind::Texture: return kept(engine::Texture::fromMemory(bytes, asset.path));
    case Bundle::Kind::Sound: return kept(engine::SoundClip::fromMemory(bytes, asset.path));
    case Bundle::Kind::Animation:
        return kept(engine::Animation::read(asset.bytes, animationName(asset.path),
            [this](const std::string& image) { return texture(image); }));
    case Bundle::Kind::Atlas:
        return engine::SpriteAtlas::read(
            asset.bytes, [this](const std::string& picture) { return texture(picture); });
    case Bundle::Kind::Template: return makeTemplate(asset);
    case Bundle::Kind::Data: break;
    }
    return std::string(asset.bytes);
}

engine::TexturePtr OpenBundle::texture(const std::string& path) {
    const auto* found = std::get_if<engine::TexturePtr>(&asset(path));
    return found ? *found : nullptr;
}

// Its objects find the bundle's animations by name, so these have to be there first.
Asset OpenBundle::makeTemplate(const Bundle::Asset& asset) {
    for (const Bundle::Asset& each : bundle_->assets())
        if (each.kind == Bundle::Kind::Animation) load(each);
    return engine::Template::fromJson(engine::Json::parse(asset.bytes), asset.path);
}
