// What the deck check shows of every unit, on either side: its icon, hit points and mystery. A tap opens its
// details.
#pragma once

#include "battle/field/CBattleUnitBase.h"
#include "engine/scene/Template.h"

class DeckCheckUnit : public engine::Component {
public:
    void Select();

    engine::Template UnitDetailTemplate;

protected:
    void show(CBattleUnitBase& unit, float gaugeWidth);

private:
    engine::Ref<CBattleUnitBase> unit_;
};
