#pragma once

#include "engine/Numbers.h"

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

// Writes compact JSON, with its commas and escapes: request bodies, the local save and records all go through
// it.
//
//     JsonWriter json;
//     json.openObject().key("id").value(3).key("names").openArray().value("a").closeArray().closeObject();
//     send(json.take());
class JsonWriter {
public:
    JsonWriter& openObject() { return open('{'); }
    JsonWriter& closeObject() { return close('}'); }
    JsonWriter& openArray() { return open('['); }
    JsonWriter& closeArray() { return close(']'); }
    JsonWriter& key(std::string_view name);

    // Everything outside printable ASCII goes out as an escape, so the text survives any transport.
    JsonWriter& value(std::string_view text);
    JsonWriter& value(const char* text) { return value(std::string_view(text)); }
    JsonWriter& value(const std::string& text) { return value(std::string_view(text)); }
    JsonWriter& value(std::same_as<bool> auto flag) { return raw(flag ? "true" : "false"); }
    JsonWriter& value(Integer auto number) { return raw(std::to_string(number)); }

    // The shortest text that reads back as the same number. A number with an exponent also gets a point:
    // readers of this system take a number without one for an integer. What is not a number is written as
    // null.
    JsonWriter& value(double number);
    JsonWriter& value(float number);
    JsonWriter& null() { return raw("null"); }

    // A value that is JSON already.
    JsonWriter& raw(std::string_view json);

    const std::string& text() const { return text_; }
    std::string take() { return std::exchange(text_, {}); }

private:
    JsonWriter& open(char bracket);
    JsonWriter& close(char bracket);
    void separate();
    void quote(std::string_view text);

    std::string text_;
};

} // namespace engine
