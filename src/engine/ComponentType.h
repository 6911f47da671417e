// What a component's class offers by name: itself, its fields to scene files, its operations to handlers and
// messages. REFLECT enters each component's class here before the program starts.
#pragma once

#include "engine/Json.h"
#include "engine/Object.h"
#include "engine/Reflect.h"

#include <cstddef>
#include <cstring>
#include <map>
#include <string>

namespace engine {

class FieldReader;

namespace detail {

// A pointer to a member of some class, with the code that uses it. Lighter to compile than a std::function,
// and there are thousands of them.
template <class Signature>
class MemberUse;
template <class Result, class... Args>
class MemberUse<Result(Args...)> {
public:
    template <class Pointer>
    MemberUse(Pointer member, Result (*use)(const void* member, Args...)) : use_(use) {
        static_assert(sizeof(Pointer) <= sizeof(member_));
        std::memcpy(member_, &member, sizeof(Pointer));
    }
    Result operator()(Args... args) const { return use_(member_, static_cast<Args>(args)...); }

private:
    alignas(void*) std::byte member_[2 * sizeof(void*)];
    Result (*use_)(const void*, Args...);
};

} // namespace detail

struct ComponentType {
    std::string name;
    const std::type_info* parent = nullptr; // the nearest base class that has names of its own
    Component& (*addTo)(Object&) = nullptr;

    using ReadField = detail::MemberUse<void(Component&, const Json&, FieldReader&)>;
    std::map<std::string, ReadField, std::less<>> fields;

    // Calls the operation with the value, or without one when it takes none. A plain number, flag or text is
    // converted to what the operation takes. False when the value does not fit, and then nothing was called.
    using Operation = detail::MemberUse<bool(Component&, const Value&)>;
    std::map<std::string, Operation, std::less<>> operations;

    // None when no class has that name.
    static const ComponentType* find(std::string_view name);
    // None for a class without REFLECT.
    static const ComponentType* of(const Component& component);
    // Whether it has that name or derives from a class that has it.
    bool isA(std::string_view className) const;

    // A class enters with its name, then with its members; a member hides that of a base class.
    static ComponentType& enter(const std::type_info& id, std::string_view name);
    void add(std::string_view member, ReadField field);
    void add(std::string_view member, Operation operation);
};

namespace detail {

// The number inside a value, whichever way it was written.
std::optional<double> numberIn(const Value& value);
// The text inside a value; none for any other kind.
std::optional<std::string> textIn(const Value& value);

template <class T>
std::optional<T> convertValue(const Value& value) {
    if (const T* same = std::any_cast<T>(&value)) return *same;
    if constexpr (std::is_same_v<T, Value>) {
        return std::optional<T>(std::in_place, value); // the receiver takes whatever comes
    } else if constexpr (std::is_enum_v<T>) {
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

template <class Pointer>
Pointer memberAt(const void* stored) {
    Pointer member;
    std::memcpy(&member, stored, sizeof(Pointer));
    return member;
}

template <class Class, class Pointer>
void readMember(const void* member, Component& component, const Json& json, FieldReader& reader) {
    readField(json, static_cast<Class&>(component).*memberAt<Pointer>(member), reader);
}

template <class... Args>
struct ArgumentOf {
    static_assert(sizeof...(Args) == 0, "an operation called by name takes one value or none");
    using type = void;
};
template <class Arg>
struct ArgumentOf<Arg> {
    using type = std::decay_t<Arg>;
};
template <class Result, class Owner, class... Args>
ArgumentOf<Args...> argumentOf(Result (Owner::*)(Args...));
template <class Result, class Owner, class... Args>
ArgumentOf<Args...> argumentOf(Result (Owner::*)(Args...) const);

template <class Class, class Pointer>
bool callMember(const void* member, Component& component, const Value& value) {
    using Argument = typename decltype(argumentOf(Pointer()))::type;
    auto& self = static_cast<Class&>(component);
    if constexpr (std::is_void_v<Argument>) {
        (self.*memberAt<Pointer>(member))();
    } else {
        const auto argument = convertValue<Argument>(value);
        if (!argument) return false;
        (self.*memberAt<Pointer>(member))(*argument);
    }
    return true;
}

template <class Class>
requires std::derived_from<Class, Component>
struct Registration<Class> {
    static bool enter(std::string_view name) {
        ComponentType& type = ComponentType::enter(typeid(Class), name);
        if constexpr (!std::is_void_v<typename Class::ReflectedParent>)
            type.parent = &typeid(typename Class::ReflectedParent);
        if constexpr (std::is_default_constructible_v<Class>)
            type.addTo = [](Object& object) -> Component& { return addComponent<Class>(object); };
        forEachMember<Class>([&type]<class Pointer>(const Member<Pointer>& member) {
            if constexpr (std::is_member_function_pointer_v<Pointer>)
                type.add(member.name, ComponentType::Operation(member.pointer, callMember<Class, Pointer>));
            else
                type.add(member.name, ComponentType::ReadField(member.pointer, readMember<Class, Pointer>));
        });
        return true;
    }
};

} // namespace detail
} // namespace engine

#include "engine/FieldReader.h"
