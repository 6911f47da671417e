// A part of a texture, with the measures to draw it by. Sprites are shared and never change; they keep their
// texture alive.
#pragma once

#include "engine/FieldReader.h"

#include <functional>
#include <map>

namespace engine {

class Texture;
using TexturePtr = std::shared_ptr<Texture>;

struct Sprite;
using SpritePtr = std::shared_ptr<const Sprite>;

// How wide the edges are that keep their size when a sprite is stretched, in its pixels.
struct Border {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Border&) const = default;
};

struct Sprite {
    TexturePtr texture; // none: it draws nothing
    Rect rect;          // in the texture, in pixels, from the lower left
    Vec2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
    Border border;
    std::string name;
    TexturePtr with; // another part of the same figure: a former sprite stays until both can be drawn

    // The whole texture, or a part of it.
    static SpritePtr create(TexturePtr texture);
    static SpritePtr create(
        TexturePtr texture, Rect rect, Vec2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100);

    // A picture of resources/images, by its path there without extension. Loaded once and kept. A missing one
    // gives one log line, which names who asked for it, and a sprite that draws nothing.
    static SpritePtr named(std::string_view path, std::string_view asker = "the game");
    // Reads the files of all of them beside the main thread: a screen that opens asks for dozens at once.
    static void readAhead();

    Vec2 pixels() const { return {rect.w, rect.h}; }
    Vec2 units() const { return pixels() * (1 / pixelsPerUnit); }
};

class SpriteAtlas;
using SpriteAtlasPtr = std::shared_ptr<const SpriteAtlas>;

// Sprites that belong together, by name.
class SpriteAtlas {
public:
    // From a JSON text with the picture of each name, which the caller finds. Throws when it is none.
    static SpriteAtlasPtr read(
        std::string_view text, const std::function<TexturePtr(const std::string& picture)>& findTexture);

    void add(SpritePtr sprite) { sprites_[sprite->name] = std::move(sprite); }
    // None when missing.
    SpritePtr find(std::string_view name) const;

private:
    std::map<std::string, SpritePtr, std::less<>> sprites_;
};

// By the path that Sprite::named takes.
void readField(const Json& json, SpritePtr& field, FieldReader& reader);
void readField(const Json& json, TexturePtr& field, FieldReader& reader);

} // namespace engine
