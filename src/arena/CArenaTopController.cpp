/*
 * Shows how the player stands in the permanent and the ranking arena, and leads on to decks,
 * rankings, results and rewards. resetView is the hub: it runs at the start and again when a
 * screen stacked by openDeck or open comes back. It first follows a lost battle to that arena's
 * deck, then asks for fresh figures and redraws the view from the reply. The callbacks for the
 * reply and the skill data test isRunning, because this screen may have stopped by then.
 */
#include "arena/CArenaTopController.h"

#include "arena/ArenaStanding.h"
#include "arena/CArenaDeckController.h"
#include "arena/CArenaRankingController.h"
#include "arena/CArenaResultController.h"
#include "arena/CArenaRewardController.h"
#include "data/CData.h"
#include "deck/CDeckManager.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

using engine::Object;
using Title = CGlobalNavigation::TITLE;

void CArenaTopController::resetView() {
    returnToLostArena();
    // The ranking data goes into the save before the isRunning test, so it is kept for the result
    // popup even when this screen is no longer there to be redrawn.
    CNetwork::I()->ArenaTop(underLoading(then([this](int, const Vel::DataRef& reply) {
        CSave::I()->setArenaRankingData(reply->Data("ranking"));
        if (!isRunning()) return;
        resetPermanentView();
        resetRankingView();
        resetDefenceStatus();
    })));
}

// Once. The figures are asked for all the same: the fight has changed the rank that the next screens show.
void CArenaTopController::returnToLostArena() {
    // The reference is taken before the reset because the keys are read after it. Only the
    // presence of a key counts, not its value, and "PermanentLose" wins if both are there. Without
    // the reset, each return to this screen would open the deck again.
    const SceneParamsRef params = CSceneManager::I()->getSceneParams();
    CSceneManager::I()->ResetSceneParams(); // they act once
    if (params->has("PermanentLose"))
        buttonPermanent();
    else if (params->has("RankingLose"))
        buttonRanking();
}

// --- what it shows ---

void CArenaTopController::resetPermanentView() {
    const Object& panel = *object().find("PermanentArena");
    const ArenaStanding standing(CTArenaData::Type::PERMANENT);
    // Set before the early return, so that an arena without a standing also gets its button
    // switched off.
    panel.find("LButton")->get<engine::Button>()->setInteractable(bool(standing));
    if (!standing) return;
    standing.showFloor(*panel.find("frame"));
    standing.showPoints(*panel.find("frame"));
    standing.showStreak(panel);
}

void CArenaTopController::resetRankingView() {
    const Object& panel = *object().find("RankingArena");
    const ArenaStanding standing(CTArenaData::Type::RANKING);
    const bool isOpen = bool(standing);
    // A closed arena takes the banner with "_g" at the end of its name. If there is no such
    // sprite, the picture stays as it was.
    if (auto banner = CResource::I()->getQuestBannerSprite(rankingBanner() + (isOpen ? "" : "_g")))
        parts::setPicture(panel, "LButton", banner);
    panel.find("frame/nowRanking/DetailsButton")->get<engine::Button>()->setInteractable(isOpen);
    parts::show(object(), "RankingButtons", isOpen);
    parts::show(object(), "PermanentButtons", !isOpen);
    parts::show(panel, "ribon", false); // of an arena that was still open
    parts::show(panel, "balloon", false);
    if (!isOpen) return;
    parts::write(panel, "frame/nowRanking/floor", standing.rank());
    standing.showPoints(*panel.find("frame"));
    standing.showStreak(panel);
}

void CArenaTopController::resetDefenceStatus() {
    // The part names are paths by which the objects are looked up, so their spelling must match
    // the scene.
    const auto show = [this](const char* part, CTArenaData::Type type) {
        parts::write(object(), std::string("TodayDeffenceFrame/") + part, ArenaStanding(type).defences());
    };
    show("DeiffencePermanent/floor", CTArenaData::Type::PERMANENT);
    show("DeffenceRankiing/floor", CTArenaData::Type::RANKING);
}

// --- the ways on ---

void CArenaTopController::buttonPermanent() {
    CData::I()->LoadSkillData(then([this] { openDeck(CArenaManager::getPermanentArena()); }));
}

void CArenaTopController::buttonRanking() {
    CData::I()->LoadSkillData(then([this] {
        // Looked up once the skill data is there, not at the tap. With no arena the dialog opens
        // instead, and openDeck returns at once on the null.
        const CTArenaData* const arena = CArenaManager::getRankingArena();
        if (!arena && isRunning()) CSceneManager::I()->showArenaRankingDialog();
        openDeck(arena);
    }));
}

void CArenaTopController::openDeck(const CTArenaData* arena) {
    if (!arena || !isRunning()) return;
    // Chosen before the deck screen is stacked, so the id is in place when that screen starts.
    CArenaManager::I()->setSelectId(arena->id);
    // Coming back from the deck saves it before the figures are asked for; the screens that go
    // through open only refresh.
    const auto returned = [this] {
        CDeckManager::SaveDeck();
        resetView();
    };
    CArenaManager::StackCallback(object(), GetArenaDeck(), then(returned), Title::arena_deck);
}

void CArenaTopController::open(Object* screen, Title title) {
    CArenaManager::StackCallback(object(), screen, then([this] { resetView(); }), title);
}

void CArenaTopController::buttonRankingDetail() {
    open(GetArenaRanking(), Title::ranking);
}

void CArenaTopController::buttonArenaResult() {
    open(GetArenaResultDefence(), Title::arena);
}

void CArenaTopController::buttonReward() {
    open(GetArenaReward(), Title::arena_reward);
}

void CArenaTopController::buttonRankingReward() {
    open(openRankingReward(), Title::arena_reward);
}

void CArenaTopController::buttonDeckEdit() {
    // Opens a screen by name instead of stacking one, so no callback to resetView is handed over
    // here.
    CInnerManager::OpenScreen("deck", sceneParams({{"defence", 1}, {"fromArena", std::string("arena")}}));
}
