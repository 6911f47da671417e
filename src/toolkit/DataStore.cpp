/*
 * Reads JSON into nested dictionaries and gives their values back as typed results or as JSON.
 * Under fromJson, readObject and readArray call readValue for what they hold, and readValue calls
 * them for nested brackets. The tree owns copies of its texts, so the source text and the parser
 * may go afterwards. The number and flag getters find a value through present, turn it into text
 * and parse that, which makes 7 and "7" read alike. Writing is a recursion too, between
 * Value::write and DataStore::write.
 */
#include "toolkit/DataStore.h"

#include "engine/JsonWriter.h"
#include "engine/Reflect.h"
#include "toolkit/Log.h"

#include <simdjson.h>

namespace Vel {

namespace {

using namespace simdjson;

constexpr int DEEPEST = 512; // brackets in brackets; deeper text is an attack on the stack

// Integers and floats are told apart by the point alone, so 1e3 is an integer text that cannot be read: 0.
Value readNumber(std::string_view text) {
    // Anything that does not parse as an integer, such as one too large for 64 bits, becomes 0 as
    // well.
    if (text.find('.') == std::string_view::npos) return engine::parseNumber<std::int64_t>(text).value_or(0);
    return engine::parseNumber<double>(text).value_or(0);
}

Value readValue(ondemand::value json, int depth);

DataRef readObject(ondemand::object json, int depth) {
    auto data = std::make_shared<DataStore>();
    for (auto member : json) {
        // The key is copied first, as it is only a view into the parser's memory and reading the
        // value moves the parser on.
        std::string key(std::string_view(member.unescaped_key()));
        data->set(std::move(key), readValue(member.value(), depth));
    }
    return data;
}

Value::List readArray(ondemand::array json, int depth) {
    Value::List list;
    for (auto element : json) list.push_back(readValue(element.value(), depth));
    return list;
}

Value readValue(ondemand::value json, int depth) {
    // The depth is the number of brackets around the value, 1 for the members of the outermost
    // object. The error is one that fromJson catches, so text that is too deep gives none.
    if (depth > DEEPEST) throw simdjson_error(DEPTH_ERROR);
    switch (json.type()) {
    case ondemand::json_type::object: return readObject(json.get_object(), depth + 1);
    case ondemand::json_type::array: return readArray(json.get_array(), depth + 1);
    case ondemand::json_type::string: return std::string_view(json.get_string());
    case ondemand::json_type::boolean: return json.get_bool().value();
    case ondemand::json_type::number: return readNumber(json.raw_json_token());
    default: break; // null, or nothing that can be read
    }
    // Only a real null may become an empty value; any other token makes the whole text unreadable.
    if (!json.is_null()) throw simdjson_error(N_ATOM_ERROR);
    return nullptr;
}

// Writes up to the given count of significant digits without trailing zeros. Large numbers turn to
// an exponent: with 7 digits, ten million is 1e+07. 64 characters are ample for 15 digits, sign,
// point and exponent.
template <class Number>
std::string digits(Number number, int precision) {
    char buffer[64];
    const auto end =
        std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::general, precision).ptr;
    return {buffer, end};
}

// Turns a failed parse into an exception that names the key and the text it holds.
template <class T>
T read(std::optional<T> parsed, std::string_view key, const Value& value) {
    if (parsed) return *parsed;
    throw std::invalid_argument("\"" + std::string(key) + "\" holds \"" + value.text() + "\"");
}

std::optional<bool> parseBool(std::string_view text) {
    text = engine::trim(text);
    if (engine::sameIgnoringCase(text, "true")) return true;
    if (engine::sameIgnoringCase(text, "false")) return false;
    return {};
}

} // namespace

std::string Value::text() const {
    if (const auto* text = as<std::string>()) return *text;
    if (const auto* number = as<std::int64_t>()) return std::to_string(*number);
    // 15 digits for a double and 7 for a float hide the rounding of binary fractions: 0.1 + 0.2
    // gives 0.3. A double of 7.0 gives "7", which Int can read.
    if (const auto* number = as<double>()) return digits(*number, 15);
    if (const auto* number = as<float>()) return digits(*number, 7);
    if (const auto* flag = as<bool>()) return *flag ? "True" : "False";
    return {};
}

void Value::write(engine::JsonWriter& json) const {
    // No null check is needed, because the constructor turns a null DataRef into an empty value.
    if (const auto* data = as<DataRef>()) return (*data)->write(json);
    if (const auto* list = as<List>()) {
        json.openArray();
        for (const Value& element : *list) element.write(json);
        json.closeArray();
    } else if (const auto* text = as<std::string>()) {
        json.value(*text);
    } else if (const auto* number = as<std::int64_t>()) {
        json.value(*number);
    } else if (const auto* number = as<double>()) {
        json.value(*number);
    } else if (const auto* number = as<float>()) {
        json.value(*number);
    } else if (const auto* flag = as<bool>()) {
        json.value(*flag);
    } else {
        json.null();
    }
}

DataRef DataStore::fromJson(std::string text) {
    // The length is given because the set itself ends in a NUL, where a plain literal would stop.
    // Text of blanks alone becomes empty and gives none.
    text.erase(text.find_last_not_of(std::string_view(" \t\r\n\0", 5)) + 1);
    // simdjson reads in blocks beyond the end of the text, so that much memory must belong to the
    // string. The text must not change from here on, since the document points into it.
    text.reserve(text.size() + SIMDJSON_PADDING);
    try {
        ondemand::parser parser;
        ondemand::document document = parser.iterate(padded_string_view(text));
        return readObject(document.get_object(), 1);
    } catch (const simdjson_error&) {
        // Errors in the middle of the object end here as well, so a half-read dictionary never
        // gets out.
        return nullptr;
    }
}

std::string DataStore::toJson() const {
    engine::JsonWriter json;
    write(json);
    return json.take();
}

void DataStore::write(engine::JsonWriter& json) const {
    json.openObject();
    for (const auto& [key, value] : *this) {
        json.key(key);
        value.write(json);
    }
    json.closeObject();
}

std::string DataStore::String(std::string_view key, std::string_view missing) const {
    const Value* value = present(key);
    // A list or dictionary under the key gives the empty text, not the default.
    return value ? value->text() : std::string(missing);
}

int DataStore::Int(std::string_view key, int missing) const {
    const Value* value = present(key);
    return value ? read(engine::parseNumber<int>(value->text()), key, *value) : missing;
}

float DataStore::Float(std::string_view key, float missing) const {
    const Value* value = present(key);
    return value ? read(engine::parseNumber<float>(value->text()), key, *value) : missing;
}

bool DataStore::Bool(std::string_view key, bool missing) const {
    const Value* value = present(key);
    // Only "true" and "false" are taken, in upper or lower case, so a flag's own text "True" reads
    // back. The number 1 throws.
    return value ? read(parseBool(value->text()), key, *value) : missing;
}

DataRef DataStore::Data(std::string_view key) const {
    const Value* value = present(key);
    // A value of another kind gives none here, whereas array throws for it.
    const DataRef* data = value ? value->as<DataRef>() : nullptr;
    return data ? *data : nullptr;
}

std::string DataStore::commaString(std::string_view key, std::string_view missing) const {
    const Value::List* list = array(key);
    if (!list) return std::string(missing);
    std::string joined;
    // The first element is known by its address, not by an empty result, so a list of "" and "a"
    // gives ",a". An empty list gives the empty text, not the default.
    for (const Value& element : *list) joined += (&element == list->data() ? "" : ",") + element.text();
    return joined;
}

// Makes a null look like a missing key to the getters, which all come through here.
const Value* DataStore::present(std::string_view key) const {
    const Value* value = find(key);
    return value && !value->isNull() ? value : nullptr;
}

const Value::List* DataStore::array(std::string_view key) const {
    const Value* value = present(key);
    if (!value) return nullptr;
    if (const auto* list = value->as<Value::List>()) return list;
    throw std::invalid_argument("\"" + std::string(key) + "\" is not a list");
}

DataRef C::makeDict(std::initializer_list<Value> elements) {
    if (elements.size() % 2 != 0) {
        LOG_E("make dict odd parameters");
        return nullptr;
    }
    auto data = std::make_shared<DataStore>();
    // The count is even by now, so element[1] is always there.
    for (const Value* element = elements.begin(); element != elements.end(); element += 2) {
        const std::string* key = element->as<std::string>();
        // Text literals have become std::string inside Value, so they pass as keys. A false result
        // from add means the key is already there.
        if (!key || !data->add(*key, element[1]))
            throw std::invalid_argument("a key is no text or comes twice");
    }
    return data;
}

} // namespace Vel
