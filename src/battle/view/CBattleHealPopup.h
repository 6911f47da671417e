// Offers to go on for gems.
#pragma once

#include "engine/Component.h"

class CBattleHealPopup : public engine::Component {
public:
    void buttonYes();
    void buttonNo();

    void start() override;
    REFLECT(CBattleHealPopup, buttonYes, buttonNo)
};
