#pragma once

#include "engine/Numbers.h"
#include "toolkit/DataRef.h"
#include "toolkit/OrderedMap.h"

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {
class JsonWriter;
}

namespace Vel {

// One untyped value of a dictionary: nothing, a flag, a number, a text, a list or a nested dictionary.
class Value {
public:
    using List = std::vector<Value>;

    Value() = default;
    Value(std::nullptr_t) {}
    Value(std::same_as<bool> auto flag) : kind_(flag) {}
    Value(engine::Integer auto number) : kind_(static_cast<std::int64_t>(number)) {}
    Value(float number) : kind_(number) {}
    Value(double number) : kind_(number) {}
    Value(std::string text) : kind_(std::move(text)) {}
    Value(std::string_view text) : kind_(std::string(text)) {}
    Value(const char* text) : kind_(std::string(text)) {}
    Value(List list) : kind_(std::move(list)) {}
    Value(DataRef data) {
        if (data) kind_ = std::move(data);
    }

    bool isNull() const { return std::holds_alternative<std::monostate>(kind_); }

    // The value as that very kind (bool, std::int64_t, float, double, std::string, Value::List, DataRef), or
    // none.
    template <class T>
    const T* as() const {
        return std::get_if<T>(&kind_);
    }

    // The value as text: 7, 0.5, True. Lists and dictionaries have none and give the empty text.
    std::string text() const;

    void write(engine::JsonWriter& json) const;

private:
    std::variant<std::monostate, bool, std::int64_t, float, double, std::string, List, DataRef> kind_;
};

// A JSON object: a dictionary of untyped values with typed getters.
//
// A getter gives its default only for a missing key or null. Anything else is read from the value's text,
// whatever its kind: 7, "7" and 7.0 all give 7 from Int. Text that does not fit the wanted type throws.
class DataStore : public OrderedMap<std::string, Value> {
public:
    using OrderedMap::OrderedMap;

    // None unless the text begins with a JSON object. Blanks before it are ignored, and so is what follows it.
    static DataRef fromJson(std::string text);
    std::string toJson() const;

    std::string String(std::string_view key, std::string_view missing = "") const;
    int Int(std::string_view key, int missing = 0) const;
    float Float(std::string_view key, float missing = 0) const;
    bool Bool(std::string_view key, bool missing = false) const;

    // The nested dictionary; none for anything else.
    DataRef Data(std::string_view key) const;

    // The array as a new list of Value, DataRef or std::string; none when it is missing or null. An element
    // of another kind throws; a null element is an empty one.
    template <class T>
    std::optional<std::vector<T>> List(std::string_view key) const {
        const Value::List* list = array(key);
        if (!list) return std::nullopt;
        if constexpr (std::is_same_v<T, Value>) {
            return *list;
        } else {
            std::vector<T> result;
            result.reserve(list->size());
            for (const Value& element : *list) {
                const T* typed = element.as<T>();
                if (!typed && !element.isNull())
                    throw std::invalid_argument("a list element is of another kind");
                result.push_back(typed ? *typed : T());
            }
            return result;
        }
    }

    // The array's elements as texts, joined by commas.
    std::string commaString(std::string_view key, std::string_view missing = "") const;

    void write(engine::JsonWriter& json) const;

private:
    const Value* present(std::string_view key) const;
    const Value::List* array(std::string_view key) const;
};

namespace C {

// A dictionary from keys and values in turn: makeDict("id", 3, "name", "a"). A key that comes twice throws; a
// key without a value is logged and gives none.
DataRef makeDict(std::initializer_list<Value> elements);
template <class... Elements>
DataRef makeDict(const Elements&... elements) {
    return makeDict({Value(elements)...});
}

} // namespace C

} // namespace Vel
