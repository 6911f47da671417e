// Opens a view with the sample player: signs in at the local server, installs the pictures, and fills the
// player's lists up with more units and equipment than a new player has. Then it shows the view.
#pragma once

#include "engine/Component.h"

class SamplePlayer : public engine::Component {
public:
    int units = 100, pieces = 80;
    engine::Ref<engine::Object> view;

    void start() override;
    void frame() override;

    REFLECT(SamplePlayer, units, pieces, view)

private:
    void load();
    void fillUp() const;
};
