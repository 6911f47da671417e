// What the player can press: its looks, and whether it may be used.
#pragma once

#include "engine/draw/Image.h"
#include "engine/touch/PointerTarget.h"

namespace engine {

class Selectable : public Component, public PressTarget {
public:
    // One that is not looks disabled and does nothing. A component that is not enabled does nothing either,
    // but keeps its look.
    bool isInteractable() const { return interactable; }
    void setInteractable(bool usable);

    // The image that changes its look; the one on the object unless another is named.
    Ref<Image> graphic;
    // Shown instead of the image's own while it can't be used; without one the image darkens.
    SpritePtr disabledSprite;

    void shown() override;
    void hidden() override;
    void pointerDown(const PointerEvent&) override { setPressed(true); }
    void pointerUp(const PointerEvent&) override { setPressed(false); }
    void pointerEnter(const PointerEvent& event) override { setPressed(event.pressed == &object()); }
    void pointerLeave(const PointerEvent&) override { setPressed(false); }

    bool interactable = true; // from scene files; code uses the operations above
    REFLECT(Selectable, interactable, graphic, disabledSprite)

protected:
    // Enabled, interactable and active.
    bool isUsable() const { return isInteractable() && isRunning(); }

private:
    void setPressed(bool pressed);
    void refreshLook();
    void wear(const SpritePtr& sprite, float brightness);

    bool pressed_ = false;
    // What the look has changed, so that it can be put back where nobody else changed it since.
    SpritePtr ownSprite_, wornSprite_;
    Color ownColor_, wornColor_;
    bool dressed_ = false;
};

} // namespace engine
