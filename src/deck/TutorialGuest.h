// Whom the first-play tutorial lends the player, for its battles and its lesson on decks.
#pragma once

#include <memory>

struct CSaveCard;
struct CSaveEquip;

// None without the tables that know the unit.
std::shared_ptr<CSaveCard> tutorialGuest();

// Takes the guest out of the first deck: the player's own units stand there as before.
void returnTutorialGuest();

// What the lesson gives the guest to wear: the first piece, of any kind. None when the player has no equipment.
std::shared_ptr<CSaveEquip> tutorialPiece();
