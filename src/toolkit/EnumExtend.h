#pragma once

#include <string>
#include <string_view>

// Values that belong to the members of an enumeration. An enumeration has them when a function
//
//     constexpr FileNameAttribute attributeOf(SE);
//
// stands beside it.
struct EnumValueAttribute {
    std::string_view str;
    int intNum = 0;
    float floatNum = 0;
};

struct FileNameAttribute : EnumValueAttribute {
    constexpr FileNameAttribute(std::string_view name = {}) : EnumValueAttribute{name} {}
};

// The values of one member; empty and 0 where it has none of that kind.
namespace EnumExtend {

template <class Attribute, class Enum>
constexpr Attribute get(Enum value) {
    if constexpr (requires { requires std::is_same_v<decltype(attributeOf(value)), Attribute>; })
        return attributeOf(value);
    else
        return {};
}

template <class Attribute, class Enum>
std::string GetAttributeString(Enum value) {
    return std::string(get<Attribute>(value).str);
}
template <class Attribute, class Enum>
int GetAttributeInt(Enum value) {
    return get<Attribute>(value).intNum;
}
template <class Attribute, class Enum>
float GetAttributeFloat(Enum value) {
    return get<Attribute>(value).floatNum;
}

} // namespace EnumExtend
