/*
 * Fills a battle row from the battle's data, the player's progress and the campaigns of the
 * current quest screen, and answers its taps. UpdateData chooses between two layouts: Story when
 * the battle names a scenario, Battle otherwise. Between updates, frame compares the screen's
 * campaign counter with the one last shown and moves the caption on, dropping a campaign found
 * closed. A tap goes up to the owner of the list only after plays and stamina have been checked at
 * the screen's difficulty.
 */
#include "quest/CQuestBattleListNode.h"

#include "data/CData.h"
#include "data/Parameter.h"
#include "data/Quest.h"
#include "quest/OpenBattles.h"
#include "quest/RewardIcon.h"
#include "quest/sortie/CBattleDetail.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;

namespace {

// Without a quest screen the row falls back to NORMAL, so progress and details can still be looked
// up.
int difficultyOfScreen() {
    const CQuestManager* screen = CQuestManager::I();
    return int(screen ? screen->GetCurrentDifficulty() : QUEST_DIFFICULTY::NORMAL);
}

bool isComplete(const CSavePlayerQuestBattle* progress) {
    return progress && progress->mission1 && progress->mission2 && progress->mission3;
}

// Up by 5 and down by 5, then a second's rest. The two offsets cancel out, so the mark does not
// drift however often this repeats.
Vel::NodeRef bounce(Object& mark) {
    return Vel::Repeat::create(Vel::Sequence::create({Vel::MoveBy::create(&mark, {0, 5}, 0.15f),
        Vel::MoveBy::create(&mark, {0, -5}, 0.15f), Vel::Wait::create(1)}));
}

void setUsable(const Object& whole, std::string_view button, bool usable) {
    whole.find(button)->get<engine::Button>()->setInteractable(usable);
}

} // namespace

// Battle has to be found before Title, which lies below it. Both layouts have a child named
// status, so each is searched from its own layout and not from the row.
void CQuestBattleListNode::setChildren() {
    Battle = object().find("Battle");
    Story = object().find("Story");
    Title = Battle->find("Title");
    statusBattle = Battle->find("status");
    statusStory = Story->find("status");
    campaignText = Battle->find("campaign");
}

// The bounces belong to the marks and not to a battle: they go on when the row is refilled, so
// UpdateData must not start them again.
void CQuestBattleListNode::start() {
    runAction(bounce(*statusBattle));
    runAction(bounce(*statusStory));
}

// --- what it shows ---

void CQuestBattleListNode::UpdateData(const ListItem& item) {
    m_Data = item.as<const CTBattleData>();
    if (!m_Data) return;
    const int difficulty = difficultyOfScreen();
    const CQuestManager* screen = CQuestManager::I();
    // The row gets its own copy, from which setCampaignText may remove closed campaigns without
    // touching the screen's lists.
    campaignList = screen ? screen->GetCampaignData(m_Data->id) : CQuestManager::Campaigns();
    // Comes before the cost is worked out: an AP campaign found closed here is gone by then, and
    // showBattle writes the full price.
    setCampaignText(false);

    const auto progress = CSave::I()->GetQuestBattleProgress(m_Data->id, difficulty);
    const CTBattleDetail* detail = CData::I()->GetBattleDetail(m_Data->id, difficulty);
    const bool isStory = !m_Data->scenarioId.empty();
    const engine::SpritePtr reward =
        rewardIcon(detail ? CData::I()->getRewardData(detail->reward) : nullptr, RewardPlace::ROW);
    Object& layout = isStory ? *Story : *Battle;
    parts::setPicture(layout, "Reward/item", reward);
    parts::show(layout, "Reward", reward != nullptr);

    // The price without a campaign, kept for the moment when the AP campaign closes while the row
    // is on show.
    baseAp = detail ? detail->ap : 0;
    showPlayCount();
    if (isStory)
        showStory(progress.get());
    else
        showBattle(detail, progress.get());
    Battle->setActive(!isStory);
    Story->setActive(isStory);
}

void CQuestBattleListNode::showBattle(const CTBattleDetail* detail, const CSavePlayerQuestBattle* progress) {
    const bool missions[] = {
        progress && progress->mission1, progress && progress->mission2, progress && progress->mission3};
    for (int i = 0; i < 3; ++i)
        parts::setPicture(
            *Battle, "Mission/missions/mission" + std::to_string(i + 1), missions[i] ? StarOn : StarOff);
    showStatus(*statusBattle, progress);

    parts::write(*Title, "title", m_Data->name);
    parts::write(*Title, "stamina", std::to_string(cost(detail)));
    parts::write(*Title, "lv", detail ? std::to_string(detail->lv) : "");
    parts::write(*Title, "chapter", m_Data->info);
    // Skipping takes all three missions and a detail whose ticket_num is not 0; two missions are
    // not enough.
    setUsable(*Battle, "Actions/Skip", detail && detail->ticket_num != 0 && isComplete(progress));
    setUsable(*Battle, "Actions/Detail", detail != nullptr);
}

void CQuestBattleListNode::showStory(const CSavePlayerQuestBattle* progress) {
    showStatus(*statusStory, progress);
    const CTScenario* story = CData::I()->getScenarioMaster(m_Data->scenarioId);
    parts::write(*Story, "Title/title", story ? story->title : "");
    parts::write(*Story, "Title/chapter", m_Data->info);
}

// No progress gives New, three missions Complete, anything else Clear. Progress whose isClear is
// false hides the mark, though its sprite has been set.
void CQuestBattleListNode::showStatus(Object& place, const CSavePlayerQuestBattle* progress) {
    engine::Image& mark = *place.get<engine::Image>();
    mark.sprite = !progress ? New : isComplete(progress) ? Complete : Clear;
    place.setSize(mark.sprite->pixels());
    place.setActive(!progress || progress->isClear);
}

void CQuestBattleListNode::showPlayCount() {
    // An empty value hides the counter, and SelectBattle reads it as one play left, so such a
    // quest is not held back. With 2 plays left out of 3 the text ends in 2/3.
    const std::optional<int> left = playsLeft(m_Data->questId);
    parts::show(*Title, "playCount", left.has_value());
    if (!left) return;
    const int most = CData::I()->GetQuestData(m_Data->questId)->max_play_num;
    parts::write(*Title, "playCount", "プレイ可能数 " + std::to_string(*left) + "/" + std::to_string(most));
}

// --- campaigns ---

void CQuestBattleListNode::frame() {
    Vel::Action::frame();
    const CQuestManager* screen = CQuestManager::I();
    // After a campaign was dropped, currentCount is -1 and differs from every counter value, so
    // the next frame comes through here again. A row without campaigns just has its caption
    // emptied.
    if (Battle->isActiveSelf() && screen && currentCount != screen->CampaignCounter()) setCampaignText(true);
}

void CQuestBattleListNode::setCampaignText(bool animation) {
    engine::Text& caption = *campaignText->get<engine::Text>();
    if (campaignList.empty()) {
        caption.text = "";
        return;
    }
    // Noted before the fade starts; otherwise frame would see a difference again and start another
    // fade on each following frame.
    currentCount = CQuestManager::I()->CampaignCounter();
    // With 3 campaigns and the counter at 7, 7 % 3 = 1 picks the second. Both names are copies, so
    // they can still be used after the entry has been removed below.
    const auto [type, campaign] = *(campaignList.begin() + currentCount % int(campaignList.size()));
    if (!CData::I()->IsCampaignOpen(campaign->id)) {
        campaignList.remove(type);
        currentCount = -1;
        if (type == CAMPAIGN_TYPE::AP) parts::write(*Title, "stamina", std::to_string(baseAp));
        return;
    }
    if (!animation) {
        caption.text = campaign->description;
        return;
    }
    // The list may hand this row another battle while the old caption fades: the text is asked for then.
    runAction(Vel::Sequence::create({Vel::FadeTo::create(campaignText, 0, 0.3f),
        Vel::Callback::create(this, [this] { setCampaignText(false); }),
        Vel::FadeTo::create(campaignText, 1, 0.3f)}));
}

const CTCampaign* CQuestBattleListNode::apCampaign() const {
    const auto* campaign = campaignList.find(CAMPAIGN_TYPE::AP);
    return campaign ? *campaign : nullptr;
}

// Looks in the row's own list, so once the AP campaign is dropped there, the tap checks the same
// full price that the row shows.
int CQuestBattleListNode::cost(const CTBattleDetail* detail) const {
    return detail ? staminaCost(detail->ap, apCampaign()) : 0;
}

// --- what it does ---

void CQuestBattleListNode::SelectBattle() {
    if (!m_Data) return;
    const CQuestManager* screen = CQuestManager::I();
    // A pending start skips both checks. CQuestManager makes the same exception in
    // SelectBattleNode and _intoBattle; the three have to agree, or the player is let through here
    // and stopped later.
    if (!screen || !screen->isStartUnanswered(m_Data->id)) {
        // This limit holds back battles without a scenario only, while the stamina check below
        // covers stories as well.
        if (m_Data->scenarioId.empty() && playsLeft(m_Data->questId).value_or(1) < 1)
            return notice(CMSG::T("QUEST_COUNT_EXCEED_TITLE"), CMSG::T("QUEST_COUNT_EXCEED_MESSAGE"));
        const CTBattleDetail* detail = CData::I()->GetBattleDetail(m_Data->id, difficultyOfScreen());
        if (CSave::I()->getStamina() < cost(detail)) return CSceneManager::I()->showStaminaRecoverDialog();
    }
    object().sendUp("SelectListNodeCallback", ListItem(m_Data));
}

void CQuestBattleListNode::ShowSkipPopup() {
    if (CQuestManager* screen = CQuestManager::I()) screen->ShowSpeedTicketPopup(m_Data->id);
}

void CQuestBattleListNode::ShowDetailPopup() {
    if (Object* popup = GetBattleDetailObject())
        popup->get<CBattleDetail>()->ShowQuestDetailPopup(m_Data->id, difficultyOfScreen());
}
