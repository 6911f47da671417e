// What a figure does when it is hit or healed: it reacts, and then rests again, or falls and is gone. HitLook says
// which reaction belongs to a hit.
#pragma once

#include "battle/rules/Damage.h"
#include "engine/Object.h"
#include "toolkit/action/Node.h"

#include <string_view>

class CBattleUnitBase;

// On the map, where the unit's hit points run, too.
Vel::NodeRef reactOnMap(CBattleUnitBase& unit, std::string_view reaction, bool falls);

// In a close-up.
Vel::NodeRef reactInCloseUp(engine::Object* figure, std::string_view reaction, bool falls);

// The sound of a hit or a heal, which in a close-up belongs to the script. None for a miss.
Vel::NodeRef playHit(EFFECT_TYPE type);

// The sound of a miss or a parry, now: it belongs to the number.
void soundDefence(std::string_view reaction);
