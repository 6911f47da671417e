// Both sides at a glance, over the battle.
#pragma once

#include "engine/scene/Template.h"

class CBattleDeckCheckController : public engine::Component {
public:
    void buttonHeal();
    void buttonClose();

    engine::Template enemyTemplate;
    void start() override;
    REFLECT(CBattleDeckCheckController, enemyTemplate, buttonHeal, buttonClose)
};
