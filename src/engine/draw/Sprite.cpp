/*
 * Makes sprites from textures, from the shipped images and from the text of an atlas. A shipped
 * image is loaded at the first request for its name: its file becomes a texture, from bytes read
 * ahead if they are there by then, and the sprite gets its borders and pivot. Later requests, also
 * those of fields read from JSON, share that sprite.
 */
#include "engine/draw/Sprite.h"

#include "engine/Log.h"
#include "engine/draw/Texture.h"
#include "engine/file/Resources.h"
#include "engine/thread/Background.h"

namespace engine {

SpritePtr Sprite::create(TexturePtr texture) {
    const Vec2 size = texture ? texture->size() : Vec2{};
    return create(std::move(texture), {0, 0, size.x, size.y});
}

SpritePtr Sprite::create(TexturePtr texture, Rect rect, Vec2 pivot, float pixelsPerUnit) {
    return std::make_shared<Sprite>(Sprite{std::move(texture), rect, pivot, pixelsPerUnit, {}, {}});
}

namespace {

// How the shipped pictures are cut: resources/images/slices.json, [left, top, right, bottom] by name. Behind
// them may stand the pivot, when it is not the middle.
void cut(Sprite& sprite) {
    // Parsed once, when the first sprite is cut, and kept while the program runs.
    static const Json slices = [] {
        Json read;
        guarded("images/slices.json",
            [&] { read = Json::parse(Resources::text("images/slices.json").value_or("{}")); });
        return read;
    }();
    const auto& numbers = slices[sprite.name].items();
    const auto number = [&](size_t i, float otherwise) {
        return i < numbers.size() ? float(numbers[i].asNumber()) : otherwise;
    };
    sprite.border = {number(0, 0), number(1, 0), number(2, 0), number(3, 0)};
    // An entry of four numbers has nothing at places 4 and 5, so the pivot becomes 0.5, 0.5.
    sprite.pivot = {number(4, 0.5f), number(5, 0.5f)};
}

using PictureFiles = std::map<std::string, Bytes>;
// The keys are whole paths as text; textureIn() must ask with the same spelling to find the bytes.
PictureFiles filesReadAhead;

TexturePtr textureIn(const std::string& file) {
    const auto read = filesReadAhead.find(file);
    return read != filesReadAhead.end() ? Texture::fromFile(file, read->second) : Texture::fromFile(file);
}

// Without a file the sprite still comes back, with its name but no texture, so the result is never
// null.
SpritePtr load(std::string_view path, std::string_view asker) {
    Sprite sprite;
    sprite.name = path;
    const auto file = Resources::find("images/" + std::string(path));
    if (!file)
        logError(std::string(asker) + ": no picture \"" + sprite.name + "\"");
    else if ((sprite.texture = textureIn(file->string()))) {
        sprite.rect = {0, 0, sprite.texture->size().x, sprite.texture->size().y};
        cut(sprite);
    }
    return std::make_shared<Sprite>(std::move(sprite));
}

} // namespace

SpritePtr Sprite::named(std::string_view path, std::string_view asker) {
    static std::map<std::string, SpritePtr, std::less<>> loaded;
    const auto known = loaded.find(path);
    // Failures are kept too: a missing picture is logged once, for its first asker.
    return known != loaded.end() ? known->second : loaded.emplace(path, load(path, asker)).first->second;
}

void Sprite::readAhead() {
    const auto files = std::make_shared<PictureFiles>();
    const auto read = [files] {
        for (const Files::Path& file : Files::list(Resources::folder() / "images"))
            if (auto bytes = Files::read(file)) files->emplace(file.string(), std::move(*bytes));
    };
    // The map is filled apart and moved over whole; until then textureIn() goes by the file's name
    // alone.
    Background::run(read, {nobody, [files] { filesReadAhead = std::move(*files); }});
}

SpriteAtlasPtr SpriteAtlas::read(
    std::string_view text, const std::function<TexturePtr(const std::string&)>& findTexture) {
    const auto atlas = std::make_shared<SpriteAtlas>();
    const Json pictures = Json::parse(text);
    for (const auto& [name, picture] : pictures.members()) {
        // A copy, so that the name can be set before it is added.
        auto sprite = std::make_shared<Sprite>(*Sprite::create(findTexture(picture.asText())));
        sprite->name = name;
        atlas->add(std::move(sprite));
    }
    return atlas;
}

SpritePtr SpriteAtlas::find(std::string_view name) const {
    const auto found = sprites_.find(name);
    return found == sprites_.end() ? nullptr : found->second;
}

void readField(const Json& json, SpritePtr& field, FieldReader& reader) {
    expect(json.isText(), "the name of a picture");
    field = json.asText().empty() ? nullptr : Sprite::named(json.asText(), reader.here());
}

void readField(const Json& json, TexturePtr& field, FieldReader& reader) {
    expect(json.isText(), "the name of a picture");
    // Reading the texture straight from the result relies on named() never giving null.
    field = json.asText().empty() ? nullptr : Sprite::named(json.asText(), reader.here())->texture;
}

} // namespace engine
