// An action for players who have switched its scenes off: numbers and reactions on the map, of all hits.
#pragma once

#include "toolkit/action/Node.h"

class CBattleController;

// The numbers fly at once; the rest is in the node.
Vel::NodeRef noEffectAttack(CBattleController& action);
