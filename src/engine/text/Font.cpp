/*
 * Finds installed typefaces through fontconfig, opens them with FreeType and answers how wide
 * characters are and which typeface can draw them. The first request for a named font opens the
 * whole table; after that fonts are shared and looked up by path. Each font holds a normal and a
 * bold face, and one further face, common to all, supplies characters that they lack.
 */
#include "engine/text/Font.h"

#include "engine/Log.h"
#include "engine/text/Face.h"

#include <fontconfig/fontconfig.h>
#include FT_ADVANCES_H

#include <map>

namespace engine {
namespace {

struct Entry {
    std::string_view path;
    const char* normal;
    const char* bold;
};
constexpr Entry fonts[] = {
    {"font/japanese", "M PLUS 1:bold", "M PLUS 1:black"},
    {"font/number", "M PLUS 1:extrabold", "M PLUS 1:black"},
    {"font/scenario", "M PLUS 1:medium", "M PLUS 1:extrabold"},
};

// Fontconfig gives the nearest match, so another typeface may come back when the wanted one is not
// installed; an empty result means that none was found. The path belongs to the pattern and is
// copied before that is destroyed.
std::string installedFile(const char* description) {
    std::string file;
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(description));
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    if (FcPattern* found = FcFontMatch(nullptr, wanted, &result)) {
        FcChar8* path = nullptr;
        if (FcPatternGetString(found, FC_FILE, 0, &path) == FcResultMatch)
            file = reinterpret_cast<char*>(path);
        FcPatternDestroy(found);
    }
    FcPatternDestroy(wanted);
    return file;
}

FT_Library library() {
    static const FT_Library opened = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return opened;
}

} // namespace

Font::Face::Face(const char* description) {
    static uint32_t last = 0;
    id = ++last;
    const std::string file = installedFile(description);
    if (file.empty() || FT_New_Face(library(), file.c_str(), 0, &face) != 0) {
        face = nullptr;
        logError(std::string("no typeface for ") + description);
    }
}

static const Font::Face& standIn() {
    static const Font::Face face("VL PGothic");
    return face;
}

FT_Face Font::Face::with(char32_t character) const {
    const FT_Face other = standIn().face;
    const bool isLacking = face && other && FT_Get_Char_Index(face, character) == 0;
    return isLacking && FT_Get_Char_Index(other, character) != 0 ? other : face;
}

// All at once, before the first frame: to open one takes longer than a frame should.
std::map<std::string_view, FontPtr> Font::openAll() {
    standIn();
    std::map<std::string_view, FontPtr> all;
    for (const Entry& entry : fonts) {
        FontPtr& font = all[entry.path] = std::make_shared<Font>();
        font->normal_ = std::make_shared<Face>(entry.normal);
        font->bold_ = std::make_shared<Face>(entry.bold);
    }
    return all;
}

FontPtr Font::named(std::string_view path) {
    static const std::map<std::string_view, FontPtr> opened = openAll();
    if (const auto font = opened.find(path); font != opened.end()) return font->second;
    logError("no font \"" + std::string(path) + "\"");
    // openAll() enters every path of the table, so this second call finds its font and ends.
    return named(fonts[0].path);
}

// Each character is measured once for each face. Its entry starts at 1, a full square, and keeps
// that when nothing can be measured; otherwise 500 units of an em of 1000 make 0.5.
float Font::advance(char32_t character, bool bold) {
    Face& from = face(bold);
    const auto [known, isNew] = from.advances.try_emplace(character, 1.f);
    const FT_Face face = isNew ? from.with(character) : nullptr;
    FT_Fixed units = 0; // the outline is not needed for it, and takes long to load
    if (face && FT_Get_Advance(face, FT_Get_Char_Index(face, character), FT_LOAD_NO_SCALE, &units) == 0)
        known->second = float(units) / face->units_per_EM;
    return known->second;
}

bool Font::has(char32_t character) const {
    const FT_Face face = normal_->with(character);
    return face && FT_Get_Char_Index(face, character) != 0;
}

void readField(const Json& json, FontPtr& field, FieldReader&) {
    expect(json.isText(), "the path of a font");
    field = Font::named(json.asText());
}

} // namespace engine
