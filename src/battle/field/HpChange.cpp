/*
 * Applies a change of hit points at once and builds the sequence that shows it, so the unit
 * already has its new value before the sequence runs.
 */
#include "battle/field/HpChange.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/DamageNumber.h"
#include "toolkit/action/Steps.h"

#include <cstdlib>

std::shared_ptr<Vel::Sequence> unitChengeHpEffect(
    CBattleUnitBase* unit, int changeValue, bool mapAnim, bool enableDead) {
    if (changeValue == 0 || !unit) return nullptr;
    unit->ApplyChangeHP(changeValue, enableDead, false);

    CBattleInnerManager& battle = *CBattleInnerManager::I();
    // Over the unit, wherever the map has scrolled by then.
    const auto showNumber = [&battle, unit, changeValue] {
        // The sign only picks the look: -30 shows 30 as damage, 30 shows it as healing.
        battle.runAction(createDamageEffect(unit->screenPosition(), std::abs(changeValue),
            changeValue < 0 ? EFFECT_TYPE::DAMAGE : EFFECT_TYPE::HEAL));
    };
    const auto leave = [unit] {
        // Asked at the end of the sequence, when the number has been started and the gauge has
        // run.
        if (unit->dead()) unit->removeDead();
    };
    return Vel::Sequence::create({
        mapAnim ? battle.mapObjParent->makeAnimationMoveTo(unit->tilePosition + TilePos{1, 1}) : nullptr,
        Vel::Spawn::create({unit->makeHPAnimation(), Vel::Callback::create(unit, showNumber)}),
        Vel::Callback::create(unit, leave),
    });
}
