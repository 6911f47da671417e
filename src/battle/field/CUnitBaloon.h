// The balloon over a unit that is about to be struck, healed or supported.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "toolkit/action/Action.h"

class CUnitBaloon : public Vel::Action {
public:
    enum UNIT_BALOON { ATTACK, HEAL, SUPPORT };

    void showBaloon(UNIT_BALOON type);
    void hideBaloon();

    // Whether a point of the world lies on its picture.
    bool contains(engine::Vec2 world) const;

    std::vector<engine::SpritePtr> baloon; // by UNIT_BALOON
    void start() override;                 // it bobs for ever
    REFLECT(CUnitBaloon, baloon)
};
