// Hit points that change outside of an attack, such as by poison or by the ground.
#pragma once

#include "toolkit/action/Sequence.h"

class CBattleUnitBase;

// Changes them now, and returns what shows it, to be run by the caller: the map scrolls there (`mapAnim`),
// the number and the gauge run, and a unit that died goes. None for a change of 0.
std::shared_ptr<Vel::Sequence> unitChengeHpEffect(
    CBattleUnitBase* unit, int changeValue, bool mapAnim, bool enableDead);
