// A line of text that the player writes, with the system's input method.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Selectable.h"

namespace engine {

class InputField : public Selectable {
public:
    const std::string& text() const { return text_; }
    // Cut to the limit. Listeners hear of every change, and may change it again.
    void setText(std::string text);
    void moveCaretToEnd();

    // Opens the keyboard, with the caret at the end. The field that had the focus ends.
    void focus();
    bool hasFocus() const { return hasFocus_; }
    // Closes it and tells that the input has ended.
    void end();

    Event<std::string> changed, ended;
    // At most so many UTF-16 units; 0: no limit.
    int limit = 0;
    // What is typed in full width, as Japanese input methods write it, becomes plain: letters, digits and signs.
    bool isPlain = false;

    // The text, and what is shown while there is none.
    Ref<Text> label;
    Ref<Object> placeholder;
    // Stands in the label's object; blinks while the field has the focus, and covers a text that is marked.
    Ref<Object> caret;

    void created() override { show(); }
    void frame() override;
    void hidden() override;
    void pointerClick(const PointerEvent&) override;
    void submit() override;

    REFLECT(InputField, changed, ended, limit, isPlain, label, placeholder, caret)

private:
    void edit();
    void insert(std::string typed);
    size_t placeAt(Vec2 screen) const;
    InputField* next() const;
    void press(int key);
    void show();
    void placeCaret();

    std::string text_, composed_;
    size_t caretAt_ = 0; // in bytes
    bool hasFocus_ = false;
    bool isMarked_ = false; // all of it, to be replaced by what comes
    float blink_ = 0;
    std::optional<Vec3> labelHome_;
    std::optional<float> caretWidth_;
};

} // namespace engine
