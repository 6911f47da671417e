#include "battle/course/BattlePause.h"

#include "battle/CBattleInnerManager.h"
#include "battle/view/CBattleOverlayMain.h"

void BattlePause::hold(By view) {
    views_.insert(view);
    showMask();
}

void BattlePause::release(By view) {
    views_.erase(view);
    showMask();
}

void BattlePause::releaseAll() {
    views_.clear();
    showMask();
}

void BattlePause::showMask() {
    if (battle.Mask && battle.isEnemyPhase()) battle.Mask->setActive(!isOn());
    // The button that fires a mystery lies over the views, too, and would begin an action below them.
    if (battle.m_BattleMainUI && battle.isPhase(BattleState::PHASE::USER_MYSTERY_SELECT))
        battle.m_BattleMainUI->enableMysteryButton(!isOn());
}
