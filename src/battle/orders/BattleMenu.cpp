/*
 * Answers the buttons that interrupt a battle: the option menu, giving up, the check of both decks
 * and auto play. A view that opens puts a hold on battle.pause under its own name, and its closing
 * method releases the hold of that name. Giving up and switching auto play drop all holds instead,
 * because the battle has to go on from there.
 */
#include "battle/orders/BattleMenu.h"

#include "battle/CBattleInnerManager.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/CBattleOption.h"
#include "data/Arena.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "shell/dialogs/Popup.h"

using PHASE = BattleState::PHASE;
using By = BattlePause::By;

// --- the menu ---

void BattleMenu::showOptionMenu() {
    auto* const menu = Popup::open<CBattleOption>(battle.BattleOptionTemplate);
    if (!menu) return;
    // Held only once the menu is open: without it there would be no close button to release
    // By::MENU.
    battle.pause.hold(By::MENU);
    const int turn = battle.m_nTurnCount;
    if (battle.isArena()) {
        if (const CTArenaData* const arena = CData::I()->getArenaData(battle.m_strArenaId))
            menu->setMapData(arena->name, arena->info, "100000", "500000", turn);
        // An arena battle never falls through to the quest data, even when its own data is not
        // found.
        return;
    }
    const CTBattleData* const quest = CData::I()->getBattleData(battle.m_MapData->id);
    const CTBattleDetail* const detail = battle.getBattleDetail();
    if (quest && detail)
        menu->setMapData(quest->name, quest->info, detail->win_condition, detail->lose_condition, turn);
}

void BattleMenu::optionButtonClose() {
    battle.pause.release(By::MENU);
}

void BattleMenu::optionButtonGiveUp() {
    battle.stopAllAction(); // what runs would carry the battle on
    battle.userAIController->stop();
    battle.enemyAIController->stop();
    battle.m_bGiveUp = true;
    battle.m_ePhase = PHASE::SHOW_WIN_LOSE;
    battle.pause.releaseAll();
    battle.Mask->setActive(false);
}

// --- both sides at a glance ---

void BattleMenu::showDeckCheck() {
    if (Popup::open(battle.BattleDeckCheckTemplate)) battle.pause.hold(By::DECK_CHECK);
}

void BattleMenu::hideDeckCheck() {
    battle.pause.release(By::DECK_CHECK);
}

// --- auto play ---

void BattleMenu::buttonRecommend() {
    if (battle.isPhase(PHASE::USER_RESET_FORMATION)) return;
    // Done for both directions of the switch, so turning auto play off does not bring the button
    // back here.
    CBattleFooter::I()->enableChangeFormationButton(false);
    battle.pause.releaseAll();
    const bool isAuto = !battle.userAIController->isON();
    battle.userAIController->setONOFF(isAuto);
    if (isAuto) {
        battle.mystery.cancelMystery(); // the computer player would wait for it
        CBattleFooter::I()->EnableTurnEndButton(false);
    }
    CBattleFooter::I()->changeButtonAutoOn(isAuto);
}
