// A unit's hit points in digits, the last one at the object's place.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "toolkit/action/Node.h"

class CBattleUnitHPNumber : public engine::Component {
public:
    void setNumber(int number);
    Vel::NodeRef AnimationTo(int number, float seconds);
    int m_NowNum = 0;

    std::vector<engine::Ref<engine::SpriteRenderer>> NumSpr; // the places, ones first
    std::vector<engine::SpritePtr> num;                      // the digits
    REFLECT(CBattleUnitHPNumber, NumSpr, num, setNumber)
};
