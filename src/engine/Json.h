// A small tree of JSON values, for the files that people write by hand: scenes, templates, animations,
// settings.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

class Json {
public:
    enum class Kind { Null, Bool, Number, Text, Array, Object };
    using Member = std::pair<std::string, Json>;

    Json() = default;
    Json(bool value) : value_(value) {}
    Json(double value) : value_(value) {}
    Json(int value) : Json(double(value)) {}
    Json(std::string value) : value_(std::move(value)) {}
    Json(const char* value) : Json(std::string(value)) {}
    Json(std::vector<Json> items) : value_(std::move(items)) {}
    Json(std::vector<Member> members) : value_(std::move(members)) {}

    // Throws a std::runtime_error that names the line when the text is broken.
    static Json parse(std::string_view text);

    Kind kind() const { return Kind(value_.index()); }
    bool isText() const { return kind() == Kind::Text; }
    bool isNumber() const { return kind() == Kind::Number; }
    bool isArray() const { return kind() == Kind::Array; }
    bool isObject() const { return kind() == Kind::Object; }

    // Each returns an empty value when this is of another kind.
    bool asBool() const { return asNumber() != 0; }
    double asNumber() const {
        const auto* const number = std::get_if<double>(&value_);
        return number ? *number : as<bool>();
    }
    const std::string& asText() const { return as<std::string>(); }
    const std::vector<Json>& items() const { return as<std::vector<Json>>(); }
    const std::vector<Member>& members() const { return as<std::vector<Member>>(); }

    // The member of that name; none when it is missing or this is no object.
    const Json* find(std::string_view name) const;
    // The same, with a null value for a missing one.
    const Json& operator[](std::string_view name) const;
    // Sets or adds a member; a null value becomes an object by it.
    void set(std::string_view name, Json value);

private:
    template <class T>
    const T& as() const {
        static const T none{};
        const T* const value = std::get_if<T>(&value_);
        return value ? *value : none;
    }

    // In the order of Kind.
    std::variant<std::monostate, bool, double, std::string, std::vector<Json>, std::vector<Member>> value_;
};

} // namespace engine
