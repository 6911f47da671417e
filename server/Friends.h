#pragma once
#include "Operation.h"

// Other players send their friend requests to one who has just finished the tutorial.
void greetNewcomer(Call& call);

// Players who were asked for friendship accept when they next play.
void hearAnswers(Call& call);
