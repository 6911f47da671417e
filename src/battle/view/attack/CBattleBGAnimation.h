// The moving scenery behind and in front of a close-up.
#pragma once

#include "engine/Component.h"

#include <string>

class CBattleBGAnimation : public engine::Component {
public:
    void showBG(const std::string& id);
    void hideBG();

    REFLECT(CBattleBGAnimation)

private:
    engine::Ref<engine::Object> bg, front;
};
