/*
 * Fetches the figure that fits a unit's movement, weapon and equipment, hangs it below the unit
 * and sets its place and size by how the unit moves.
 */
#include "battle/field/Figure.h"

#include "battle/field/CBattleUnitBase.h"
#include "net/CResource.h"

namespace {

struct FigurePlace {
    engine::Vec3 position, scale;
};
// Riders and fliers are drawn larger, with what carries them.
constexpr FigurePlace ON_FOOT{{0, -0.56f, -0.18f}, {0.004f, 0.004f, 0.004f}};
constexpr FigurePlace MOUNTED{{0, -0.65f, -0.18f}, {0.0036f, 0.0033f, 0.0036f}};

} // namespace

void placeFigure(CBattleUnitBase& unit, bool isMirrored) {
    const MOVE_TYPE move = unit.moveType ? unit.moveType->moveType : MOVE_TYPE{};
    engine::Object* const figure =
        CResource::I()->getMapCharaObject(move, unit.weapon, unit.resourceId, unit.equipTid);
    // Without a figure, animationChild keeps what it had.
    if (!figure) return;
    figure->setParent(&unit.object());
    // A copy, so that mirroring turns only this figure.
    auto [position, scale] = move == MOVE_TYPE::EQUE || move == MOVE_TYPE::FLY ? MOUNTED : ON_FOOT;
    if (isMirrored) scale.x = -scale.x;
    figure->setPosition(position);
    figure->setScale(scale);
    unit.animationChild = figure;
}
