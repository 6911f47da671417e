// A button in the world, such as an icon on the map.
#pragma once

#include "toolkit/Audio.h"
#include "toolkit/touch/LSPREventer.h"

#include <optional>

class LSPRButton : public LSPREventer {
public:
    bool ScalingButton = true; // it bounces, and is tapped only when it has come to rest
    bool IsActive = true;      // one that is not does nothing, and begins grey
    bool playSE = true;
    Audio::SE seId = Audio::SE::SENI;
    engine::Event<> OnTap;

    void start() override;
    void hidden() override { isTapWaiting_ = false; } // else it would be tapped when it is shown again
    void onSPRDown(engine::Vec2 position) override;
    void onSPRUp(engine::Vec2 position) override;
    void onSPRTap(engine::Vec2 position) override;

    REFLECT(LSPRButton, ScalingButton, IsActive, playSE, seId, OnTap)

private:
    void tap();
    bool isTapWaiting_ = false;
    std::optional<engine::Vec3> rest_; // its own size; none before the first press
};
