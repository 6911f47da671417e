/*
 * Turns JSON text into a tree of Json values with simdjson's on-demand parser, and finds or
 * replaces members in such a tree. The parser checks most of the text only as it is walked, so
 * convert() visits each value once, in order, and reports trouble by exceptions. parse() turns a
 * failure at the start, during the walk or after it into one exception that names a line.
 */
#include "engine/Json.h"

#include <simdjson.h>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

using namespace simdjson;

// Keeps the recursion of convert() from exhausting the stack. The outermost value has depth 0, so
// one at depth 512 still passes and one at 513 throws.
constexpr int deepest = 512; // brackets in brackets

Json convert(ondemand::value value, int depth = 0) {
    if (depth > deepest) throw simdjson_error(DEPTH_ERROR);
    switch (value.type()) {
    case ondemand::json_type::array: {
        std::vector<Json> items;
        for (auto item : value.get_array()) items.push_back(convert(item.value(), depth + 1));
        return Json(std::move(items));
    }
    case ondemand::json_type::object: {
        std::vector<Json::Member> members;
        for (auto member : value.get_object()) {
            // The key's view points into memory of the parser, which ends with parse(), so the
            // tree takes a copy.
            std::string name(std::string_view(member.unescaped_key()));
            members.emplace_back(std::move(name), convert(member.value(), depth + 1));
        }
        return Json(std::move(members));
    }
    case ondemand::json_type::string: return Json(std::string(std::string_view(value.get_string())));
    case ondemand::json_type::boolean: return Json(bool(value.get_bool()));
    case ondemand::json_type::number: return Json(double(value.get_double()));
    default: break; // null, or nothing that can be read
    }
    if (!value.is_null()) throw simdjson_error(N_ATOM_ERROR);
    return {};
}

// Quotes must close on their own line. Where one does not, simdjson reads nothing and names no place.
const char* openQuote(std::string_view text) {
    bool isOpen = false;
    for (size_t i = 0; i < text.size(); ++i) {
        // Skips the character after a backslash, so that \" does not close the text.
        if (isOpen && text[i] == '\\')
            ++i;
        else if (text[i] == '"')
            isOpen = !isOpen;
        else if (isOpen && uint8_t(text[i]) < ' ')
            return &text[i];
    }
    return text.data() + text.size();
}

// operator[] returns a reference, so a missing member needs a value that outlives the call.
const Json null;

} // namespace

Json Json::parse(std::string_view text) {
    // simdjson reads a little past the end of its input, hence the padded copy.
    const padded_string padded(text);
    const char* const begin = padded.data();
    const auto fail = [&](error_code error, const char* place) {
        const auto line = 1 + std::count(begin, place, '\n');
        throw std::runtime_error("line " + std::to_string(line) + ": " + error_message(error));
    };
    ondemand::parser parser;
    ondemand::document document;
    if (const error_code error = parser.iterate(padded).get(document)) fail(error, openQuote(padded));

    Json json;
    error_code error = SUCCESS;
    try {
        json = convert(document.get_value());
    } catch (const simdjson_error& broken) {
        error = broken.error();
    }
    // At the end of the text current_location() gives an error and leaves place there. Otherwise
    // place is where the walk stopped: for "{} x" the x, which counts as trailing content.
    const char* place = begin + padded.size();
    const bool isAtEnd = document.current_location().get(place) != SUCCESS;
    if (error || !isAtEnd) fail(error ? error : TRAILING_CONTENT, place);
    return json;
}

const Json* Json::find(std::string_view name) const {
    // Of members with the same name the first one counts, here and in set().
    const auto it = std::ranges::find(members(), name, &Member::first);
    return it == members().end() ? nullptr : &it->second;
}

const Json& Json::operator[](std::string_view name) const {
    const Json* found = find(name);
    return found ? *found : null;
}

void Json::set(std::string_view name, Json value) {
    if (kind() == Kind::Null) value_.emplace<std::vector<Member>>();
    // Throws std::bad_variant_access when this is neither null nor an object.
    auto& members = std::get<std::vector<Member>>(value_);
    const auto it = std::ranges::find(members, name, &Member::first);
    if (it == members.end())
        members.emplace_back(std::string(name), std::move(value));
    else
        it->second = std::move(value);
}

} // namespace engine
