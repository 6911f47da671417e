// On or off; in a group, one of several.
#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

// Of the toggles that name it, one is on.
class ToggleGroup : public Component {
public:
    REFLECT(ToggleGroup)
};

class Toggle : public Selectable {
public:
    bool isOn() const { return on; }
    // Turns the others of its group off. Listeners hear of every change, whoever made it.
    void setOn(bool value);
    // Without telling anyone.
    void setOnSilently(bool value);

    Event<bool> changed;
    Ref<ToggleGroup> group;
    // Shown while it is on: its mark, the page that its tab opens.
    std::vector<Ref<Object>> whileOn;

    void created() override;
    void destroyed() override;
    void pointerClick(const PointerEvent&) override;
    void submit() override;

    bool on = false; // from scene files
    REFLECT(Toggle, on, changed, group, whileOn)

private:
    void show();
};

} // namespace engine
