// Fills the fields of components from scene files. A type that can stand in a scene file has a
//
//     void readField(const Json& json, T& field, FieldReader& reader);
//
// beside its own declaration. A value of the wrong kind throws; the scene loader logs it with file and place.
#pragma once

#include "engine/Event.h"
#include "engine/Json.h"
#include "engine/Object.h"
#include "engine/Reflect.h"

#include <array>
#include <stdexcept>

namespace engine {

class FieldReader {
public:
    explicit FieldReader(Object& at) : at_(&at) {}

    // The object whose component is being filled.
    Object& at() const { return *at_; }
    void setAt(Object& at) { at_ = &at; }

    // Runs the step when the whole file stands: until then other objects may be missing.
    void later(std::function<void(FieldReader&)> step);
    // Runs those steps. Each failure is logged with the place where it was asked for.
    void finish();

    // What a path names: below the object itself, else below its parents, nearest first, so that neighbours
    // are named plainly. ".." is the parent, "/" at the beginning is the top of the scene. Throws when
    // nothing is there.
    Object& find(std::string_view path) const;

    // Binds "Class.Operation" or "Class.Operation argument", on the nearest object upwards that has the
    // class, or on the one named before a colon: "dialog/list:CList.Sort 3". Throws when there is none.
    std::function<void(const std::any&)> handler(const Json& json) const;

    // The file that is being read, for log lines; and the object in it.
    std::string place;
    std::string here() const { return place + ", " + at_->path(); }

private:
    Object* at_;
    std::vector<std::pair<Object*, std::function<void(FieldReader&)>>> later_;
};

// "#rrggbb" or "#rrggbbaa"
std::optional<Color> parseColor(std::string_view text);

// Throws "expected ..." unless it holds.
void expect(bool holds, const char* what);

inline void readField(const Json& json, std::string& field, FieldReader&) {
    expect(json.isText(), "a text");
    field = json.asText();
}
template <class T>
requires std::is_arithmetic_v<T>
void readField(const Json& json, T& field, FieldReader&) {
    expect(json.isNumber() || json.kind() == Json::Kind::Bool, "a number");
    field = T(json.asNumber());
}
template <class T>
requires std::is_enum_v<T>
void readField(const Json& json, T& field, FieldReader&) {
    if constexpr (NamedEnum<T>) {
        if (json.isText()) {
            const auto value = enumValue<T>(json.asText());
            expect(value.has_value(), "a name of the enumeration");
            field = *value;
            return;
        }
    }
    expect(json.isNumber(), "a number");
    field = T(int64_t(json.asNumber()));
}
void readField(const Json& json, Vec2& field, FieldReader&);  // [x, y]
void readField(const Json& json, Vec3& field, FieldReader&);  // [x, y] or [x, y, z]
void readField(const Json& json, Color& field, FieldReader&); // "#rrggbb", "#rrggbbaa" or [r, g, b, a]

template <class T>
void readField(const Json& json, std::optional<T>& field, FieldReader& reader) {
    readField(json, field.emplace(), reader);
}
template <class T>
void readField(const Json& json, std::vector<T>& field, FieldReader& reader) {
    expect(json.isArray(), "a list");
    field = std::vector<T>(json.items().size());
    for (size_t i = 0; i < field.size(); ++i) readField(json.items()[i], field[i], reader);
}
template <class T, size_t N>
void readField(const Json& json, std::array<T, N>& field, FieldReader& reader) {
    expect(json.isArray() && json.items().size() <= N, "a list of the right length");
    for (size_t i = 0; i < json.items().size(); ++i) readField(json.items()[i], field[i], reader);
}
// A plain record: its fields by name.
template <class T>
requires(Reflected<T> && !std::derived_from<T, Component>) void readField(
    const Json& json, T& field, FieldReader& reader) {
    expect(json.isObject(), "an object");
    forEachMember<T>([&](const auto& member) {
        if constexpr (std::is_member_object_pointer_v<decltype(member.pointer)>)
            if (const Json* value = json.find(member.name)) readField(*value, field.*member.pointer, reader);
    });
}

// The object at a path, or its first component of the wanted class.
template <class T>
void readField(const Json& json, Ref<T>& field, FieldReader& reader) {
    expect(json.isText(), "a path");
    reader.later([path = json.asText(), &field](FieldReader& reader) {
        Object& found = reader.find(path);
        if constexpr (std::is_same_v<T, Object>) {
            field = &found;
        } else {
            T* component = found.template get<T>();
            expect(component != nullptr, "an object with the wanted component");
            field = component;
        }
    });
}

// One handler or a list of them.
template <class... Args>
requires(sizeof...(Args) <= 1) void readField(const Json& json, Event<Args...>& field, FieldReader& reader) {
    if (json.isArray()) {
        for (const Json& each : json.items()) readField(each, field, reader);
        return;
    }
    reader.later([json, &field](FieldReader& reader) {
        auto call = reader.handler(json);
        field.add(nobody, [call](Args... args) {
            if constexpr (sizeof...(Args) == 0)
                call({});
            else
                call(std::any(args...));
        });
    });
}

} // namespace engine
