// What a component's class offers by name: itself, its fields to scene files, its operations to handlers and
// messages. REFLECT enters each component's class here before the program starts.
#pragma once

#include "engine/Json.h"
#include "engine/Object.h"
#include "engine/Reflect.h"

#include <functional>
#include <map>
#include <string>

namespace engine {

class FieldReader;

struct ComponentType {
    std::string name;
    const std::type_info* parent = nullptr; // the nearest base class that has names of its own
    std::function<Component&(Object&)> addTo;

    using ReadField = std::function<void(Component&, const Json&, FieldReader&)>;
    std::map<std::string, ReadField, std::less<>> fields;

    // Calls the operation with the value, or without one when it takes none. A plain number, flag or text is
    // converted to what the operation takes. False when the value does not fit, and then nothing was called.
    using Operation = std::function<bool(Component&, const Value&)>;
    std::map<std::string, Operation, std::less<>> operations;

    // None when no class has that name.
    static const ComponentType* find(std::string_view name);
    // None for a class without REFLECT.
    static const ComponentType* of(const Component& component);
    // Whether it has that name or derives from a class that has it.
    bool isA(std::string_view className) const;

    static void enter(const std::type_info& id, ComponentType type);
};

namespace detail {

// The number inside a value, whichever way it was written.
std::optional<double> numberIn(const Value& value);
// The text inside a value; none for any other kind.
std::optional<std::string> textIn(const Value& value);

template <class T>
std::optional<T> convertValue(const Value& value) {
    if (const T* same = std::any_cast<T>(&value)) return *same;
    if constexpr (std::is_enum_v<T>) {
        if constexpr (NamedEnum<T>)
            if (const auto text = textIn(value)) return enumValue<T>(*text);
        if (const auto number = numberIn(value)) return T(int64_t(*number));
    } else if constexpr (std::is_arithmetic_v<T>) {
        if (const auto number = numberIn(value)) return T(*number);
    } else if constexpr (std::is_same_v<T, std::string>) {
        return textIn(value);
    }
    return std::nullopt;
}

template <class Class, class Owner, class Result, class... Args>
ComponentType::Operation operation(Result (Owner::*call)(Args...)) {
    static_assert(sizeof...(Args) <= 1, "an operation called by name takes one value or none");
    return [call](Component& component, const Value& value) {
        auto& self = static_cast<Class&>(component);
        if constexpr (sizeof...(Args) == 0) {
            (self.*call)();
        } else {
            auto argument = convertValue<std::decay_t<Args>...>(value);
            if (!argument) return false;
            (self.*call)(*argument);
        }
        return true;
    };
}
template <class Class, class Owner, class Result, class... Args>
ComponentType::Operation operation(Result (Owner::*call)(Args...) const) {
    return operation<Class>(reinterpret_cast<Result (Owner::*)(Args...)>(call));
}

template <class Class>
requires std::derived_from<Class, Component>
struct Registration<Class> {
    static bool enter(std::string_view name) {
        ComponentType type{std::string(name)};
        if constexpr (!std::is_void_v<typename Class::ReflectedParent>)
            type.parent = &typeid(typename Class::ReflectedParent);
        if constexpr (std::is_default_constructible_v<Class>)
            type.addTo = [](Object& object) -> Component& { return addComponent<Class>(object); };
        forEachMember<Class>([&](const auto& member) {
            const auto pointer = member.pointer;
            if constexpr (std::is_member_function_pointer_v<decltype(member.pointer)>)
                type.operations.insert_or_assign(std::string(member.name), operation<Class>(pointer));
            else
                type.fields.insert_or_assign(
                    std::string(member.name),
                    [pointer](Component& self, const Json& json, FieldReader& reader) {
                        readField(json, static_cast<Class&>(self).*pointer, reader);
                    });
        });
        ComponentType::enter(typeid(Class), std::move(type));
        return true;
    }
};

} // namespace detail
} // namespace engine

#include "engine/FieldReader.h"
