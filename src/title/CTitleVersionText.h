// Writes the app's version into the text on its object. No scene of the game uses it yet.
#pragma once

#include "engine/Component.h"

class CTitleVersionText : public engine::Component {
public:
    void start() override;
    REFLECT(CTitleVersionText)
};
