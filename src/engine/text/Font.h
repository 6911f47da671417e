// A typeface by its resource path: "font/japanese", "font/number" or "font/scenario".
#pragma once

#include "engine/FieldReader.h"

#include <memory>

namespace engine {

class Font;
using FontPtr = std::shared_ptr<Font>;

class Font {
public:
    // An unknown path gives one log line and the font for Japanese.
    static FontPtr named(std::string_view path);

    const std::string& path() const { return path_; }

private:
    friend class Typesetter;
    std::string path_;
};

void readField(const Json& json, FontPtr& field, FieldReader& reader);

} // namespace engine
