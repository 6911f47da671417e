// Shows an action that is not worth a close-up, such as a blow against a crate: the attacker dashes at the
// defender on the map, and the first hit is shown.
#pragma once

#include "toolkit/action/Node.h"

class CBattleController;

Vel::NodeRef simpleAttack(CBattleController& action);
