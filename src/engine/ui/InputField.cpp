/*
 * Edits a line of UTF-8 text for the field that has the focus. Each frame that field takes over
 * the input method's composition and the waiting strokes; insert() and press() turn the strokes
 * into a new text for setText(), which cleans, cuts and stores it, redraws and then tells the
 * listeners. The caret is a byte offset that has to rest on the start of a character. The
 * composition is drawn at the caret but kept apart from the text, and end() inserts what is left
 * of it.
 */
#include "engine/ui/InputField.h"

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/text/Characters.h"
#include "engine/text/Markup.h"
#include "engine/touch/Input.h"
#include "engine/ui/Place.h"

#include <SDL.h>
#include <algorithm>

namespace engine {
namespace {

bool isControl(char byte) {
    return uint8_t(byte) < ' ' || byte == '\x7f';
}

// UTF-8 marks the bytes that continue a character with the top bits 10: of é, C3 A9, only C3 is a
// start.
bool isStart(char byte) {
    return (byte & 0xC0) != 0x80;
}

size_t after(std::string_view text, size_t at) {
    return at + firstCharacters(text.substr(at), 1).size();
}

// From the end of "aé", 3 bytes, it steps back over A9 to C3 and returns 1; at 0 it stays.
size_t before(std::string_view text, size_t at) {
    if (at > 0) --at;
    while (at > 0 && !isStart(text[at])) --at;
    return at;
}

// Takes a character off the text and tells how many UTF-16 units it has.
int takeUnits(std::string_view& text) {
    return takeCharacter(text) > 0xFFFF ? 2 : 1;
}

int units(std::string_view text) {
    int count = 0;
    while (!text.empty()) count += takeUnits(text);
    return count;
}

// How many bytes of the text fit into so many UTF-16 units.
size_t fitting(std::string_view text, int units) {
    std::string_view rest = text;
    // rest stays one character behind next, so the one that no longer fits is not counted. For an
    // a and an emoji with 2 units, the a leaves 1, the emoji brings it to -1, and 1 byte fits. A
    // negative number of units gives 0.
    for (std::string_view next = text; !next.empty(); rest = next)
        if ((units -= takeUnits(next)) < 0) break;
    return text.size() - rest.size();
}

// Without the characters that no font has: nobody could read them.
std::string legible(std::string_view text, const Font& font) {
    std::string shown;
    while (!text.empty())
        if (const char32_t character = takeCharacter(text); font.has(character))
            appendCharacter(shown, character);
    return shown;
}

std::string plain(std::string_view text) {
    std::string written;
    while (!text.empty()) {
        char32_t character = takeCharacter(text);
        // The full-width signs stand in the order of ASCII, so one distance serves them all: Ａ,
        // U+FF21, less 0xFEE0 is A, 0x41.
        if (character >= U'！' && character <= U'～') character -= U'！' - U'!';
        if (character == U'−' || character == U'ー') character = '-'; // both come from the key of the hyphen
        appendCharacter(written, character);
    }
    return written;
}

float widthOf(const Text& label, std::string_view text) {
    float width = 0;
    for (const Character& character : charactersOf(text, false, label.bold))
        width += label.font->advance(character.code, label.bold);
    return width * label.fontSize;
}

} // namespace

void InputField::setText(std::string text) {
    // Control characters go first, or they would use up the limit.
    std::erase_if(text, isControl);
    if (limit > 0) text.resize(fitting(text, limit));
    caretAt_ = std::min(caretAt_, text.size());
    if (text == text_) return;
    text_ = std::move(text);
    isMarked_ = false;
    while (caretAt_ < text_.size() && !isStart(text_[caretAt_])) --caretAt_;
    if (!hasFocus_) caretAt_ = text_.size();
    show();
    // Last, because a listener may call setText() again: text and caret are settled by now.
    changed(text_);
}

void InputField::moveCaretToEnd() {
    caretAt_ = text_.size();
    show();
}

// Where the input method may show its proposals. A field may slide, or grow with its dialog.
static void tellPlace(const Object& field) {
    static SDL_Rect told{};
    const Canvas* canvas = field.getAbove<Canvas>();
    if (!canvas) return;
    const Vec2 middle = screenPoint(field), half = field.size() * (canvas->view().scale / 2);
    // The first corner is the upper left one, where SDL's rectangle begins; y grows upward here
    // and downward in the window.
    const Vec2 from = Screen::toWindow(middle + half * Vec2{-1, 1}),
               to = Screen::toWindow(middle + half * Vec2{1, -1});
    const SDL_Rect area{int(from.x), int(from.y), int(to.x - from.x), int(to.y - from.y)};
    if (!SDL_RectEquals(&area, &told)) SDL_SetTextInputRect(&(told = area));
}

void InputField::focus() {
    if (hasFocus_ || !isUsable()) return;
    // The other field's end() stops the text input, so it has to come before this one starts it.
    if (const Object* other = selectedObject())
        if (auto* field = other->get<InputField>()) field->end();
    hasFocus_ = true;
    caretAt_ = text_.size();
    blink_ = 0;
    // frame() ends a field whose object is not the selected one.
    selectObject(&object());
    SDL_StartTextInput();
    show();
}

void InputField::end() {
    if (!hasFocus_) return;
    hasFocus_ = isMarked_ = false;
    // Emptied before the insertion, or show() would draw the composition twice.
    insert(std::exchange(composed_, {})); // the player sees it in the field already
    Input::forgetComposed();
    SDL_StopTextInput();
    show();
    ended(text_);
}

void InputField::pointerClick(const PointerEvent& event) {
    focus();
    // placeAt() measures the text alone, so it would miss while a composition stands in the label.
    if (!hasFocus_ || !label || !composed_.empty()) return;
    if (event.isSecond) return press(SDLK_SELECT);
    caretAt_ = placeAt(event.position);
    isMarked_ = false;
    blink_ = 0;
    placeCaret();
}

// Between the characters that are nearest.
size_t InputField::placeAt(Vec2 screen) const {
    const float x = localPoint(label->object(), screen).x - label->object().rect().x;
    const auto widthTo = [&](size_t end) { return widthOf(*label, std::string_view(text_).substr(0, end)); };
    size_t at = 0;
    // The middle of each character decides. With characters 10 wide, x = 14 is past the first
    // middle, 5, but not the second, 15: the caret goes to 1.
    for (size_t next; at < text_.size(); at = next) {
        next = after(text_, at);
        if (x < (widthTo(at) + widthTo(next)) / 2) break;
    }
    return at;
}

void InputField::submit() {
    if (!hasFocus_) return focus();
    if (!Input::composed().empty()) return; // the key belongs to the input method
    // Strokes that came before this key still belong to the text.
    edit();
    end();
}

void InputField::hidden() {
    end();
    Selectable::hidden();
}

void InputField::frame() {
    if (!hasFocus_) return;
    // Before the selection is checked, so that what was typed before the field was left is not
    // lost.
    edit();
    if (selectedObject() != &object()) return end();
    tellPlace(object());
    blink_ = std::fmod(blink_ + Time::frameStep(), 1.f);
    if (caret) caret->setActive(isMarked_ || blink_ < 0.5f);
}

void InputField::edit() {
    if (composed_ != Input::composed()) {
        composed_ = Input::composed();
        // A composition replaces a marked text as soon as it begins, not when it is finished.
        if (isMarked_) setText({});
        show();
    }
    while (const auto stroke = Input::takeStroke()) {
        // With no other field to go to, Tab ends up in press(), which ignores it.
        InputField* const field = stroke->key == SDLK_TAB ? next() : nullptr;
        if (field) { // the rest is meant for that one
            field->focus();
            return field->edit();
        }
        stroke->key ? press(stroke->key) : insert(stroke->text);
    }
}

// The next one that a finger would reach; the first after the last.
InputField* InputField::next() const {
    auto fields = World::root().allBelow<InputField>();
    const auto own = std::ranges::find(fields, this);
    // Of A, B, C, seen from B, the order becomes C, A, B. A field that finds only itself keeps the
    // focus, since focus() then does nothing.
    std::rotate(fields.begin(), own + 1, fields.end()); // this one comes last
    const auto found = std::ranges::find_if(fields, [](const InputField* field) {
        return field->isUsable() && pressTargetOver(field->object()) == &field->object();
    });
    return found != fields.end() ? *found : nullptr;
}

void InputField::insert(std::string typed) {
    std::erase_if(typed, isControl);
    if (isPlain) typed = plain(typed);
    if (label) typed = legible(typed, *label->font);
    if (typed.empty()) return;
    // Only now that something is left to insert, or a stroke without legible characters would wipe
    // the marked text.
    if (isMarked_) setText({});
    // Cut here, because setText() would cut the end of the whole text instead. With limit 5, "xy"
    // typed before "abcd" has 1 unit left and gives "xabcd".
    if (limit > 0) typed.resize(fitting(typed, limit - units(text_)));
    std::string text = text_;
    text.insert(caretAt_, typed);
    caretAt_ += typed.size();
    setText(std::move(text));
}

void InputField::press(int key) {
    std::string text = text_;
    if (isMarked_ && (key == SDLK_BACKSPACE || key == SDLK_DELETE)) return setText({});
    switch (key) {
    case SDLK_LEFT: caretAt_ = isMarked_ ? 0 : before(text_, caretAt_); break;
    case SDLK_RIGHT: caretAt_ = after(text_, caretAt_); break;
    case SDLK_HOME: caretAt_ = 0; break;
    case SDLK_END:
    case SDLK_SELECT: caretAt_ = text_.size(); break;
    case SDLK_BACKSPACE: {
        const size_t from = before(text, caretAt_);
        text.erase(from, caretAt_ - from);
        caretAt_ = from;
        return setText(std::move(text));
    }
    case SDLK_DELETE: text.erase(caretAt_, after(text, caretAt_) - caretAt_); return setText(std::move(text));
    default: return;
    }
    // Every key handled up to here takes the mark away, except the one that sets it; an empty text
    // can't be marked.
    isMarked_ = key == SDLK_SELECT && !text_.empty();
    blink_ = 0;
    placeCaret();
}

void InputField::show() {
    if (placeholder) placeholder->setActive(text_.empty() && composed_.empty());
    if (caret) caret->setActive(hasFocus_);
    if (!label) return;
    // What the player types must not be read as markup.
    label->richText = false;
    label->wraps = false;
    label->text = text_.substr(0, caretAt_) + composed_ + text_.substr(caretAt_);
    placeCaret();
}

// A long text is pushed to the left until the caret is seen.
void InputField::placeCaret() {
    if (!label) return;
    Object& line = label->object();
    const float x = widthOf(*label, text_.substr(0, caretAt_) + composed_);
    if (caret) {
        // Kept from the first time, because marking stretches the caret over the whole text.
        if (!caretWidth_) caretWidth_ = caret->size().x;
        caret->setAnchors({0, 0.5f}, {0, 0.5f});
        caret->setPosition({isMarked_ ? x / 2 : x, 0});
        caret->setSize({isMarked_ ? x : *caretWidth_, caret->size().y});
        if (auto* bar = caret->get<Drawable>()) bar->color = bar->color->withAlpha(isMarked_ ? 0.3f : 1);
    }
    if (!labelHome_) labelHome_ = line.position();
    // Counted from the first position, so that shifts don't add up: in a label 200 wide, a caret
    // at 260 moves it 60 to the left, one at 150 not at all.
    line.setPosition(*labelHome_ + Vec3(std::min(0.f, line.size().x - x), 0));
}

} // namespace engine
