#pragma once

#include "engine/scene/Template.h"

class CBattleUserUnit;

// A unit in the deck check; a tap opens its details.
class CBattleDeckCheckUserUnit : public engine::Component {
public:
    void setData(CBattleUserUnit* unit);
    void Select();

    engine::Template UnitDetailTemplate;
    REFLECT(CBattleDeckCheckUserUnit, UnitDetailTemplate, Select)

private:
    engine::Ref<CBattleUserUnit> unit_;
};
