#pragma once

#include "engine/scene/Template.h"

class CBattleEnemyUnit;

// A unit in the deck check; a tap opens its details.
class CBattleDeckCheckEnemyUnit : public engine::Component {
public:
    void setData(CBattleEnemyUnit* unit);
    void Select();

    engine::Template UnitDetailTemplate;
    REFLECT(CBattleDeckCheckEnemyUnit, UnitDetailTemplate, Select)

private:
    engine::Ref<CBattleEnemyUnit> unit_;
};
