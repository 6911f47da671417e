// The darkness behind a window or a loading view. However many lie above each other, the game below them grows
// no darker than behind one: only the newest darkens, and the others take over as it fades.
#pragma once

#include "engine/Component.h"

class Shade : public engine::Component {
public:
    void created() override;
    void shown() override;
    void hidden() override;
    void lateFrame() override;
    REFLECT(Shade)

private:
    float opacity() const; // of what it stands in

    float darkness_ = 0; // as the template has it
};
