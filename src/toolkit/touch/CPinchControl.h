// Tells in every frame how much farther apart two fingers are than in the frame before, in screen pixels.
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

class CPinchControl : public engine::Component {
public:
    bool Pinchable = true;
    engine::Event<float> onPinchedCallback;
    // Called with each change; replaces the callback that was set before.
    void SetCallback(engine::Living* owner, std::function<void(float change)> callback);

    void frame() override;
    REFLECT(CPinchControl, Pinchable, onPinchedCallback)

private:
    float lastDistance = 0; // none before two fingers are down
};
