#pragma once
#include <cstdint>
#include <filesystem>
#include <list>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// A JSON value. Objects keep the order of their members. Reading never fails: what is missing or of another
// kind reads as 0, false, an empty text or an empty list.
class Json {
public:
    struct Member;
    using Array = std::vector<Json>;
    using Object = std::list<Member>; // a member stays where it is when others are added

    Json() = default;
    Json(bool value) : value_(value) {}
    Json(int value) : value_(int64_t(value)) {}
    Json(int64_t value) : value_(value) {}
    Json(double value) : value_(value) {}
    Json(const char* value) : value_(std::string(value)) {}
    Json(std::string value) : value_(std::move(value)) {}
    static Json array(Array items = {});
    static Json object(Object members = {});

    // Throws when the text is not JSON.
    static Json parse(std::string_view text);
    static Json read(const std::filesystem::path& file);
    // One line for each row of a list. Members without a value are left out.
    std::string write() const;

    bool isNull() const { return std::holds_alternative<std::monostate>(value_); }
    bool isObject() const { return std::holds_alternative<Object>(value_); }
    bool isArray() const { return std::holds_alternative<Array>(value_); }
    bool isText() const { return std::holds_alternative<std::string>(value_); }

    // Decimal texts read as numbers, and numbers as decimal texts.
    int64_t number() const;
    double real() const;
    std::string text() const;
    bool flag() const;

    bool has(std::string_view key) const;
    const Json& operator[](std::string_view key) const;
    // Makes the value an object, and adds the member, where needed.
    Json& operator[](std::string_view key);
    void erase(std::string_view key);

    const Array& items() const&;
    Array& items() &;
    const Object& members() const&;
    // A loop over the parts of a value that nothing holds would read freed memory.
    void items() && = delete;
    void members() && = delete;
    void add(Json item) { items().push_back(std::move(item)); }

    bool operator==(const Json&) const = default;

private:
    std::variant<std::monostate, bool, int64_t, double, std::string, Array, Object> value_;
};

struct Json::Member {
    std::string key;
    Json value;
    bool operator==(const Member&) const = default;
};
