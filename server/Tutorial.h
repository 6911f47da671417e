#pragma once
#include "Operation.h"

// The first play: stories, guided battles, a lesson on decks and a draw, in stages. A player who has finished
// it stands at the last one.

// Whether this is the guided battle of the player's stage.
bool isLesson(Call& call, const std::string& battleId);
void finishBattleLesson(Call& call);
// The guided draw costs nothing, does not count, and always brings a companion.
bool isDrawLesson(const Call& call);
void finishDrawLesson(Call& call);
