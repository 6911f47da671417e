// A typeface by its resource path: "font/japanese", "font/number" or "font/scenario".
#pragma once

#include "engine/FieldReader.h"

#include <map>
#include <memory>

namespace engine {

class Font;
using FontPtr = std::shared_ptr<Font>;

class Font {
public:
    // An unknown path gives one log line and the font for Japanese.
    static FontPtr named(std::string_view path);

    // How far a character takes the pen, in shares of the font size.
    float advance(char32_t character, bool bold);

    // Whether it or its stand-in has a picture of the character.
    bool has(char32_t character) const;

    // The typeface file behind it, for the glyph atlas.
    struct Face;
    Face& face(bool bold) { return bold ? *bold_ : *normal_; }

private:
    static std::map<std::string_view, FontPtr> openAll();

    std::shared_ptr<Face> normal_, bold_;
};

void readField(const Json& json, FontPtr& field, FieldReader& reader);

} // namespace engine
