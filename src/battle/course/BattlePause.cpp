#include "battle/course/BattlePause.h"

#include "battle/CBattleInnerManager.h"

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
}
