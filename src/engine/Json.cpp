#include "engine/Json.h"

#include <simdjson.h>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

Json convert(simdjson::dom::element element) {
    using simdjson::dom::element_type;
    switch (element.type()) {
    case element_type::ARRAY: {
        std::vector<Json> items;
        for (auto item : simdjson::dom::array(element)) items.push_back(convert(item));
        return Json(std::move(items));
    }
    case element_type::OBJECT: {
        std::vector<Json::Member> members;
        for (auto [name, value] : simdjson::dom::object(element))
            members.emplace_back(std::string(name), convert(value));
        return Json(std::move(members));
    }
    case element_type::STRING: return Json(std::string(std::string_view(element)));
    case element_type::BOOL: return Json(bool(element));
    case element_type::NULL_VALUE: return {};
    default: return Json(double(element));
    }
}

// simdjson does not say where a text breaks: the first line after which no closing helps is near enough.
// It is found by balancing brackets and quotes, which is what people get wrong.
int brokenLine(std::string_view text) {
    std::vector<std::pair<char, int>> open;
    int line = 1;
    bool quoted = false;
    char before = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '\n') {
            if (quoted) return line;
            ++line;
        }
        if (quoted) {
            if (c == '\\')
                ++i;
            else if (c == '"')
                quoted = false;
            if (!quoted) before = 'v';
            continue;
        }
        if (c == ' ' || c == '\n' || c == '\r' || c == '\t') continue;
        const bool opens = c == '{' || c == '[', closes = c == '}' || c == ']';
        if ((c == '"' || opens) && (before == 'v')) return line; // a comma is missing
        if (closes && (open.empty() || open.back().first != (c == '}' ? '{' : '['))) return line;
        if (closes && before == ',') return line;
        if (opens) open.emplace_back(c, line);
        if (closes) open.pop_back();
        quoted = c == '"';
        before = closes ? 'v' : c;
    }
    return open.empty() ? line : open.back().second;
}

const Json null;

} // namespace

Json Json::parse(std::string_view text) {
    simdjson::dom::parser parser;
    simdjson::dom::element root;
    if (const auto error = parser.parse(simdjson::padded_string(text)).get(root))
        throw std::runtime_error(
            "line " + std::to_string(brokenLine(text)) + ": " + simdjson::error_message(error));
    return convert(root);
}

const Json* Json::find(std::string_view name) const {
    const auto it = std::ranges::find(members_, name, &Member::first);
    return it == members_.end() ? nullptr : &it->second;
}

const Json& Json::operator[](std::string_view name) const {
    const Json* found = find(name);
    return found ? *found : null;
}

void Json::set(std::string_view name, Json value) {
    if (kind_ == Kind::Null) kind_ = Kind::Object;
    const auto it = std::ranges::find(members_, name, &Member::first);
    if (it == members_.end())
        members_.emplace_back(std::string(name), std::move(value));
    else
        it->second = std::move(value);
}

} // namespace engine
