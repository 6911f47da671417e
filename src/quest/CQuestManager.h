// What the quest menu and the quest map share: the road from a chosen battle into it, or past it with speed
// tickets, and the campaigns that battle lists tell of.
#pragma once

#include "data/Battle.h"
#include "engine/scene/Template.h"
#include "quest/Campaigns.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "toolkit/DataStore.h"
#include "toolkit/OrderedMap.h"
#include "toolkit/action/Action.h"

class CQuestManager : public Vel::Action, public IInnerManagerReciever {
public:
    static constexpr const char* SKIP_TICKET_ID = "700400";

    // The quest screen that is shown; on any other screen the quest map. None outside of the menu scene.
    static CQuestManager* I();

    // --- into a battle ---

    // Takes the player from the list to the battle. Returns whether that began: the caller hides its list
    // then, and the callback brings it back when the player returns or the battle does not start.
    bool SelectBattleNode(const CTBattleData* battle, engine::Callback<void()> sortieCloseCallback);
    // Starts the battle with the active deck.
    virtual void IntoBattle(std::string id) { _intoBattle(id); }

    // The reply to the battle's last start was lost. The server may have taken the last stamina or play of the
    // day for it, and lets the player in all the same: it alone can tell.
    bool isStartUnanswered(const std::string& id) const;

    // Asks how many speed tickets to use up, and skips the battle so many times.
    void ShowSpeedTicketPopup(const std::string& battleId);

    // --- difficulty ---

    QUEST_DIFFICULTY GetSelectedDifficulty() const { return currentDifficulty; }
    QUEST_DIFFICULTY GetCurrentDifficulty() const { return currentDifficulty; }
    QUEST_DIFFICULTY GetNextDifficulty() const; // around in a circle, up to the highest opened one
    virtual void ChangeDifficulty(int /*difficulty*/) {}

    // --- campaigns ---

    // Those that apply to the battle, in the order in which a list tells of them.
    using Campaigns = Vel::OrderedMap<CAMPAIGN_TYPE, const CTCampaign*>;
    Campaigns GetCampaignData(std::string_view battleId) const;
    // Moves on every 5 seconds, from 0 to 9: time for the next caption.
    int CampaignCounter() const { return counter; }

    // --- what the two screens show of it ---

    virtual void updateBattleList() {}
    virtual void UpdateTicketNum() {}

    void frame() override;
    void destroyed() override { sortieClosed_ = {}; } // it would keep this alive

    REFLECT(CQuestManager)

protected:
    void loadCampaigns(); // when the screen is entered
    void ResetMember();   // when it is left

    QUEST_DIFFICULTY currentDifficulty = QUEST_DIFFICULTY::NORMAL;
    QUEST_DIFFICULTY maxDifficulty = QUEST_DIFFICULTY::NORMAL;

private:
    void _intoBattle(const std::string& id);
    void endStart(int result, const std::string& id, int cost, int deckIndex);
    void refuseStart(const char* reason); // by the key of its dialog
    void returnToList(bool savesDecks);
    void _skipBattle(const std::string& id, int useTicketNum);

    Rows<CTCampaign> apCampaignList, charaExpCampaignList, odCampaignList, moneyCampaignList;
    inline static std::pair<std::string, QUEST_DIFFICULTY> unansweredStart_; // whichever screen it was
    static constexpr float timeout = 5;
    float timeElapsed = 0;
    int counter = 0;
    engine::Callback<void()> sortieClosed_;
};
