// How a unit follows the player's finger: what lifts it, the way that it takes, and what it does where it is
// dropped. What the field shows meanwhile is UnitDrag's.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/Math.h"

#include <vector>

class CBattleUserUnit;
class FieldTile;
struct CTSkillData;

class UnitTouch {
public:
    explicit UnitTouch(CBattleUserUnit& unit) : unit(unit) {}

    enum class MOVE_TYPE { NONE, MOVE, ATTACK, SUPPORT };
    // What a unit does that is dropped on the tile, by the marks that the tile has.
    static MOVE_TYPE actionOn(const FieldTile& tile);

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

    // The one end of every touch, whoever ends it. The field forgets a unit that was lifted.
    void end();

    // The tile from which it would act on the target: the last one of its way that fits, else the nearest. It
    // becomes its place for now.
    TilePos getEnableAttackLocus(TilePos target);
    TilePos getEnableSupportLocus(TilePos target);

private:
    bool canBeLifted() const;
    void DoMystery();
    void lift();
    void follow(engine::Vec2 finger);
    // The nearest tile; more than half a tile beside the map, the one that the unit has left.
    TilePos tileMeant(engine::Vec2 place) const;
    void decideMovePosition(engine::Vec2 position);
    // Moves the dropped unit to the tile, or to where it can act on that tile, or else back.
    MOVE_TYPE settle(const FieldTile& tile);
    bool goToAct(TilePos target, const CTSkillData* skill);
    TilePos getEnableLocus(TilePos target, const CTSkillData* skill);

    CBattleUserUnit& unit;
    bool m_bTouching = false;
    engine::Vec2 m_onDownPosition, m_onMovePosition;
    std::vector<TilePos> m_DraggingLocus; // of the latest drag
};
