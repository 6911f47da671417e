// One of several choices, from a list that opens below it.
#pragma once

#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Dropdown : public Selectable {
public:
    int value() const { return value_; }
    // Listeners hear of every change. A number without a choice is ignored.
    void setValue(int value);

    std::vector<std::string> choices;
    Event<int> changed;
    // Shows the choice.
    Ref<Text> label;
    // Opens with a row for each choice, one below the other; a row has a button.
    Ref<Object> list;
    Template row;

    void created() override;
    void pointerClick(const PointerEvent&) override;

    REFLECT(Dropdown, choices, changed, label, list, row)

private:
    void open();
    void show();
    int value_ = 0;
};

} // namespace engine
