#pragma once
#include "Operation.h"

// How a battle or a fight in the arena begins, and how its start is undone when the player has never heard of it.
// The account keeps the running one, with what its start has cost.

// Puts a new battle in place of the running one. A player who begins the same battle again has failed to
// report its end: what the first start has cost comes back, unless the app was closed in the middle of the
// battle.
Json& beginBattle(Call& call, bool isSame);

// The client tells which battle it knows. When another one is running, the reply to its start was lost, and nobody
// has played it: its cost comes back, and the battle before it is the running one again.
void undoUnheardStart(Call& call);
