#pragma once
#include "Operation.h"

// How a battle or a fight in the arena begins, and how its start is undone when the player has never heard of it.
// The account keeps the running one, with what its start has cost.

// Puts a new battle in place of the running one. Who begins the same one again could not tell how it ended: what
// it has cost comes back first, unless the app was closed in the middle of it.
Json& beginBattle(Call& call, bool isSame);

// The client tells which battle it knows. When another one is running, the reply to its start was lost, and nobody
// has played it: its cost comes back, and the battle before it is the running one again.
void undoUnheardStart(Call& call);
