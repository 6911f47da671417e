/*
 * Dresses the image for the disabled or pressed state. Each change of state ends in refreshLook(),
 * which takes off the last look before wear() puts on the next, so that brightness doesn't
 * multiply.
 */
#include "engine/ui/Selectable.h"

namespace engine {

void Selectable::setInteractable(bool usable) {
    interactable = usable;
    refreshLook();
}

void Selectable::shown() {
    refreshLook();
}

void Selectable::hidden() {
    pressed_ = false;
    refreshLook();
}

void Selectable::setPressed(bool pressed) {
    if (pressed_ == pressed) return;
    pressed_ = pressed;
    refreshLook();
}

void Selectable::refreshLook() {
    if (!graphic) graphic = object().get<Image>();
    if (!graphic) return;
    if (dressed_) {
        // A sprite that someone else has set since then stays.
        if (graphic->sprite == wornSprite_) graphic->sprite = ownSprite_;
        // It may have been faded meanwhile.
        const float alpha = graphic->color->a;
        // Compared at the present alpha, so a fade alone doesn't keep the old colour from coming
        // back.
        if (graphic->color == wornColor_.withAlpha(alpha)) graphic->color = ownColor_.withAlpha(alpha);
        dressed_ = false;
    }
    if (!interactable)
        wear(disabledSprite, 0.6f);
    else if (pressed_)
        wear(nullptr, 0.8f);
}

void Selectable::wear(const SpritePtr& sprite, float brightness) {
    dressed_ = true;
    ownSprite_ = graphic->sprite;
    ownColor_ = graphic->color;
    if (sprite)
        graphic->sprite = sprite;
    else
        graphic->color = (ownColor_ * brightness).withAlpha(ownColor_.a);
    // Noted after the change, for refreshLook() to compare with.
    wornSprite_ = graphic->sprite;
    wornColor_ = graphic->color;
}

} // namespace engine
