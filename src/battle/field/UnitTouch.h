// How the player drags a unit: what lifts it, the way that it takes, and what it does where it is dropped.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/Math.h"

#include <vector>

class CBattleUserUnit;
struct CTSkillData;

class UnitTouch {
public:
    explicit UnitTouch(CBattleUserUnit& unit) : unit(unit) {}

    void onSPRDown(engine::Vec2 position);
    void onSPRMove(engine::Vec2 position, engine::Vec2 move);
    void onSPRUp(engine::Vec2 position);
    void onSPRTap(engine::Vec2 position);
    void onSPRDoubleTap(engine::Vec2 position);
    void frame(); // a long press, or a finger that moved far enough, lifts it

    // Ends the unit's turn where its move began.
    void ForceTurnEnd();

    // Repeats the finger's last move, because the map has moved below it.
    void onMoveEventOld() { onSPRMove(m_onMovePosition, {}); }

    // The one end of every lift, whoever ends it: the manager forgets the unit too.
    void end();

    // The tile from which it would act on the target: the last one of its way that fits, else the nearest. It
    // becomes its place for now.
    TilePos getEnableAttackLocus(TilePos target);
    TilePos getEnableSupportLocus(TilePos target);

private:
    void lift();
    void decideMovePosition(engine::Vec2 position);
    void decideMovePositionFormation(engine::Vec2 position);

    CBattleUserUnit& unit;
    bool m_bTouching = false;
    float m_fTouchingTimer = 0; // seconds
    engine::Vec2 m_onDownPosition, m_onMovePosition;
    std::vector<TilePos> m_DraggingLocus; // of the latest drag
};
