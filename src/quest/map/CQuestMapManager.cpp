#include "quest/map/CQuestMapManager.h"

#include "data/CData.h"
#include "data/Event.h"
#include "data/Item.h"
#include "data/Quest.h"
#include "quest/map/CQuestUI.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Log.h"

namespace {

// The parameters of the last switch between inner screens; never none.
SceneParamsRef innerParams() {
    const SceneParamsRef params = CInnerManager::I()->GetSceneParams();
    return params ? params : sceneParams({});
}

} // namespace

void CQuestMapManager::created() {
    engine::Newest<CQuestMapManager>::set(*this);
}

// --- entering ---

void CQuestMapManager::onSceneActiveBefore() {
    Vel::C::LOG("startQuest");
    currentDifficulty = QUEST_DIFFICULTY(CSave::I()->GetLastDifficulty());
    CSave::I()->SetSupportUnit(nullptr);
    COverlayManager::I()->showAllLoading(false);
}

void CQuestMapManager::onSceneActiveAfter() {
    loadCampaigns();
    if (!findMap()) return refuseMap("マップの初期化に失敗しました。ホームに戻ります");
    if (m_MidMapData->isEvent && !CData::I()->GetOpenEvent(m_MidMapData->eventId, false))
        return refuseMap("イベントが開催されていません。ホームに戻ります");

    checkProgress(m_MidMapData->id);
    releasePlayer();
    if (!questHeader) questHeader = GetQuestHeader();
    COverlayManager::I()->UpdateHomeHeader();
    stackWayBack();
    openItemSource();
}

// The map that the way here asked for, or that of the last battle, or else the one where the player is.
bool CQuestMapManager::findMap() {
    std::string id = CSave::I()->GetActiveMidmapId();
    const SceneParamsRef wanted = innerParams();
    if (wanted->has("midmapId"))
        id = wanted->text("midmapId");
    else if (const auto midmap =
                 CData::I()->GetQuestMidmapId(CSceneManager::I()->getSceneParams()->text("questId")))
        id = *midmap;
    m_MidMapData = CData::I()->GetMidMapData(id);
    m_InMidMapData = CData::I()->getInMidMapData(id);
    return m_MidMapData && m_InMidMapData;
}

void CQuestMapManager::refuseMap(const std::string& reason) {
    CSceneManager::I()->ResetSceneParams(); // the next way here would lead to the last battle's map again
    CSceneManager::I()->showSingleDialog(
        "マップ初期化エラー", reason, then([](int) { CInnerManager::OpenScreen("home"); }));
    COverlayManager::I()->hideAllLoading();
}

void CQuestMapManager::stackWayBack() {
    const bool isEvent = m_MidMapData->isEvent;
    const std::string eventId = isEvent ? m_MidMapData->eventId : "0";
    const auto back = [eventId] {
        const std::string from = innerParams()->text("from");
        if (from.empty() || from == "material")
            CInnerManager::OpenScreen("home");
        else
            CInnerManager::OpenScreen(from, sceneParams({{"eventId", eventId}}));
    };
    CGlobalNavigation::I()->StackCallback(
        then(back), isEvent ? CGlobalNavigation::none : CGlobalNavigation::story, eventId);
}

// The player looks for an item, and is led to the battle that gives it.
void CQuestMapManager::openItemSource() {
    const SceneParamsRef wanted = innerParams();
    const auto* source = wanted->get<const CTItemGet*>("itemGet");
    if (wanted->text("from") != "material" || !source || !*source) return;
    if ((*source)->difficulty != int(currentDifficulty)) {
        currentQuestId = (*source)->questId;
        ChangeDifficulty((*source)->difficulty);
    }
    SelectMidMapIcon((*source)->questId, "0");
}

// --- leaving ---

// The tap on an icon arrives a moment later. No quest may open by then.
void CQuestMapManager::onSceneDeactiveBefore() {
    canMoveMidmap = false;
    midMapParent->fadeOut();
}

void CQuestMapManager::onSceneDeactiveAfter() {
    ResetMember();
    if (questHeader) header().HideQuestHeader();
    resetMap();
    releasePlayer();
    CSave::I()->SetSupportUnit(nullptr);
    midMapParent->resetMap();
    currentMidmap.clear(); // its picture is gone, too
}

// --- what the other parts share ---

CQuestUI& CQuestMapManager::header() const {
    return *questHeader->get<CQuestUI>();
}

// A skipped battle counts as played.
void CQuestMapManager::updateBattleList() {
    COverlayManager::I()->UpdateListView(showingQuestList.get(), false);
}

void CQuestMapManager::UpdateTicketNum() {
    if (questHeader) header().UpdateSpeedTicket();
}

void CQuestMapManager::releasePlayer() {
    isShowing = false;
    canMoveMidmap = true;
}
