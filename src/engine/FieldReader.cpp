/*
 * Makes objects, handlers, vectors and colours out of what a scene file writes as text and arrays.
 * What does not fit throws. Steps put off with later run in finish, each from the object at which
 * it was put off. A handler finds its object by path and its operation through ComponentType while
 * reading, so that a wrong name shows then and not at the first call.
 */
#include "engine/FieldReader.h"

#include "engine/Object.h"
#include "engine/World.h"

namespace engine {

void expect(bool holds, const char* what) {
    if (!holds) throw std::runtime_error(std::string("expected ") + what);
}

void FieldReader::later(std::function<void(FieldReader&)> step) {
    later_.emplace_back(at_, std::move(step));
}

void FieldReader::finish() {
    // Each step is caught by itself, so one that fails is logged and the others still run.
    for (auto& [object, step] : later_) {
        at_ = object;
        try {
            step(*this);
        } catch (...) {
            logCaught(here());
        }
    }
    later_.clear();
}

// A leading "/" starts from the topmost object below the world's root, and each ".." goes up one
// level. A plain path is tried from the current object, then from each parent in turn, so the
// nearest match wins. After ".." only the place reached is searched: "../../Bar" looks for "Bar"
// two levels up and nowhere else.
Object& FieldReader::find(std::string_view path) const {
    Object* from = at_;
    if (path.starts_with('/')) {
        while (from->parent() && from->parent() != &World::root()) from = from->parent();
        path.remove_prefix(1);
    }
    bool upwards = false;
    for (; from && path.starts_with(".."); upwards = true) {
        from = from->parent();
        path.remove_prefix(path.size() > 2 ? 3 : 2);
    }
    if (from && path.empty()) return *from;
    for (Object* each = from; each; each = upwards ? nullptr : each->parent())
        if (Object* found = each->find(path)) return *found;
    throw std::runtime_error("no object \"" + std::string(path) + "\"");
}

std::function<void(const Value&)> FieldReader::handler(const Json& json) const {
    expect(json.isText(), "a handler such as \"Class.Operation\"");
    std::string_view text = json.asText();
    Object* from = at_;
    // Only a colon before the first blank ends a path, so the one in "Label.set 12:30" belongs to
    // the value.
    if (const size_t colon = text.find(':'); colon < text.find(' ')) {
        from = &find(text.substr(0, colon));
        text.remove_prefix(colon + 1);
    }
    Value fixed;
    if (const size_t blank = text.find(' '); blank != text.npos) {
        // Kept as text, blanks and all; the operation's own type decides at the call what becomes
        // of it. Without it, the caller's value is passed on.
        fixed = std::string(text.substr(blank + 1));
        text = text.substr(0, blank);
    }
    // The last dot counts, so a class name may contain dots itself.
    const size_t dot = text.rfind('.');
    expect(dot != text.npos, "a handler such as \"Class.Operation\"");
    const std::string_view className = text.substr(0, dot), name = text.substr(dot + 1);

    for (Object* object = from; object; object = object->parent())
        for (Component* component : object->components()) {
            const ComponentType* type = ComponentType::of(*component);
            // A derived class will do. The first component that fits settles it: if it lacks the
            // operation, that is an error, and the search does not go on upwards.
            if (!type || !type->isA(className)) continue;
            const auto operation = type->operations.find(name);
            if (operation == type->operations.end())
                throw std::runtime_error(type->name + " has no operation \"" + std::string(name) + "\"");
            // The Ref makes the handler do nothing once the component is destroyed. The pointer to
            // the operation stays good, since a map does not move its entries.
            return [target = Ref(component), call = &operation->second, fixed, said = json.asText()](
                       const Value& value) {
                if (target && !(*call)(*target, fixed.has_value() ? fixed : value))
                    logError("handler \"" + said + "\" got a value that it does not take");
            };
        }
    throw std::runtime_error("nothing here has the component " + std::string(className));
}

void readField(const Json& json, Vec2& field, FieldReader&) {
    expect(json.isArray() && json.items().size() == 2, "[x, y]");
    field = {float(json.items()[0].asNumber()), float(json.items()[1].asNumber())};
}

void readField(const Json& json, Vec3& field, FieldReader&) {
    const auto& items = json.items();
    // With two numbers, z becomes 0.
    expect(items.size() == 2 || items.size() == 3, "[x, y] or [x, y, z]");
    field = {float(items[0].asNumber()), float(items[1].asNumber()),
        items.size() == 3 ? float(items[2].asNumber()) : 0};
}

void readField(const Json& json, Color& field, FieldReader&) {
    if (json.isArray()) {
        expect(json.items().size() == 4, "[r, g, b, a]");
        const auto part = [&](int i) { return float(json.items()[i].asNumber()); };
        field = {part(0), part(1), part(2), part(3)};
        return;
    }
    const auto color = parseColor(json.asText());
    expect(color.has_value(), "a colour such as \"#ffcc00\"");
    field = *color;
}

std::optional<Color> parseColor(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    uint32_t hex = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), hex, 16);
    // The digits must reach the end of the text, so "#12345g" is refused.
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    // With nine characters the last two digits are the alpha: "#ffcc0080" gives ffcc00 and 128 /
    // 255, about half.
    return text.size() == 7 ? Color::rgb(hex) : Color::rgb(hex >> 8, (hex & 255) / 255.f);
}

} // namespace engine
