/*
 * Shows the chosen text in a label and toggles a list of rows on a tap. The rows are made anew at
 * each opening, so they follow the choices as they are then. A tapped row closes the list and goes
 * through setValue().
 */
#include "engine/ui/Dropdown.h"

#include "engine/ui/Button.h"

namespace engine {

void Dropdown::created() {
    if (list) list->setActive(false);
    show();
}

void Dropdown::show() {
    if (label && value_ < int(choices.size())) label->text = choices[value_];
}

void Dropdown::setValue(int value) {
    if (value == value_ || value < 0 || value >= int(choices.size())) return;
    value_ = value;
    show();
    changed(value_);
}

void Dropdown::pointerClick(const PointerEvent&) {
    if (!isUsable() || !list) return;
    if (list->isActiveSelf())
        list->setActive(false);
    else
        open();
}

void Dropdown::open() {
    list->destroyChildren();
    constexpr float margin = 8; // above the first and below the last
    float y = -margin;
    for (int i = 0; i < int(choices.size()); ++i) {
        Object* made = row.make(list.get());
        // Without a row the list stays closed.
        if (!made) return;
        made->setAnchors({0.5f, 1}, {0.5f, 1});
        made->setPivot({0.5f, 1});
        made->setPosition({0, y});
        y -= made->size().y;
        if (Text* text = made->getBelow<Text>()) text->text = choices[i];
        if (Button* button = made->getBelow<Button>())
            button->click.add(this, [this, i] {
                if (list) list->setActive(false);
                setValue(i);
            });
    }
    // Three rows of 40 bring y to -128, so the height is 136, with a margin at both ends.
    list->setSize({list->size().x, margin - y});
    list->setActive(true);
}

} // namespace engine
