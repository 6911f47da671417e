#pragma once

#include "battle/view/deckcheck/DeckCheckUnit.h"

// An enemy in the deck check, with its element.
class CBattleDeckCheckEnemyUnit : public DeckCheckUnit {
public:
    void setData(CBattleUnitBase* unit);
    REFLECT(CBattleDeckCheckEnemyUnit, UnitDetailTemplate, Select)
};
