#pragma once

#include "battle/view/deckcheck/DeckCheckUnit.h"

// A unit of the player in the deck check, with its equipment.
class CBattleDeckCheckUserUnit : public DeckCheckUnit {
public:
    void setData(CBattleUnitBase* unit);
    REFLECT(CBattleDeckCheckUserUnit, UnitDetailTemplate, Select)
};
