/*
 * Takes a chosen battle through the sortie into the battle scene, or skips it with tickets, and
 * supplies battle lists with difficulty and campaigns. SelectBattleNode stores the caller's
 * callback, which is used up when the sortie closes or the start fails. _intoBattle checks what it
 * can locally and sends the request, and endStart turns the result into a scene change or a
 * refusal. The unanswered start is static and thus shared by both quest screens, while campaign
 * lists and counter belong to each manager.
 */
#include "quest/CQuestManager.h"

#include "data/CData.h"
#include "deck/CDeckManager.h"
#include "engine/Time.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "quest/CSpeedTicketDialog.h"
#include "quest/OpenBattles.h"
#include "quest/SkipResult.h"
#include "quest/sortie/CQuestSortie.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Log.h"
#include "unit/skills/SkillChanges.h"

using engine::Object;

namespace {

// The dialog of a key: its texts end in _TITLE and _MESSAGE.
void tell(const std::string& key) {
    notice(CMSG::T(key + "_TITLE"), CMSG::T(key + "_MESSAGE"));
}

// The cost is what the player would have needed in stamina.
const char* refusal(int result, int cost) {
    switch (result) {
    case NET_UNIT_NOT_FOUND: return "QUEST_CHARACTER_NOT_FOUND";
    case NET_QUEST_PLAYED_OUT:
    case NET_QUEST_PLAYED_OUT_TOO: return "QUEST_COUNT_EXCEED";
    case NET_TOO_MUCH_EQUIPMENT: return "EQUIP_OVER";
    // Other results are explained by the stamina at hand: with 8 left and a cost of 10 it is
    // STAMINA_SHORT, with 12 left QUEST_MAP_NOT_FOUND.
    default: return CSave::I()->getStamina() < cost ? "STAMINA_SHORT" : "QUEST_MAP_NOT_FOUND";
    }
}

// Tells why the server refused a request. When the request itself has failed, CNetwork has told it already.
void tellRefusal(int result, const std::string& key) {
    if (isFromServer(result)) tell(key);
}

} // namespace

// May give null even inside the menu scene, when the screen has no object, so callers have to test
// the result.
CQuestManager* CQuestManager::I() {
    const CInnerManager* screens = CInnerManager::I();
    if (!screens) return nullptr;
    const Object* screen =
        (screens->GetCurrentSceneName() == "questMenu" ? screens->QuestMenu : screens->Quest).get();
    return screen ? screen->get<CQuestManager>() : nullptr;
}

// --- into a battle ---

bool CQuestManager::SelectBattleNode(
    const CTBattleData* battle, engine::Callback<void()> sortieCloseCallback) {
    // Every return of false comes before the callback is stored, so a caller that gets false must
    // not wait for it.
    if (!battle || !CData::I()->GetQuestData(battle->questId)) return false;
    if (playsLeft(battle->questId).value_or(1) < 1 && !isStartUnanswered(battle->id)) {
        tell("QUEST_COUNT_EXCEED");
        return false;
    }
    Object* const sortie = GetSortieObject();
    if (!sortie) return false;
    sortieClosed_ = std::move(sortieCloseCallback);
    // std::exchange empties the member before the callback runs, so a callback that chooses
    // another battle can store a new one without losing it.
    sortie->get<CQuestSortie>()->ShowQuestSortie(
        battle, int(currentDifficulty), then([this] { std::exchange(sortieClosed_, {})(); }));
    return true;
}

void CQuestManager::_intoBattle(const std::string& id) {
    Vel::C::LOG("IntoBattle:" + id);
    const CTBattleDetail* detail = CData::I()->GetBattleDetail(id, int(currentDifficulty));
    // The detail comes first because the price is taken from it. Each refusal from here on tells
    // its reason and brings the list back.
    if (!detail) return refuseStart("QUEST_MAP_NOT_FOUND");

    CSave& save = *CSave::I();
    const int cost = staminaCost(detail->ap, campaignFor(apCampaignList, id));
    if (save.getStamina() < cost && !isStartUnanswered(id)) return refuseStart("STAMINA_SHORT");
    // Reaching the limit exactly is allowed: 100 of 100 passes, 101 does not. An unanswered start
    // is not exempt from this check.
    if (save.GetEquipCount() > save.GetMaxEquipFrameNum()) return refuseStart("EQUIP_OVER");

    const int deckIndex = save.GetActiveDeckIndex(DECK_TYPE::QUEST);
    // The deck index is captured so that the battle scene gets the very deck that was sent, even
    // if another has become active by the time of the reply.
    CNetwork::I()->StartBattle(id, deckIndex, int(currentDifficulty),
        underLoading(
            then([this, id, cost, deckIndex](int result) { endStart(result, id, cost, deckIndex); })));
}

bool CQuestManager::isStartUnanswered(const std::string& id) const {
    // Battle and difficulty must both match: the same battle on another difficulty goes through
    // the usual checks.
    return unansweredStart_ == std::pair(id, currentDifficulty);
}

void CQuestManager::endStart(int result, const std::string& id, int cost, int deckIndex) {
    // Each reply overwrites the record, so only the latest start counts: an unheard result keeps
    // its battle, any other forgets the one before, even if that was a different battle.
    unansweredStart_ = {isUnheard(result) ? id : "", currentDifficulty};
    if (result != NET_OK) {
        CSave::I()->SetSupportUnit(nullptr);
        tellRefusal(result, refusal(result, cost));
        // Only NET_TRANSPORT_FAILED goes back without saving the decks; a start refused before its
        // request saves them too.
        return returnToList(result != NET_TRANSPORT_FAILED);
    }
    COverlayManager::I()->HideListviewAll();
    // Has to be read before showScene, while the current name is still that of the quest screen.
    CSave::I()->SetPrevSceneName(CInnerManager::I()->GetCurrentSceneName());
    CSceneManager::I()->showScene("battle_inner",
        sceneParams({{"mapId", id}, {"difficulty", int(currentDifficulty)}, {"deckIndex", deckIndex}}));
}

void CQuestManager::refuseStart(const char* reason) {
    tell(reason);
    returnToList(true);
}

// The request for the battle would have carried the changes of the decks.
void CQuestManager::returnToList(bool savesDecks) {
    if (savesDecks) CDeckManager::SaveDeck();
    std::exchange(sortieClosed_, {})();
}

// --- past a battle ---

void CQuestManager::ShowSpeedTicketPopup(const std::string& battleId) {
    Object* const dialog = GetSpeedTicketDialogObject();
    if (!dialog) return;
    dialog->get<CSpeedTicketDialog>()->ShowSpeedTicketPopup(battleId, int(currentDifficulty),
        then([this, battleId](int useTicketNum) { _skipBattle(battleId, useTicketNum); }));
}

void CQuestManager::_skipBattle(const std::string& id, int useTicketNum) {
    Vel::C::LOG("SkipBattle:" + id);
    const CTBattleDetail* detail = CData::I()->GetBattleDetail(id, int(currentDifficulty));
    if (!detail) return;
    // The campaign is applied to one run and the result multiplied: 3 tickets at a reduced cost of
    // 8 need 24 stamina.
    const int cost = useTicketNum * staminaCost(detail->ap, campaignFor(apCampaignList, id));
    if (CSave::I()->getStamina() < cost) return tell("STAMINA_SHORT");

    CNetwork::I()->SkipBattle(id, int(currentDifficulty), useTicketNum,
        underLoading(then([this, cost](int result, const Vel::DataRef& reply,
                              const std::vector<CNetwork::Rewards>& rewards, const std::vector<int>& exp) {
            if (result == NET_OK)
                showSkipResult(*reply, rewards, exp);
            else
                tellRefusal(result, refusal(result, cost));
            // Runs after success and failure alike, so none of these updates may assume that the
            // skip took place.
            UpdateTicketNum();
            COverlayManager::I()->UpdateHomeHeader();
            updateBattleList();
        })));
}

// --- difficulty and campaigns ---

QUEST_DIFFICULTY CQuestManager::GetNextDifficulty() const {
    // With a highest difficulty of 3 this goes 1 to 2, 2 to 3 and 3 % 3 + 1 = 1 again; with 1 it
    // stays at 1. A maxDifficulty of 0 would divide by zero.
    return QUEST_DIFFICULTY(int(currentDifficulty) % int(maxDifficulty) + 1);
}

CQuestManager::Campaigns CQuestManager::GetCampaignData(std::string_view battleId) const {
    Campaigns campaigns;
    // At most one campaign of each list gets in, so a battle has up to four, and the order written
    // here becomes the order of the captions.
    for (const auto* list : {&apCampaignList, &charaExpCampaignList, &odCampaignList, &moneyCampaignList})
        if (const CTCampaign* campaign = campaignFor(*list, battleId))
            campaigns.add(campaign->type, campaign);
    return campaigns;
}

void CQuestManager::loadCampaigns() {
    apCampaignList = CData::I()->GetCampaingData(CAMPAIGN_TYPE::AP);
    charaExpCampaignList = CData::I()->GetCampaingData(CAMPAIGN_TYPE::CHARA_EXP);
    odCampaignList = CData::I()->GetCampaingData(CAMPAIGN_TYPE::OD);
    moneyCampaignList = CData::I()->GetCampaingData(CAMPAIGN_TYPE::MONEY);
}

void CQuestManager::ResetMember() {
    counter = 0;
    apCampaignList.clear();
    charaExpCampaignList.clear();
    CDeckManager::SaveDeck(); // the footer leads away from the sortie, too,
    saveChangedSkills();      // and from the skills of a unit there
}

void CQuestManager::frame() {
    Vel::Action::frame();
    timeElapsed += engine::Time::frameStep();
    if (timeElapsed < timeout) return;
    // Set to zero instead of reduced by the timeout: after a frame of 12 seconds the counter moves
    // one step, not two, and captions are not rushed through.
    timeElapsed = 0;
    counter = (counter + 1) % 10;
}
