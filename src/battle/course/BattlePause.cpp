/*
 * Keeps the set of views that hold the battle, and brings the controls in line after each change.
 * As it is a set, a view that holds twice needs a single release, and a release without a hold
 * changes nothing.
 */
#include "battle/course/BattlePause.h"

#include "battle/CBattleInnerManager.h"
#include "battle/view/CBattleOverlayMain.h"

void BattlePause::hold(By view) {
    views_.insert(view);
    showControls();
}

void BattlePause::release(By view) {
    views_.erase(view);
    showControls();
}

void BattlePause::releaseAll() {
    views_.clear();
    showControls();
}

void BattlePause::showControls() {
    if (battle.Mask && battle.isEnemyPhase()) battle.Mask->setActive(!isOn());
    if (battle.m_BattleMainUI && battle.isPhase(BattleState::PHASE::USER_MYSTERY_SELECT))
        battle.m_BattleMainUI->enableMysteryButton(!isOn());
}
