/*
 * Each method makes one call, to toCome(), and leaves m_FloatingUnit and the marker's tile as they
 * are.
 */
#include "battle/UnitDrag.h"

#include "battle/rules/ToCome.h"

void UnitDrag::LongTappedUserUnit(CBattleUserUnit&) {
    toCome();
}

void UnitDrag::DragMovingTile(engine::Vec2) {
    toCome();
}

void UnitDrag::frame() {
    toCome();
}

void UnitDrag::decideMovePosition(CBattleUserUnit&, CBattleMapTile*, MOVE_TYPE) {
    toCome();
}
