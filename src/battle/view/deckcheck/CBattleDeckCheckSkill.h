#pragma once

#include "engine/Component.h"

struct CTSkillData;

// A skill in the deck check; none shows dashes.
class CBattleDeckCheckSkill : public engine::Component {
public:
    void setData(const CTSkillData* skill);
    REFLECT(CBattleDeckCheckSkill)
};
