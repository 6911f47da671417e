// Actions shown on the map itself, without a close-up. Both return the movement, which the controller runs.
#pragma once

#include "toolkit/action/Node.h"

class CBattleController;

// The attacker dashes at the defender; the first hit is shown.
Vel::NodeRef simpleAttack(CBattleController& action);
// Numbers and reactions of all hits.
Vel::NodeRef noEffectAttack(CBattleController& action);
