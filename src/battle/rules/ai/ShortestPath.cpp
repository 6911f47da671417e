#include "battle/rules/ai/ShortestPath.h"

#include "battle/rules/ToCome.h"

int SPath::PathPosition(TilePos) const {
    toCome();
    return {};
}

void ShortestPath::init(const BattleState&) {
    toCome();
}

ShortestPath::Paths ShortestPath::bake(TilePos, const CTMoveType&, const Goals&) {
    toCome();
    return {};
}
