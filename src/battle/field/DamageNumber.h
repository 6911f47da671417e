// The numbers that fly off a unit when it is hit or healed.
#pragma once

#include "battle/rules/Damage.h"
#include "engine/Math.h"
#include "toolkit/action/Node.h"

#include <string_view>

namespace engine {
class Object;
}

// How a hit looks: its effect, the picture with its number, and what the unit does.
struct HitLook {
    std::string_view effect, label, reaction; // no label: no number
    int number = 0;
};
// One table for all presentations. In a close-up a broken guard has a look of its own.
HitLook hitLook(EFFECT_TYPE type, int param, bool isCloseUp);

// Shows it now. Without a parent, the place is one of the screen.
void shootDamageNumber(const HitLook& look, engine::Vec3 position, engine::Object* parent = nullptr);

// A node that shows a plain damage or heal.
Vel::NodeRef createDamageEffect(engine::Vec3 position, int damage, EFFECT_TYPE type);
