// Fills records from JSON by the names that REFLECT lists, and writes them back in that order.
//
//     struct CTBgm {
//         std::string id, bgm;
//         REFLECT(CTBgm, id, bgm)
//     };
//     const auto row = Vel::readRecord<CTBgm>(R"({"id": "home", "bgm": "BGM_001"})");
//
// A key without a field is ignored, and a field without a key (or with null) stays as it was made. A key may
// carry two underscores before the field's name. Fields are flags, numbers, texts, enumerations (by number),
// records, and vectors of these or of shared records. What the server wrote as another kind is taken where it
// is plain: "12" fills a number, 12 fills a text. Any other value is logged and leaves the field alone.
//
// A record with an operation `void afterRead()` completes itself there, as soon as its own object is read.
#pragma once

#include "engine/Reflect.h"

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Vel {

// Records that lie side by side and never move, so that others can point at them.
struct RecordBlock {
    std::shared_ptr<void> first;
    size_t count = 0;

    template <class Record>
    std::span<Record> as() const {
        return {static_cast<Record*>(first.get()), count};
    }
};

namespace detail {

struct RecordType;
struct ListType;

enum class FieldKind : uint8_t {
    Bool,
    Int8,
    Int16,
    Int32,
    Int64,
    UInt8,
    UInt16,
    UInt32,
    UInt64,
    Float,
    Double,
    Text,
    Record,
    List
};

struct FieldType {
    FieldKind kind;
    const RecordType* record = nullptr;
    const ListType* list = nullptr;
};

struct Field {
    std::string_view name;
    FieldType type;
    size_t offset; // from the beginning of the record
};

struct RecordType {
    size_t size;
    void (*make)(void* place);
    void (*destroy)(void* record);
    void (*afterRead)(void* record) = nullptr;
    std::vector<Field> fields;
};

struct ListType {
    FieldType element;
    void (*clear)(void* list);
    void (*reserve)(void* list, size_t count);
    void* (*append)(void* list);
    void (*dropLast)(void* list);
    size_t (*size)(const void* list);
    const void* (*at)(const void* list, size_t index);
};

template <class T>
constexpr FieldKind numberKind() {
    if constexpr (std::is_same_v<T, bool>)
        return FieldKind::Bool;
    else if constexpr (std::is_same_v<T, float>)
        return FieldKind::Float;
    else if constexpr (std::is_same_v<T, double>)
        return FieldKind::Double;
    else {
        constexpr int first = int(std::is_signed_v<T> ? FieldKind::Int8 : FieldKind::UInt8);
        return FieldKind(first + (sizeof(T) == 1 ? 0 : sizeof(T) == 2 ? 1 : sizeof(T) == 4 ? 2 : 3));
    }
}

template <class T>
const RecordType& recordType();
template <class T>
const ListType& listType();

template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};

template <class T>
FieldType fieldType() {
    if constexpr (std::is_enum_v<T>)
        return {numberKind<std::underlying_type_t<T>>()};
    else if constexpr (std::is_arithmetic_v<T>)
        return {numberKind<T>()};
    else if constexpr (std::is_same_v<T, std::string>)
        return {FieldKind::Text};
    else if constexpr (IsVector<T>::value)
        return {FieldKind::List, nullptr, &listType<typename T::value_type>()};
    else
        return {FieldKind::Record, &recordType<T>()};
}

// What a vector's element stands for: a shared record is read and written like one held by value.
template <class T>
struct Element {
    using type = T;
    static T& make(T& place) { return place; }
    static const T& get(const T& place) { return place; }
};
template <class T>
struct Element<std::shared_ptr<T>> {
    using type = T;
    static T& make(std::shared_ptr<T>& place) { return *(place = std::make_shared<T>()); }
    static const T& get(const std::shared_ptr<T>& place) { return *place; }
};

template <class T>
const ListType& listType() {
    static_assert(!std::is_same_v<T, bool>, "a vector of flags has no elements to point at");
    using List = std::vector<T>;
    static const ListType type{fieldType<typename Element<T>::type>(),
        [](void* list) { static_cast<List*>(list)->clear(); },
        [](void* list, size_t count) { static_cast<List*>(list)->reserve(count); },
        [](void* list) -> void* { return &Element<T>::make(static_cast<List*>(list)->emplace_back()); },
        [](void* list) { static_cast<List*>(list)->pop_back(); },
        [](const void* list) { return static_cast<const List*>(list)->size(); },
        [](const void* list, size_t index) -> const void* {
            return &Element<T>::get((*static_cast<const List*>(list))[index]);
        }};
    return type;
}

template <class T>
const RecordType& recordType() {
    static_assert(engine::Reflected<T>, "a record names its fields with REFLECT");
    static const RecordType type = [] {
        RecordType made{sizeof(T), [](void* place) { new (place) T(); },
            [](void* record) { static_cast<T*>(record)->~T(); }};
        alignas(T) char place[sizeof(T)];
        made.make(place);
        const T& sample = *reinterpret_cast<T*>(place);
        engine::forEachMember<T>([&](const auto& member) {
            if constexpr (std::is_member_object_pointer_v<decltype(member.pointer)>) {
                const auto& field = sample.*member.pointer;
                made.fields.push_back({member.name, fieldType<std::remove_cvref_t<decltype(field)>>(),
                    size_t(reinterpret_cast<const char*>(&field) - place)});
            }
        });
        if constexpr (requires(T & record) { record.afterRead(); })
            made.afterRead = [](void* record) { static_cast<T*>(record)->afterRead(); };
        made.destroy(place);
        return made;
    }();
    return type;
}

std::optional<RecordBlock> readBlock(std::string_view json, std::string_view member, const RecordType& type);
bool readInto(std::string_view json, const RecordType& type, void* record);
bool readInto(std::string_view json, std::string_view member, const ListType& type, void* list);
std::string write(const RecordType& type, const void* record);

} // namespace detail

// For reading many texts in a row: while one of these lives, the memory for parsing is kept from one text to
// the next. Main thread only.
class ReadingManyTexts {
public:
    ReadingManyTexts();
    ~ReadingManyTexts();
    ReadingManyTexts(const ReadingManyTexts&) = delete;
    ReadingManyTexts& operator=(const ReadingManyTexts&) = delete;
};

// The record that a JSON object describes; none for null. Throws when the text is no JSON object.
template <class Record>
std::optional<Record> readRecord(std::string_view json) {
    std::optional<Record> record(std::in_place);
    if (!detail::readInto(json, detail::recordType<Record>(), &*record)) record.reset();
    return record;
}

// The rows that a JSON object holds under one key; none when the key is missing or null. A row that cannot be
// read, or whose afterRead throws, is logged and left out. Throws when the text is no JSON object.
template <class Row>
std::optional<std::vector<Row>> readRows(std::string_view json, std::string_view member) {
    std::optional<std::vector<Row>> rows(std::in_place);
    if (!detail::readInto(json, member, detail::listType<Row>(), &*rows)) rows.reset();
    return rows;
}

// The same for the many and large rows of master tables.
template <class Row>
std::optional<RecordBlock> readBlock(std::string_view json, std::string_view member) {
    return detail::readBlock(json, member, detail::recordType<Row>());
}

template <class Record>
std::string writeRecord(const Record& record) {
    return detail::write(detail::recordType<Record>(), &record);
}

} // namespace Vel
