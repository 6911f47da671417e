/*
 * Offers a story and, on a yes, has the server start it before it is shown. offerStory opens the
 * question, and start sends the request and acts on the reply. The offer is copied into each
 * callback, since they run after offerStory has returned.
 */
#include "quest/StoryOffer.h"

#include "data/CData.h"
#include "data/Parameter.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/CMSG.h"

namespace {

std::string titleOf(const std::string& scenarioId) {
    const CTScenario* scenario = CData::I()->getScenarioMaster(scenarioId);
    return scenario ? scenario->title : "シナリオ";
}

void start(const StoryOffer& offer, int dialog) {
    const auto play = [offer, dialog](int result) {
        // Comes before the story opens, so the screen can clear its menu away first.
        offer.decided(result == NET_OK);
        if (result == NET_OK) CSceneManager::I()->ShowScenario(offer.scenarioId, false, offer.ended);
        // The question stays up until the server has replied, and goes whether the story was
        // granted or refused.
        CSceneManager::I()->hideSelectDialog(dialog);
    };
    const auto started = underLoading(CNetwork::Done(engine::nobody, play));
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
