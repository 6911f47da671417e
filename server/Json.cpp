/*
 * Turns JSON text into a tree of Json values and back, and reads values leniently across kinds.
 * Parsing goes through simdjson, whose result convert copies into the tree. The const readers fall
 * back on shared empty values, while the non-const operator[] and items() change a value of
 * another kind into the one asked for.
 */
#include "Json.h"
#include <algorithm>
#include <charconv>
#include <simdjson.h>

Json Json::array(Array items) {
    Json json;
    json.value_ = std::move(items);
    return json;
}

Json Json::object(Object members) {
    Json json;
    json.value_ = std::move(members);
    return json;
}

// Copies every text and number, because simdjson's elements point into the parser's memory, which
// is gone when parse or read returns.
static Json convert(simdjson::dom::element element) {
    using simdjson::dom::element_type;
    switch (element.type()) {
    case element_type::ARRAY: {
        Json::Array items;
        for (auto item : simdjson::dom::array(element)) items.push_back(convert(item));
        return Json::array(std::move(items));
    }
    case element_type::OBJECT: {
        Json::Object members;
        for (auto [key, item] : simdjson::dom::object(element))
            members.push_back({std::string(key), convert(item)});
        return Json::object(std::move(members));
    }
    case element_type::STRING: return std::string(element.get_string().value());
    case element_type::BOOL: return element.get_bool().value();
    case element_type::INT64: return element.get_int64().value();
    // simdjson reports UINT64 only for integers too large for int64_t. They become doubles and may
    // lose their last digits.
    case element_type::UINT64:
    case element_type::DOUBLE: return element.get_double().value();
    default: return {};
    }
}

Json Json::parse(std::string_view text) {
    simdjson::dom::parser parser;
    return convert(parser.parse(simdjson::padded_string(text)).value());
}

Json Json::read(const std::filesystem::path& file) {
    try {
        simdjson::dom::parser parser;
        return convert(parser.load(file.string()).value());
    } catch (const std::exception& error) {
        // Adds the path, which simdjson's own error does not tell.
        throw std::runtime_error(file.string() + ": " + error.what());
    }
}

static void writeText(std::string& out, const std::string& text) {
    out += '"';
    for (char c : text) switch (c) {
        case '"': out += "\\\""; break;
        case '\\': out += "\\\\"; break;
        case '\n': out += "\\n"; break;
        case '\r': out += "\\r"; break;
        case '\t': out += "\\t"; break;
        default:
            // Where char is signed, the bytes of UTF-8 letters are negative and would pass for
            // control characters without the cast.
            if (static_cast<unsigned char>(c) < 0x20) {
                char code[8];
                std::snprintf(code, sizeof code, "\\u%04x", c);
                out += code;
            } else
                out += c;
        }
    out += '"';
}

std::string Json::write() const {
    std::string out;
    if (auto flag = std::get_if<bool>(&value_))
        out = *flag ? "true" : "false";
    else if (auto number = std::get_if<int64_t>(&value_))
        out = std::to_string(*number);
    else if (auto real = std::get_if<double>(&value_)) {
        char digits[32];
        // Gives the shortest digits that read back as the same double. A whole one such as 2.0 is
        // written as 2 and so comes back as an integer.
        out.assign(digits, std::to_chars(digits, std::end(digits), *real).ptr);
    } else if (auto text = std::get_if<std::string>(&value_))
        writeText(out, *text);
    else if (auto items = std::get_if<Array>(&value_)) {
        out = "[";
        for (auto& item : *items) {
            // The opening bracket is one character, so a longer text means an item came before and
            // a comma is due.
            if (out.size() > 1) out += item.isObject() ? ",\n" : ",";
            out += item.write();
        }
        out += "]";
    } else if (auto members = std::get_if<Object>(&value_)) {
        out = "{";
        for (auto& [key, item] : *members) {
            if (item.isNull()) continue;
            if (out.size() > 1) out += ",";
            writeText(out, key);
            out += ":" + item.write();
        }
        out += "}";
    } else
        out = "null";
    return out;
}

// Doubles are cut towards zero, 2.9 to 2. A text is read up to its first character that is no
// digit, so "12ab" gives 12, while "abc" or a number too large for int64_t gives 0. A bool gives 0
// as well.
int64_t Json::number() const {
    if (auto number = std::get_if<int64_t>(&value_)) return *number;
    if (auto real = std::get_if<double>(&value_)) return int64_t(*real);
    int64_t result = 0;
    if (auto text = std::get_if<std::string>(&value_))
        std::from_chars(text->data(), text->data() + text->size(), result);
    return result;
}

double Json::real() const {
    auto real = std::get_if<double>(&value_);
    return real ? *real : double(number());
}

// Lets ids be compared whether they are stored as 5 or "5".
std::string Json::text() const {
    if (auto text = std::get_if<std::string>(&value_)) return *text;
    return isNull() || isArray() || isObject() ? "" : write();
}

// The text "1" is true, but the text "true" is false, since it reads as the number 0.
bool Json::flag() const {
    auto flag = std::get_if<bool>(&value_);
    return flag ? *flag : number() != 0;
}

const Json& Json::operator[](std::string_view key) const {
    static const Json none;
    for (auto& member : members())
        if (member.key == key) return member.value;
    return none;
}

bool Json::has(std::string_view key) const {
    return !(*this)[key].isNull();
}

Json& Json::operator[](std::string_view key) {
    if (!isObject()) value_ = Object();
    auto& members = std::get<Object>(value_);
    for (auto& member : members)
        if (member.key == key) return member.value;
    // The new member is null until something is assigned; has() and write() treat it as absent.
    return members.emplace_back(Member{std::string(key), Json()}).value;
}

void Json::erase(std::string_view key) {
    if (auto members = std::get_if<Object>(&value_))
        std::erase_if(*members, [&](auto& m) { return m.key == key; });
}

const Json::Array& Json::items() const& {
    static const Array empty;
    auto items = std::get_if<Array>(&value_);
    return items ? *items : empty;
}

// Replaces whatever else the value held with an empty list, so even a loop over a non-const value
// can change it.
Json::Array& Json::items() & {
    if (!isArray()) value_ = Array();
    return std::get<Array>(value_);
}

const Json::Object& Json::members() const& {
    static const Object empty;
    auto members = std::get_if<Object>(&value_);
    return members ? *members : empty;
}
