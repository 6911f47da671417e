#pragma once

#include "engine/draw/Sprite.h"

// The bars of both sides' units.
class CBattleUnitHpBar : public engine::Component {
public:
    engine::SpritePtr user, enemy;
    REFLECT(CBattleUnitHpBar, user, enemy)
};
