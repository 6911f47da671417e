// One list of names for each class and enumeration:
//
//     class CFooter : public Vel::Action {
//         ...
//         REFLECT(CFooter, highlight, Select)
//     };
//     enum class Ease { LINEAR, SIN_IN };
//     REFLECT_ENUM(Ease, LINEAR, SIN_IN)
//
// It serves the JSON record mapper, the fields of scene files, handlers and messages by name, and the names
// of enumerations. The names of a base class come before those of the class. Everything that is listed must
// be public in the class or reachable from it.
#pragma once

#include "engine/Numbers.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

template <class Pointer>
struct Member {
    std::string_view name;
    Pointer pointer; // to a field or an operation
};

namespace detail {

// The class that REFLECT named last among the bases; void when there is none.
template <class Class, class = void>
struct ReflectedBase {
    using type = void;
};
template <class Class>
struct ReflectedBase<Class, std::void_t<typename Class::ReflectedSelf>> {
    using type = typename Class::ReflectedSelf;
};

// Runs once for each reflected class at the start of the program; components enter their registry here.
template <class Class>
struct Registration {
    static bool enter(std::string_view) { return true; }
};
template <class Class>
bool enter() {
    return Registration<Class>::enter(Class::reflectedName);
}
template <class Class>
inline bool isEntered = enter<Class>();

// To compile that in each source that sees the class would nearly double the time of a build. So a class in a
// header is left to one source, which the build writes for each folder of src/: it names the folder in
// ENGINE_ENTERED_FOLDER and includes its headers.
constexpr bool isEnteredHere(std::string_view file, std::string_view folder) {
    if (!file.ends_with(".h")) return true;
    return !folder.empty() && file.substr(0, file.rfind('/')).ends_with(folder);
}
template <class Class, bool isHere>
constexpr bool enterAtStart() {
    if constexpr (isHere) static_cast<void>(&isEntered<Class>);
    return true;
}

} // namespace detail

template <class Class>
concept Reflected = requires {
    typename Class::ReflectedParent;
};

// Calls visit(Member) for each name of the class, those of its bases first.
template <class Class, class Visit>
constexpr void forEachMember(Visit&& visit) {
    if constexpr (Reflected<Class>) {
        if constexpr (!std::is_void_v<typename Class::ReflectedParent>)
            forEachMember<typename Class::ReflectedParent>(visit);
        Class::visitReflected(visit);
    }
}

template <class Enum>
concept NamedEnum = std::is_enum_v<Enum> && requires(Enum value) {
    reflectedEnum(value);
};

// The member's name; empty for a value without one.
template <NamedEnum Enum>
constexpr std::string_view enumName(Enum value) {
    for (const auto& [name, member] : reflectedEnum(value))
        if (member == value) return name;
    return {};
}

inline bool sameIgnoringCase(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    if (a.size() != b.size()) return false;
    for (size_t i = 0; i < a.size(); ++i)
        if (lower(a[i]) != lower(b[i])) return false;
    return true;
}

enum class Case { Exact, Ignored };

// The value that a text names, by the member's name or as a decimal number.
template <NamedEnum Enum>
std::optional<Enum> enumValue(std::string_view text, Case letters = Case::Exact) {
    for (const auto& [name, member] : reflectedEnum(Enum{}))
        if (letters == Case::Exact ? name == text : sameIgnoringCase(name, text)) return member;
    const auto number = parseNumber<std::underlying_type_t<Enum>>(text);
    return number ? std::optional(Enum(*number)) : std::nullopt;
}

} // namespace engine

#ifndef ENGINE_ENTERED_FOLDER
#define ENGINE_ENTERED_FOLDER ""
#endif

// The preprocessor's way to say "for each": up to 342 names.
#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(step, Class, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_NEXT(step, Class, __VA_ARGS__)))
#define ENGINE_EACH_NEXT(step, Class, name, ...)                                                             \
    step(Class, name) __VA_OPT__(, ENGINE_EACH_AGAIN ENGINE_PARENS(step, Class, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_NEXT

#define ENGINE_VISIT(Class, name) visit(::engine::Member<decltype(&Class::name)>{#name, &Class::name})
#define ENGINE_ENUM_MEMBER(Enum, name)                                                                       \
    std::pair<std::string_view, Enum> {                                                                      \
#name, Enum::name                                                                                    \
    }

// The static_assert holds always, and is there for its side effect: it enters the class in the registry of
// components. For a class in a header only the build's sources do that, so a component's header must lie in src/.
#define REFLECT(Class, ...)                                                                                  \
public:                                                                                                      \
    using ReflectedParent = typename ::engine::detail::ReflectedBase<Class>::type;                           \
    using ReflectedSelf = Class;                                                                             \
    template <class Visit>                                                                                   \
    static constexpr void visitReflected(Visit&& visit) {                                                    \
        static_cast<void>(visit);                                                                            \
        __VA_OPT__(ENGINE_EACH(ENGINE_VISIT, Class, __VA_ARGS__);)                                           \
    }                                                                                                        \
    static constexpr std::string_view reflectedName = #Class;                                                \
    static_assert(::engine::detail::enterAtStart<Class,                                                      \
        ::engine::detail::isEnteredHere(__FILE__, ENGINE_ENTERED_FOLDER)>());

// Beside an enumeration at namespace level.
#define REFLECT_ENUM(Enum, ...)                                                                              \
    constexpr auto reflectedEnum(Enum) {                                                                     \
        return std::array{ENGINE_EACH(ENGINE_ENUM_MEMBER, Enum, __VA_ARGS__)};                               \
    }

// Inside the class that holds the enumeration.
#define REFLECT_NESTED_ENUM(Enum, ...) friend REFLECT_ENUM(Enum, __VA_ARGS__)
