// What the end of a side's turn does to a unit's hit points: above 0 heals, below 0 hurts. Nobody dies of it.
#pragma once

class Combatant;

int turnEndTileChange(const Combatant& unit);
int turnEndBufChange(const Combatant& unit); // poison and regeneration: the last one counts
