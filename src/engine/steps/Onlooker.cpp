/*
 * Walks the tree of objects to answer what can be seen and touched. find() gathers candidates by
 * path or by shown text and prefers one that isReachable() accepts. Visibility and reach are both
 * judged at one point, the middle of an object, so one whose middle is covered counts as covered.
 */
#include "engine/steps/Onlooker.h"

#include "engine/World.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/text/Characters.h"
#include "engine/text/Lettering.h"
#include "engine/text/Markup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Place.h"

namespace engine::Onlooker {
namespace {

// Without tags and line breaks.
std::string plain(const Lettering& text) {
    // Markup is resolved first, so a wanted text is compared with what is drawn and not with its
    // tags.
    std::string shown;
    for (const Character& character : charactersOf(text.text.get(), text.richText, false))
        if (character.kind == Character::Kind::Shown || character.kind == Character::Kind::Blank)
            appendCharacter(shown, character.code);
    return shown;
}

bool isSeen(const Object& object) {
    const Vec2 middle = screenPoint(object), screen = Screen::size();
    if (!object.isActive() || !Rect{0, 0, screen.x, screen.y}.contains(middle)) return false;
    // The walk begins at the parent: a CanvasGroup or Clip on the object itself is not asked. One
    // transparent group or one clip that leaves the middle out is enough to hide it.
    for (const Object* above = object.parent(); above; above = above->parent()) {
        if (const auto* group = above->get<CanvasGroup>(); group && group->alpha <= 0.f) return false;
        if (above->get<Clip>() && !above->rect().contains(localPoint(*above, middle))) return false;
    }
    return true;
}

bool isSeen(const Lettering& text) {
    return text.isEnabled() && text.color->a > 0 && isSeen(text.object());
}

// "400_010_*" stands for every name that begins so.
bool isCalled(const Object& object, std::string_view name) {
    // Without the star the whole name must match.
    if (!name.ends_with('*')) return object.name() == name;
    name.remove_suffix(1);
    return object.name().starts_with(name);
}

bool endsWith(const Object* object, std::string_view path) {
    for (; object; object = object->parent()) {
        // The path is eaten from its end while the walk goes up: for "title/touch" the object must
        // be called "touch" and its parent "title". What lies above that doesn't matter.
        const size_t slash = path.rfind('/'); // none: one name is left
        if (!isCalled(*object, path.substr(slash + 1))) return false;
        if (slash == path.npos) return true;
        path = path.substr(0, slash);
    }
    // The root was passed before the path was used up.
    return false;
}

void collect(Object& from, std::string_view path, std::vector<Object*>& found) {
    for (Object* child : from.children()) {
        // Nothing below an inactive object is looked at either.
        if (!child->isActive()) continue;
        // A match doesn't end the search, as further ones may lie below it; parents come before
        // their children.
        if (endsWith(child, path)) found.push_back(child);
        collect(*child, path, found);
    }
}

std::vector<Object*> withText(std::string_view wanted) {
    std::vector<Object*> whole, part;
    for (const Lettering* text : World::root().allBelow<Lettering>()) {
        if (!isSeen(*text)) continue;
        const std::string shown = plain(*text);
        if (shown == wanted)
            whole.push_back(&text->object());
        else if (shown.find(wanted) != shown.npos)
            part.push_back(&text->object());
    }
    // Exact texts go before those that merely contain the wanted one, so "OK" prefers a button
    // "OK" to a sentence with it.
    whole.insert(whole.end(), part.begin(), part.end());
    return whole;
}

bool isWithin(const Object* object, const Object& above) {
    while (object && object != &above) object = object->parent();
    return object != nullptr;
}

} // namespace

Object* find(std::string_view name) {
    std::vector<Object*> found;
    // The size is asked so that a lone quote, being both first and last, counts as a name.
    if (name.size() > 1 && name.front() == '"' && name.back() == '"')
        found = withText(name.substr(1, name.size() - 2));
    else
        collect(World::root(), name, found);
    for (Object* each : found)
        if (isReachable(*each)) return each;
    // Something that is there but covered is still returned. So a result doesn't mean that a
    // finger reaches it; callers that need this ask isReachable() as well.
    return found.empty() ? nullptr : found.front();
}

bool isReachable(const Object& object) {
    if (!Arrivals::isSeen(object)) return false;
    // Outside a canvas there are no graphics to compare with, so the first test decides alone.
    if (!object.getAbove<Canvas>()) return true;
    if (!isSeen(object)) return false;
    const auto graphics = Screen::graphicsAt(screenPoint(object));
    if (graphics.empty()) return false;
    // From the first graphic at that point the walk goes up to whatever takes presses or drags. It
    // may lie within the object, such as a button in a named panel, or around it, such as the
    // button around a named label.
    const Object* front = &graphics.front()->object();
    while (front && !front->get<PressTarget>() && !front->get<DragTarget>()) front = front->parent();
    return front && (isWithin(front, object) || isWithin(&object, *front));
}

std::string textOf(const Object& object) {
    // A field gives what was typed, not the first lettering below it.
    if (const auto* field = object.get<InputField>()) return field->text();
    const auto* text = object.getBelow<Lettering>();
    return text ? plain(*text) : "";
}

std::string everything() {
    std::string all;
    for (const Lettering* text : World::root().allBelow<Lettering>())
        if (isSeen(*text) && !text->text->empty()) all += (all.empty() ? "" : " | ") + plain(*text);
    return all;
}

} // namespace engine::Onlooker
