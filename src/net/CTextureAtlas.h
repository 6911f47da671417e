// Packs pictures into one texture while the game runs, and returns them by name.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

#include <map>
#include <span>

class CTextureAtlas {
public:
    // Made at its first use.
    static CTextureAtlas& I();

    enum class Type { TEST, NUM };
    static constexpr int TEXTURE_SIZE_LOW = 512, TEXTURE_SIZE_MID = 1024, TEXTURE_SIZE_HIGH = 2048;

    struct CAtlas {
        int size; // the most pixels along a side
        Type name;
        std::map<std::string, engine::Rect, std::less<>> rects = {}; // in shares of the texture
        engine::TexturePtr texture = engine::Texture::create(size, size);

        engine::SpritePtr getSprite(std::string_view name) const;
    };
    // None for what is no atlas.
    CAtlas* getAtlas(Type type);

    // One name for each texture. What was packed before has to be cleared first. Pictures that are too much
    // for the atlas are made smaller.
    void makeTextures(
        Type type, std::span<const engine::TexturePtr> textures, std::span<const std::string> names);
    void clearTexture(Type type);
    engine::SpritePtr getSprite(Type type, std::string_view name);

private:
    CTextureAtlas();
    std::map<Type, CAtlas> m_atlass;
};
