/*
 * Shows the gems that the player has beside the price from the game parameters, and passes the
 * answer on to continueHeal. Either answer removes the popup first and then makes its call, which
 * needs a running battle.
 */
#include "battle/view/CBattleHealPopup.h"

#include "battle/CBattleInnerManager.h"
#include "data/CData.h"
#include "data/Parameter.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CBattleHealPopup::start() {
    parts::write(object(), "frame/gem", Vel::formatNumber(CSave::I()->getRuby(), "#,###,###,##0"));
    parts::write(object(), "frame/gem_r",
        std::to_string(
            CData::I()->GetGameParameterInt(GAME_PARAM_IDS::HEAL_GEM_NUM, GAME_PARAM_INDEX::VALUE1)));
}

void CBattleHealPopup::buttonYes() {
    object().destroy();
    CBattleInnerManager::I()->continueHeal.doContinueHealButton();
}

void CBattleHealPopup::buttonNo() {
    object().destroy();
    CBattleInnerManager::I()->continueHeal.cancelContinueHealButton();
}
