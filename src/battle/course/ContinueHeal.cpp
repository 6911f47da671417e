#include "battle/course/ContinueHeal.h"

#include "battle/CBattleInnerManager.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/attack/CBattleController.h"
#include "data/CData.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/CMSG.h"

using PHASE = BattleState::PHASE;
using By = BattlePause::By;

int ContinueHeal::getContinueCount() const {
    return battle.m_nContinueCount;
}

void ContinueHeal::showContinueHealPopup() {
    battle.pause.hold(By::HEAL_OFFER);
    battle.pause.release(By::DECK_CHECK); // which closes when it leads here
    if (!Popup::open(battle.BattleContinueHealTemplate)) return cancelContinueHealButton();
    COverlayManager::I()->ResetGlobalButtonInterval(); // a tap that was on its way already pays nothing
}

void ContinueHeal::cancelContinueHealButton() {
    battle.pause.release(By::HEAL_OFFER);
    if (!std::exchange(m_bLoseContinue, false)) return;
    battle.m_ePhase = PHASE::WAIT;
    battle.ending.toEndAnimation(false);
}

void ContinueHeal::doContinueHealButton() {
    battle.mystery.cancelMystery();
    // Auto play acts in the player's turn, too. The place where a unit fell is known when the action is over.
    const bool isPlayersTime = battle.isPhase(PHASE::USER_TURN) && battle.battleController->isIdle();
    if (!isPlayersTime && !battle.isPhase(PHASE::LOSE_SELECT_HEAL))
        return CSceneManager::I()->showSingleDialog("回復する", "敵のターンや行動の途中は回復できません",
            battle.then([this](int) { battle.pause.release(By::HEAL_OFFER); }));
    CNetwork::I()->ContinueHealBattle(battle.m_MapData->id, battle.getDifficulty(),
        underLoading(battle.then([this](int result) { answered(result); })));
}

void ContinueHeal::answered(int result) {
    if (result == NET_OK) return _doContinueHeal();
    if (result == NET_TOO_FEW_GEMS) return offerShop();
    healFailed();
}

void ContinueHeal::healFailed() {
    CSceneManager::I()->showSingleDialog("通信エラー", "回復に失敗しました", battle.then([this](int) {
        if (m_bLoseContinue)
            showContinueHealPopup();
        else
            battle.pause.release(By::HEAL_OFFER);
    }));
}

void ContinueHeal::_doContinueHeal() {
    m_bLoseContinue = false;
    healAll();
    ++battle.m_nContinueCount;
    battle.clearSelection();        // without its marks, a selected unit would take taps and do nothing
    battle.colors.calcDangerArea(); // those who are back stand in the enemies' way

    battle.userAIController->setONOFF(false);
    battle.userAIController->stop(); // its unit may be about to walk to where another one is back
    CBattleFooter::I()->changeButtonAutoOn(false);
    CBattleFooter::I()->setTurnCount(battle.m_nTurnCount);
    if (!battle.isPhase(PHASE::USER_TURN)) battle.m_ePhase = PHASE::USER_TURN_INIT;
    battle.pauseLog.SetPauseLog();
}

void ContinueHeal::makeUpFor(int continues) {
    healAll();
    for (const auto& unit : battle.m_UserUnits) unit->ActiveTurnStart(false);
    battle.m_nContinueCount = continues;
}

void ContinueHeal::healAll() {
    for (const auto& unit : battle.m_UserUnits) unit->ContinueHeal();
    // When a turn's end decides the battle, nothing has shown yet what it did to the enemies.
    for (const auto& enemy : battle.m_EnemyUnits) enemy->UpdateUnitStatusHUD();
    battle.m_nTurnCount = 1; // limits of turns begin anew
    CSceneManager::I()->showSingleDialog("回復する", "全てのユニットを回復しました",
        battle.then([this](int) { battle.pause.release(By::HEAL_OFFER); }));
}

// --- more gems ---

void ContinueHeal::offerShop() {
    const auto toShop = [this](int id) {
        CSceneManager::I()->hideSelectDialog(id);
        CData::I()->LoadShop(battle.then([this] { showShopPopupTemplate(); }));
    };
    const auto back = [this](int id) {
        CSceneManager::I()->hideSelectDialog(id);
        showContinueHealPopup();
    };
    CSceneManager::I()->showSelectDialog(CMSG::T("GEM_SHORTAGE_TITLE"), CMSG::T("GEM_SHORTAGE_TEXT"),
        battle.then(toShop), battle.then(back), CData::I()->GetShopData(CData::DEFAULT_SHOP_ID) != nullptr);
}

// The shop leads back to the offer when it is closed.
void ContinueHeal::showShopPopupTemplate() {
    engine::Object* const shop =
        COverlayManager::I()->showTemplateInModal(battle.ShopPopupTemplate, {}, true, true);
    if (shop && shop->send("showItemList", std::string(CData::DEFAULT_SHOP_ID))) return;
    if (shop) shop->destroy();
    showContinueHealPopup();
}
