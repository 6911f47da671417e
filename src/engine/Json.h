// A small tree of JSON values, for the files that people write by hand: scenes, templates, animations,
// settings.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

class Json {
public:
    enum class Kind { Null, Bool, Number, Text, Array, Object };
    using Member = std::pair<std::string, Json>;

    Json() = default;
    Json(bool value) : kind_(Kind::Bool), number_(value) {}
    Json(double value) : kind_(Kind::Number), number_(value) {}
    Json(int value) : Json(double(value)) {}
    Json(std::string value) : kind_(Kind::Text), text_(std::move(value)) {}
    Json(const char* value) : Json(std::string(value)) {}
    Json(std::vector<Json> items) : kind_(Kind::Array), items_(std::move(items)) {}
    Json(std::vector<Member> members) : kind_(Kind::Object), members_(std::move(members)) {}

    // Throws a std::runtime_error that names the line when the text is broken.
    static Json parse(std::string_view text);

    Kind kind() const { return kind_; }
    bool isText() const { return kind_ == Kind::Text; }
    bool isNumber() const { return kind_ == Kind::Number; }
    bool isArray() const { return kind_ == Kind::Array; }
    bool isObject() const { return kind_ == Kind::Object; }

    // Each returns an empty value when this is of another kind.
    bool asBool() const { return kind_ == Kind::Bool || kind_ == Kind::Number ? number_ != 0 : false; }
    double asNumber() const { return kind_ == Kind::Number || kind_ == Kind::Bool ? number_ : 0; }
    const std::string& asText() const { return text_; }
    const std::vector<Json>& items() const { return items_; }
    const std::vector<Member>& members() const { return members_; }

    // The member of that name; none when it is missing or this is no object.
    const Json* find(std::string_view name) const;
    // The same, with a null value for a missing one.
    const Json& operator[](std::string_view name) const;
    // Sets or adds a member; a null value becomes an object by it.
    void set(std::string_view name, Json value);

private:
    Kind kind_ = Kind::Null;
    double number_ = 0;
    std::string text_;
    std::vector<Json> items_;
    std::vector<Member> members_;
};

} // namespace engine
