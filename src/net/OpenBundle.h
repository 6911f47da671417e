// An installed bundle that was opened, and the assets made from it. Each is made once and kept with the
// bundle.
#pragma once

#include "engine/Bundle.h"
#include "engine/animation/Animation.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/sound/SoundClip.h"

#include <map>
#include <variant>

// None of them when it is missing or broken. Data is a text.
using Asset = std::variant<std::monostate, engine::TexturePtr, engine::SpriteAtlasPtr, engine::Template,
    engine::AnimationPtr, engine::SoundClipPtr, std::string>;

class OpenBundle {
public:
    // A bundle that could not be read holds nothing.
    explicit OpenBundle(std::shared_ptr<const engine::Bundle> bundle) : bundle_(std::move(bundle)) {}

    // The empty path stands for the main asset.
    const Asset& asset(std::string_view path);
    void loadAll();

private:
    const Asset& load(const engine::Bundle::Asset& asset);
    Asset make(const engine::Bundle::Asset& asset);
    engine::TexturePtr texture(const std::string& path);
    Asset makeTemplate(const engine::Bundle::Asset& asset);

    std::shared_ptr<const engine::Bundle> bundle_;
    std::map<std::string, Asset> made_;
};
