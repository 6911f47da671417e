/*
 * Takes a decided battle from its last banner to the menu. A touch on the banner sets one of the
 * SHOW phases; the method of that phase switches to WAIT and sends its request, and the reply, a
 * dialog or the result's button then sets END_BATTLE, which leads to toMenu(). WAIT keeps the work
 * of a phase from starting again on the next frame. The stars and the views are members, since a
 * victory or an arena battle may be sent more than once and must find them unchanged.
 */
#include "battle/course/BattleEnd.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "battle/rules/CBattleLog.h"
#include "battle/rules/WinLose.h"
#include "battle/view/result/CBattleArenaResultView.h"
#include "battle/view/result/CBattleResultView.h"
#include "data/Arena.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "engine/device/Device.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

using PHASE = BattleState::PHASE;

namespace {

// As the server reads them: [true,false,true].
std::string starsText(const std::array<bool, 3>& stars) {
    // An empty text marks the first star, which brings the bracket; each later one brings a comma.
    std::string text;
    for (const bool star : stars) text += std::string(text.empty() ? "[" : ",") + (star ? "true" : "false");
    return text + "]";
}

} // namespace

// --- the banner ---

void BattleEnd::toEndAnimation(bool win) {
    // Before anything else, since the text of this log is what the requests send later.
    CBattleLog::I()->addResultLog(battle);
    CEffectManager& effects = *CEffectManager::I();
    WinLoseAnimationIndex = effects.showEffect(
        "effect/battle/turn_change", "turn_change", SCREEN_MIDDLE, win ? "08_quest_clear" : "07_game_over");
    effects.setFrameLoop(WinLoseAnimationIndex, 34, 99);
    CAudio::I()->stopBGM();
    if (win) {
        CAudio::I()->playSE(Audio::SE::NEWGACHAOPEN);
        effects.setOnTouch({&battle, [this] { EndWinView(); }});
    } else {
        CAudio::I()->playBGM("JINGLE_022.wav", false, true);
        effects.setOnTouch({&battle, [this] { EndLoseView(); }});
    }
}

void BattleEnd::leaveBanner() {
    // Touches are switched off as well as the banner hidden: another one would set the phase back
    // to the result and send the battle a second time.
    CEffectManager::I()->setOffTouch();
    CEffectManager::I()->hideEffect(WinLoseAnimationIndex, false);
}

void BattleEnd::EndWinView() {
    leaveBanner();
    battle.m_ePhase = battle.isArena() ? PHASE::SHOW_ARENA_RESULT : PHASE::SHOW_RESULT;
}

void BattleEnd::EndLoseView() {
    leaveBanner();
    // A lost arena battle takes this phase as well; PhaseShowResultLose() tells the two apart.
    battle.m_ePhase = PHASE::SHOW_RESULT_LOSE;
}

// --- a quest battle that was won ---

std::array<bool, 3> BattleEnd::earnedStars() const {
    const CTBattleDetail* const detail = battle.getBattleDetail();
    // Without a record there are no missions to check, and all three count as not achieved.
    if (!detail) return {};
    const auto before = CSave::I()->GetQuestBattleProgress(battle.m_MapData->id, battle.getDifficulty());
    // There may be no saved progress, so it is tested before the member is read through it. A
    // mission missed this time but saved as achieved still gives true: a star is never lost by
    // playing again.
    const auto isEarned = [&](const std::string& mission, bool CSavePlayerQuestBattle::*earned) {
        return CBattleLog::I()->checkQuestMission(mission) || (before && (*before).*earned);
    };
    return {isEarned(detail->mission1, &CSavePlayerQuestBattle::mission1),
        isEarned(detail->mission2, &CSavePlayerQuestBattle::mission2),
        isEarned(detail->mission3, &CSavePlayerQuestBattle::mission3)};
}

void BattleEnd::PhaseShowResult() {
    battle.m_ePhase = PHASE::WAIT;
    CAudio::I()->playBGM(Audio::BGM::TITLE, false); // calm, until the player leaves
    // Worked out once and kept, so that the request, a repetition of it and the result view all
    // use the same three values.
    stars_ = earnedStars();
    engine::Object* const view =
        COverlayManager::I()->showTemplateInModal(battle.BattleResultTemplate, {}, true, true);
    if (view) view_ = view->get<CBattleResultView>();
    // Done before the request goes out, as the reply may change the data that is to be remembered
    // as old.
    if (view_) view_->setOldPlayerData();
    sendVictory();
}

void BattleEnd::sendVictory() {
    CNetwork::I()->EndBattle(CBattleLog::I()->getLogString(), battle.getDifficulty(), starsText(stars_),
        underLoading(
            battle.then([this](int result, const CBattleResultData& data) { victorySent(result, data); })));
}

void BattleEnd::victorySent(int result, const CBattleResultData& data) {
    // Every result from NET_OK upwards counts as received, though only NET_OK itself is tracked.
    // NET_BATTLE_PAID means that an earlier request did arrive, so the player is told and leaves.
    // Anything else offers another try.
    if (result >= NET_OK) {
        if (result == NET_OK && battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE1)
            engine::Device::track({"b7nrxe"});
        if (result == NET_OK && battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE2)
            engine::Device::track({"h3vzya"});
        // The data is captured by copy, since the reference may not outlast this call while the
        // update is under way.
        CSave::I()->run(CSave::I()->UpdateCardUpgradeStatusAll(
            underLoading(battle.then([this, data] { showVictory(data); }))));
        return;
    }
    if (result != NET_BATTLE_PAID) return offerToSendAgain([this] { sendVictory(); });
    CSceneManager::I()->showSingleDialog("確認", "すでにバトルは正常に終了し、\n報酬は獲得済みです。",
        battle.then([this](int) { battle.m_ePhase = PHASE::END_BATTLE; }));
}

void BattleEnd::showVictory(const CBattleResultData& data) {
    // The server has the result by now, so the kept battle must not be offered again.
    CSave::I()->deletePauseLog();
    const CTBattleData* const record = CData::I()->getBattleData(battle.m_MapData->id);
    // Without a view there is no button to press, and the phase would stay at WAIT for good. So
    // the battle goes on as if the result had been read.
    if (!view_ || !record) return DecideButtonInResult();
    view_->setData(data, battle.m_UserTeam.units);
    view_->ShowResult(record->name, record->info, stars_[0], stars_[1], stars_[2], battle.getDifficulty());
    view_->startAnim(battle.isTutorial()
                         ? engine::Callback<void()>(&battle, [this] { battle.tutorial.showNextTutorial(); })
                         : nullptr);
}

void BattleEnd::DecideButtonInResult() {
    battle.m_ePhase = PHASE::END_BATTLE;
}

// --- a battle that was lost ---

void BattleEnd::PhaseShowResultLose() {
    if (battle.isArena()) return endArena(false);
    battle.m_ePhase = PHASE::WAIT;
    // The result code is not looked at: a defeat is not sent again. Whatever dialog is open by
    // then is waited for in leaveWhenRead().
    CNetwork::I()->EndBattleLose(
        battle.getDifficulty(), underLoading(battle.then([this](int) { battle.run(leaveWhenRead()); })));
}

engine::Routine BattleEnd::leaveWhenRead() {
    engine::Routine answered = CSceneManager::I()->untilDialogsAreAnswered();
    co_await answered;
    battle.m_ePhase = PHASE::END_BATTLE;
}

// --- an arena battle ---

bool BattleEnd::isRankingArena() const {
    const CTArenaData* const arena = CData::I()->getArenaData(battle.m_strArenaId);
    return arena && arena->type == CTArenaData::Type::RANKING;
}

void BattleEnd::endArena(bool win) {
    battle.m_ePhase = PHASE::WAIT;
    engine::Object* const view = COverlayManager::I()->showTemplateInModal(
        isRankingArena() ? battle.BattleArenaResultRankingTemplate : battle.BattleArenaResultTemplate, {},
        false, true);
    if (view) arenaView_ = view->get<CBattleArenaResultView>();
    // The view learns the outcome and stores the old data before the request is sent. It is set
    // active and filled in sendArena(), when the reply is there.
    if (arenaView_) {
        arenaView_->loseFlag = !win;
        arenaView_->storeOldData(battle.m_strArenaId);
    }
    sendArena(win);
}

void BattleEnd::sendArena(bool win) {
    CNetwork::I()->EndArena(CBattleLog::I()->getLogString(), win,
        underLoading(battle.then([this, win](int result, Vel::DataRef reply) {
            // Tested ahead of the general failure, which would offer to send again what a closed
            // arena will not take.
            if (result == NET_ARENA_CLOSED)
                return CSceneManager::I()->showSingleDialog("ランキング闘技場", "開催期間外です",
                    battle.then([this](int) { battle.m_ePhase = PHASE::END_BATTLE; }));
            // Repeats the request alone. Going through endArena() would open a second view and
            // store the old data anew.
            if (result < NET_OK) return offerToSendAgain([this, win] { sendArena(win); });
            if (!arenaView_) return DecideButtonInResult();
            arenaView_->object().setActive(true);
            arenaView_->setData(reply, battle.m_UserTeam.units);
        })));
}

// --- the way back ---

void BattleEnd::offerToSendAgain(std::function<void()> send) {
    // A refusal goes straight to toMenu() and not through PhaseEndBattle(), which would delete the
    // pause log.
    confirm("通信エラー",
        "バトルの結果を送信できませんでした。\nもう一度送信しますか？\n（いいえ：メニューに戻る）",
        battle.then(std::move(send)), battle.then([this] { toMenu(); }));
}

void BattleEnd::PhaseEndBattle() {
    CSave::I()->deletePauseLog();
    toMenu();
}

void BattleEnd::toMenu() {
    battle.m_ePhase = PHASE::WAIT;
    if (battle.isTutorial()) {
        CSceneManager::I()->showScene("tutorial", nullptr);
        return;
    }
    CResource::I()->endReserveUnloadAsset();
    CResource::I()->ResetTextureCache();
    // These are the parameters of an arena battle. A quest battle replaces them altogether, with
    // the scene it came from and the ids of its quest and battle.
    auto params = sceneParams({{"startActiveName", "arena"}, {"from", CSave::I()->GetPrevSceneName()}});
    if (!battle.isArena()) {
        params = sceneParams(
            {{"startActiveName", CSave::I()->GetPrevSceneName()}, {"questId", CSave::I()->GetLastQuestId()},
                {"battleId", battle.m_MapData->id}, {"fromBattle", 1}});
    } else if (!checkWinCondition(battle)) {
        // Reached only by an arena battle whose win condition is not met on leaving. A lost
        // ranking battle sets RankingLose to 1, a lost permanent one PermanentLose, and a won one
        // neither.
        params->set(isRankingArena() ? "RankingLose" : "PermanentLose", 1);
    }
    CSceneManager::I()->showScene("main_inner", params);
}
