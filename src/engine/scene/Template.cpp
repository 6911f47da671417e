/*
 * Turns the expanded JSON of a scene or template into a tree of objects. A Template holds shared
 * JSON and a place for log lines; each make runs a Builder over it, which creates an object, sets
 * its place, adds its components, goes down into its children and then applies the short names.
 * The tree's top stays inactive until all of that is done, and is switched on last. Each object
 * remembers the JSON it came from, and copy builds from that again.
 */
#include "engine/scene/Template.h"

#include "engine/World.h"
#include "engine/draw/Image.h"
#include "engine/scene/Written.h"

namespace engine {
namespace {

// "top left" or [x, y]
Vec2 readPoint(const Json& json, FieldReader& reader) {
    // Each word sets just its own axis and the other stays in the middle: "top" gives (0.5, 1),
    // "bottom left" gives (0, 0).
    Vec2 point{0.5f, 0.5f};
    if (!json.isText()) {
        readField(json, point, reader);
        return point;
    }
    std::string_view words = json.asText();
    while (!words.empty()) {
        const std::string_view word = words.substr(0, words.find(' '));
        if (word == "top" || word == "bottom")
            point.y = word == "top";
        else if (word == "left" || word == "right")
            point.x = word == "right";
        else
            expect(word == "middle", "top, bottom, left, right or middle");
        // The last word has no space behind it, hence the min: for "top left" this removes 4
        // characters, then 4 again, where size + 1 would be 5.
        words.remove_prefix(std::min(word.size() + 1, words.size()));
    }
    return point;
}

void readAnchors(Object& object, const Json& json, FieldReader& reader) {
    const Json *anchor = json.find("anchor"), *stretch = json.find("stretch");
    if (!anchor && !stretch) return;
    // Without a stretch both anchors are the same point. A stretch pulls them apart on its axis
    // and keeps the other: "top" with "x" gives (0, 1) and (1, 1).
    Vec2 min = anchor ? readPoint(*anchor, reader) : Vec2{0.5f, 0.5f}, max = min;
    if (stretch) {
        const std::string& way = stretch->asText();
        expect(way == "x" || way == "y" || way == "both", "\"x\", \"y\" or \"both\"");
        if (way != "y") min.x = 0, max.x = 1;
        if (way != "x") min.y = 0, max.y = 1;
    }
    object.setAnchors(min, max);
}

void readSize(Object& object, const Json& json, FieldReader& reader) {
    const Json* written = json.find("size");
    if (!written) return;
    Vec2 size;
    readField(*written, size, reader);
    // Needs the anchors, so readAnchors has to run before. With a parent 750 wide and stretch "x",
    // a written width of -40 becomes 710; where the anchors coincide nothing is added and the
    // written number is the size itself.
    const Vec2 grown = object.parent()->size() * (object.anchorMax() - object.anchorMin());
    object.setSize(size + grown);
}

void readPlace(Object& object, const Json& json, FieldReader& reader) {
    readAnchors(object, json, reader);
    readSize(object, json, reader);
    if (const Json* pivot = json.find("pivot")) object.setPivot(readPoint(*pivot, reader));
    if (const Json* at = json.find("at")) {
        Vec3 position;
        readField(*at, position, reader);
        object.setPosition(position);
    }
    if (const Json* scale = json.find("scale")) {
        // One number scales all three axes alike, while a list of two leaves the depth at 1: 2
        // gives (2, 2, 2), and [2, 3] gives (2, 3, 1).
        const float all = float(scale->asNumber());
        Vec3 each{all, all, all};
        if (!scale->isNumber()) {
            readField(*scale, each, reader);
            if (scale->items().size() == 2) each.z = 1;
        }
        object.setScale(each);
    }
    if (const Json* turn = json.find("turn")) {
        // A single number turns about z, so 90 means (0, 0, 90).
        Vec3 degrees{0, 0, float(turn->asNumber())};
        if (!turn->isNumber()) readField(*turn, degrees, reader);
        object.setRotation(degrees);
    }
    if (const Json* layer = json.find("layer")) {
        int number = 0;
        readField(*layer, number, reader);
        object.setLayer(number);
    }
}

bool readFlag(const Json& json) {
    expect(json.kind() == Json::Kind::Bool, "true or false");
    return json.asBool();
}

// What is no flag counts as not written.
bool isActive(const Json& written) {
    const Json& active = written["active"];
    return active.kind() != Json::Kind::Bool || active.asBool();
}

// The names that the Builder handles itself. A name that is neither here nor among the shorts is
// taken for a component's class, so a new property has to be added to one of them. `use` needs no
// entry, as expandWritten leaves it out.
constexpr std::string_view placeNames[] = {
    "name", "at", "size", "anchor", "stretch", "pivot", "scale", "turn", "active", "layer", "children"};

// What nearly every object sets has a short name: one field of one component.
struct Short {
    std::string_view name, component, field;
    std::string_view added; // the component that it brings when there is none
    bool below;             // the component may be on an object below
};
// The class looked for and the one added may differ: "text" accepts a Lettering on the object or
// below it, but adds a Text to the object itself when there is none.
constexpr Short shorts[] = {{"text", "Lettering", "text", "Text", true},
    {"image", "Image", "sprite", "Image", false}, {"click", "Button", "click", "Button", false}};

bool isShort(std::string_view name) {
    return std::ranges::find(shorts, name, &Short::name) != std::end(shorts);
}

// Searches depth first: the object's own components, then the whole tree below its first child
// before the second child is looked at. So the first match in drawing order wins.
Component* findKind(const Object& object, std::string_view className, bool below) {
    for (Component* component : object.components()) {
        const ComponentType* type = ComponentType::of(*component);
        if (type && type->isA(className)) return component;
    }
    if (below)
        for (const Object* child : object.children())
            if (Component* found = findKind(*child, className, true)) return found;
    return nullptr;
}

// Makes everything inactive, so that no hook runs before the whole tree stands.
class Builder {
public:
    explicit Builder(Object& parent, std::string place) : reader_(parent) {
        reader_.place = std::move(place);
    }

    // The reader is finished once, after the last object, when all that the tree contains exists.
    // The top is built inactive whatever its JSON says; Template::make decides about it
    // afterwards.
    Object& build(std::shared_ptr<const Json> json, Object& parent) {
        Object& top = buildBelow(json, parent, false);
        reader_.finish();
        return top;
    }

private:
    // The order matters: the place comes first, because the children's sizes are worked out from
    // this object's size, and the short names come last, because they look for components here and
    // below.
    Object& buildBelow(const std::shared_ptr<const Json>& json, Object& parent, bool active) {
        const Json& written = *json;
        Object& object = Object::create(written["name"].asText(), &parent);
        object.setActive(active);
        // Kept so that copy can build the object again.
        object.source = json;
        step(object, "place", [&] { readPlace(object, written, reader_); });
        // Read just to get a log line for a value that is no flag; the value itself comes from
        // isActive, which counts such a one as not written.
        if (const Json* flag = written.find("active")) step(object, "active", [&] { readFlag(*flag); });
        for (const auto& [name, value] : written.members())
            if (std::ranges::find(placeNames, name) == std::end(placeNames) && !isShort(name))
                step(object, name, [&, &name = name, &value = value] { addComponent(object, name, value); });
        // The pointer to a child shares ownership of the whole JSON, so an object's source stays
        // valid for as long as the object holds it, even after the files are forgotten.
        for (const Json& child : written["children"].items())
            buildBelow({json, &child}, object, isActive(child));
        // Runs after the components and children, so that a short name sets an existing component
        // instead of adding a second one. The order is that of the table, not that of the file.
        for (const Short& each : shorts)
            if (const Json* value = written.find(each.name))
                step(object, each.name, [&] { setShort(object, written, each, *value); });
        return object;
    }

    // Confines an error to one step: it is logged with the object and the step's name, and
    // building goes on with the next. The reader is pointed at the object anew each time, since
    // building a child has moved it elsewhere.
    template <class Step>
    void step(Object& object, std::string_view what, Step&& step) {
        reader_.setAt(object);
        try {
            step();
        } catch (...) {
            logCaught(reader_.here() + ", " + std::string(what));
        }
    }

    void addComponent(Object& object, const std::string& name, const Json& fields) {
        const ComponentType* type = ComponentType::find(name);
        // Thrown to the step around it, so an unknown class costs one log line and the object goes
        // without that component.
        if (!type || !type->addTo) throw std::runtime_error("no such component");
        Component& component = type->addTo(object);
        // Each field is a step of its own inside the component's step, so one bad value leaves the
        // other fields to be set.
        for (const auto& [field, value] : fields.members())
            if (field == "enabled")
                step(object, name + ".enabled",
                    [&, &value = value] { component.setEnabled(readFlag(value)); });
            else
                step(object, name + "." + field,
                    [&, &field = field, &value = value] { setField(component, field, value); });
    }

    void setField(Component& component, std::string_view field, const Json& value) {
        const auto& fields = ComponentType::of(component)->fields;
        // The fields are looked up by the component's actual type, which for a short name can be
        // another class than the one in the table.
        const auto read = fields.find(field);
        if (read == fields.end()) throw std::runtime_error("no such field");
        read->second(component, value, reader_);
    }

    void setShort(Object& object, const Json& written, const Short& wanted, const Json& value) {
        Component* component = findKind(object, wanted.component, wanted.below);
        if (!component) {
            const ComponentType* type = ComponentType::find(wanted.added);
            if (!type) throw std::runtime_error("no such component");
            component = &type->addTo(object);
        }
        setField(*component, wanted.field, value);
        // A picture without a written size has its own.
        auto* image = dynamic_cast<Image*>(component);
        // The size was set by readPlace before, so the picture's own size must not replace one
        // that was written or that follows from a stretch.
        if (image && !written.find("size") && !written.find("stretch")) image->setNativeSize();
    }

    FieldReader reader_;
};

} // namespace

Template::Template(std::string_view name) : Template(fromFile(templatePath(name))) {}

Template Template::fromFile(const std::string& path) {
    Template read;
    // Null when the file is missing or broken, which makes the template empty.
    read.json_ = readWritten(path);
    read.place_ = "resources/" + path;
    return read;
}

Template Template::fromJson(const Json& json, std::string place) {
    Template read;
    // Has to come before the move below, as it still uses the place for its log lines.
    read.json_ = std::make_shared<const Json>(expandWritten(json, place));
    read.place_ = std::move(place);
    return read;
}

Object* Template::make(Object* parent) const {
    return make(parent, std::nullopt, std::nullopt);
}
Object* Template::make(Object* parent, Vec3 position) const {
    return make(parent, position, std::nullopt);
}
Object* Template::make(Object* parent, Vec3 position, bool active) const {
    return make(parent, std::optional(position), std::optional(active));
}

// Does the work for the public overloads. No position means the written one, and no activity means
// the template's own flag. Activity is set last, so that hooks find the object where it belongs.
Object* Template::make(Object* parent, std::optional<Vec3> position, std::optional<bool> active) const {
    if (!json_) return nullptr;
    if (!parent) parent = &World::home();
    Object& made = Builder(*parent, place_).build(json_, *parent);
    if (position) made.setPosition(*position);
    made.setActive(active.value_or(isActive(*json_)));
    return &made;
}

void Template::forgetFiles() {
    forgetWritten();
}

// Builds from the source, not from the live object: fields that were changed after it was made
// start again as written, and so do the children. What is set below is taken over from the
// original's present state.
Object* copy(const Object& original, Object* parent) {
    if (!original.source) {
        logError(original.path() + ": only objects from scene and template files can be copied");
        return nullptr;
    }
    Template same;
    same.json_ = original.source;
    same.place_ = "copy of " + original.path();
    // Made inactive, so that name, anchors, size and the rest are in place before the original's
    // own flag is applied at the end.
    Object* made = same.make(parent, original.position(), false);
    made->setName(original.name());
    made->setAnchors(original.anchorMin(), original.anchorMax());
    made->setPivot(original.pivot());
    // Replaces the size that the build worked out from the new parent.
    made->setSize(original.size());
    made->setScale(original.scale());
    made->setRotation(original.rotation());
    made->setActive(original.isActiveSelf());
    return made;
}

void readField(const Json& json, Template& field, FieldReader& reader) {
    expect(json.isText() || json.isObject(), "a template's name, or the template itself");
    // A text names a file in templates; an object is expanded on the spot and reports errors under
    // the place of the file around it.
    field = json.isText() ? Template(json.asText()) : Template::fromJson(json, reader.place);
}

} // namespace engine
