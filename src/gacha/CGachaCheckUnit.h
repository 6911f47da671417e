// A tap on a unit that a gacha offers, or has brought, opens its details.
#pragma once

#include "engine/scene/Template.h"

struct CTCharacter;

class CGachaCheckUnit : public engine::Component {
public:
    void setData(const CTCharacter* unit, int level);
    void Select(); // nothing without a unit

    engine::Template UnitDetailTemplate;
    REFLECT(CGachaCheckUnit, UnitDetailTemplate, Select)

private:
    const CTCharacter* m_unit = nullptr;
    int level_ = 1;
};
