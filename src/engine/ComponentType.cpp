/*
 * Holds one record for each component class that enters, reachable by its type and by its name.
 * enter makes the record and add fills it; afterwards scene files and handlers look classes up
 * with find, of and isA. numberIn and textIn open a Value so that it can be converted before an
 * operation is called with it.
 */
#include "engine/ComponentType.h"

#include "engine/Numbers.h"

#include <typeindex>
#include <unordered_map>

namespace engine {
namespace {

// byName points into byClass, which works because an unordered_map leaves its elements in place
// when it grows.
struct Registry {
    std::unordered_map<std::type_index, ComponentType> byClass;
    std::map<std::string, const ComponentType*, std::less<>> byName;
};

// Made at the first call, so classes can enter during static initialisation, whichever source file
// comes first.
Registry& registry() {
    static Registry all;
    return all;
}

} // namespace

const ComponentType* ComponentType::find(std::string_view name) {
    const auto& types = registry().byName;
    const auto found = types.find(name);
    return found == types.end() ? nullptr : found->second;
}

const ComponentType* ComponentType::of(const Component& component) {
    const auto& types = registry().byClass;
    // typeid gives the object's actual class, so a class that has not entered gives none, even if
    // its base class has.
    const auto found = types.find(typeid(component));
    return found == types.end() ? nullptr : &found->second;
}

bool ComponentType::isA(std::string_view className) const {
    const auto& types = registry().byClass;
    for (const ComponentType* type = this; type;) {
        if (type->name == className) return true;
        // The parent is looked up only now, so a base class may enter after those derived from it.
        // One that never entered ends the climb.
        const auto above = type->parent ? types.find(*type->parent) : types.end();
        type = above == types.end() ? nullptr : &above->second;
    }
    return false;
}

ComponentType& ComponentType::enter(const std::type_info& id, std::string_view name) {
    ComponentType& type = registry().byClass[id];
    type.name = name;
    registry().byName.emplace(type.name, &type);
    return type;
}

// The last one added under a name stays, so a base class's members must be added before those that
// are to hide them.
void ComponentType::add(std::string_view member, ReadField field) {
    fields.insert_or_assign(std::string(member), field);
}

void ComponentType::add(std::string_view member, Operation operation) {
    operations.insert_or_assign(std::string(member), operation);
}

namespace detail {

std::optional<double> numberIn(const Value& value) {
    // any_cast matches the exact type alone, hence a line for each. Texts are tried last: "true"
    // gives 1, "false" gives 0, and others are parsed as numbers.
    if (const auto* number = std::any_cast<int>(&value)) return *number;
    if (const auto* number = std::any_cast<double>(&value)) return *number;
    if (const auto* number = std::any_cast<float>(&value)) return *number;
    if (const auto* number = std::any_cast<int64_t>(&value)) return double(*number);
    if (const auto* flag = std::any_cast<bool>(&value)) return *flag;
    const auto text = textIn(value);
    if (!text) return std::nullopt;
    if (*text == "true" || *text == "false") return *text == "true";
    return parseNumber<double>(*text);
}

std::optional<std::string> textIn(const Value& value) {
    if (const auto* text = std::any_cast<std::string>(&value)) return *text;
    if (const auto* text = std::any_cast<const char*>(&value)) return *text;
    return std::nullopt;
}

} // namespace detail
} // namespace engine
