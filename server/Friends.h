#pragma once
#include "Operation.h"

// Players who look for friends ask whoever has just learned to play.
void greetNewcomer(Call& call);

// Those whom the player has asked accept when they are back.
void hearAnswers(Call& call);
