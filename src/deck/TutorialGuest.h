// Whom the first-play tutorial lends the player, for its battles and its lesson on decks.
#pragma once

#include <memory>

struct CSaveCard;

// None without the tables that know the unit.
std::shared_ptr<CSaveCard> tutorialGuest();

// Takes the guest out of the first deck: the player's own units stand there as before.
void returnTutorialGuest();
