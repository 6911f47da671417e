// The darkness behind a window or a loading view. However many lie above each other, the game below them grows
// no darker than behind one: only the newest darkens, and the others take over as it fades. On an image without
// an area it stands for the darkness that others draw, as the walls of the tutorial's guide do.
#pragma once

#include "engine/Component.h"

class Shade : public engine::Component {
public:
    // The one that the modal layer keeps, without a window: when the others are gone, the darkness stays for what
    // may follow, and else goes gently.
    bool lingers = false;

    void created() override;
    void shown() override;
    void hidden() override;
    void lateFrame() override;
    REFLECT(Shade, lingers)

private:
    float opacity() const; // of what it stands in
    void takePlaceOf(const engine::Object& gone);
    void linger(float newer);

    float darkness_ = 0; // as the template has it
    float newer_ = 0;    // how dark the newer ones made the last frame
};
