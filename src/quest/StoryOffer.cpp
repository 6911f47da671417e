#include "quest/StoryOffer.h"

#include "data/CData.h"
#include "data/Parameter.h"
#include "net/CNetwork.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/CMSG.h"

namespace {

std::string titleOf(const std::string& scenarioId) {
    const CTScenario* scenario = CData::I()->getScenarioMaster(scenarioId);
    return scenario ? scenario->title : "シナリオ";
}

void start(const StoryOffer& offer, int dialog) {
    COverlayManager::I()->showMiniLoading();
    const CNetwork::Done started{engine::nobody, [offer, dialog](int result) {
                                     COverlayManager::I()->hideMiniLoading();
                                     offer.decided(result == 1);
                                     if (result == 1)
                                         CSceneManager::I()->ShowScenario(
                                             offer.scenarioId, false, offer.ended);
                                     CSceneManager::I()->hideSelectDialog(dialog);
                                 }};
    if (offer.battleId.empty())
        CNetwork::I()->StartQuestScenario(offer.questId, offer.scenarioId, started);
    else
        CNetwork::I()->StartScenario(offer.questId, offer.battleId, offer.scenarioId, started);
}

} // namespace

void offerStory(const StoryOffer& offer) {
    const auto yes = [offer](int dialog) { start(offer, dialog); };
    const auto no = [offer](int dialog) {
        offer.decided(false);
        CSceneManager::I()->hideSelectDialog(dialog);
    };
    CSceneManager::I()->showSelectDialog(CMSG::T("SCENARIO_PLAY_TITLE"),
        CMSG::T("SCENARIO_PLAY_MESSAGE", titleOf(offer.scenarioId)), {engine::nobody, yes},
        {engine::nobody, no});
}
