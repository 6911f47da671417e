#include "battle/rules/TurnEndChange.h"

#include "battle/rules/ToCome.h"

int turnEndTileChange(const Combatant&) {
    toCome();
    return {};
}

int turnEndBufChange(const Combatant&) {
    toCome();
    return {};
}
