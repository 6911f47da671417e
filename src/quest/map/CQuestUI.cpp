/*
 * Fills the panel over a quest's battle list and slides it in and out. The difficulty isn't kept
 * here: it is read from CQuestManager, and a switch only hands the new one over. The progress bar
 * and the reward marks are rebuilt from the quest's id, and a mark that is reached but not yet
 * received opens CQuestMapManager's reward dialog. Stopping the old marks stops all of this
 * object's actions, so they are rebuilt before the slide begins.
 */
#include "quest/map/CQuestUI.h"

#include "data/CData.h"
#include "data/Quest.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"
#include "quest/RewardIcon.h"
#include "quest/map/CQuestMapManager.h"
#include "quest/map/QuestMissions.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Object;

namespace {

constexpr engine::Vec3 HEADER_PLACE{0, -130, 0};

// The name is that of a child of DifficultySelector and has to match one, since showDifficulties
// dereferences what it finds.
struct DifficultyButton {
    const char* name;
    QUEST_DIFFICULTY difficulty;
};
constexpr DifficultyButton DIFFICULTY_BUTTONS[] = {{"normal", QUEST_DIFFICULTY::NORMAL},
    {"hard", QUEST_DIFFICULTY::HARD}, {"extra", QUEST_DIFFICULTY::EXTRA}};

QUEST_DIFFICULTY shownDifficulty() {
    return CQuestManager::I()->GetCurrentDifficulty();
}

} // namespace

void CQuestUI::ShowQuestHeader(const std::string& questId) {
    stopAllAction(); // it may be on its way out
    showDifficulties(questId);
    setQuestTitle(questId);
    // Has to come before Show: it stops all actions of this object, which would halt a slide that
    // has just begun.
    UpdateMissionProgress(questId);
    UpdateSpeedTicket();
    SetDestination(HEADER_PLACE);
    // A header still in view goes on from where it stands, so switching quests or catching it on
    // its way out causes no jump.
    SetFrom(object().isActive() ? object().position() : engine::Vec3());
    Show(RIGHT);
}

void CQuestUI::HideQuestHeader() {
    if (object().isActive()) Hide(RIGHT);
}

void CQuestUI::setQuestTitle(const std::string& questId) {
    const CTQuestData* quest = CData::I()->GetQuestData(questId);
    const CTMidMapData* midmap = quest ? CData::I()->GetMidMapData(quest->midMapId) : nullptr;
    const bool isEvent = midmap && midmap->isEvent;
    if (isEvent) EventBanner->sprite = CResource::I()->getEventSprite(midmap->eventId, "quest_banner");
    EventBanner->object().setActive(isEvent);
    questTitle->text = quest ? quest->name : "？？？";
}

void CQuestUI::UpdateSpeedTicket() {
    SpeedTicketNum->text = std::to_string(CSave::I()->GetHasItemNum(CQuestManager::SKIP_TICKET_ID));
}

// --- difficulties ---

void CQuestUI::showDifficulties(const std::string& questId) {
    for (const auto& [name, difficulty] : DIFFICULTY_BUTTONS) {
        const bool isOpen = CSave::I()->GetQuestProgress(questId, int(difficulty)) != nullptr;
        const Object& button = *DifficultySelector->find(name);
        button.get<engine::Button>()->setInteractable(isOpen);
        parts::show(button, "lock", !isOpen);
        parts::show(button, "chosen", difficulty == shownDifficulty());
    }
}

void CQuestUI::ForwardDifficulty() {
    SwitchDifficulty(int(CQuestManager::I()->GetNextDifficulty()));
}

void CQuestUI::SwitchDifficulty(int difficulty) {
    CQuestManager::I()->ChangeDifficulty(difficulty);
}

// --- missions and their rewards ---

void CQuestUI::UpdateMissionProgress(const std::string& questId) {
    const int difficulty = int(shownDifficulty());
    const QuestMissions missions = QuestMissions::of(questId, difficulty);
    parts::write(*MissionProgress, "Num/all", std::to_string(missions.all));
    parts::write(*MissionProgress, "Num/achieved", std::to_string(missions.achieved));
    // The empty bar still has its 14: a share of 0.5 gives 0.5 * 351.5 + 14 = 189.75.
    ProgressBar->setSize({missions.share() * MaxGauge + MinimumLength, ProgressBar->size().y});

    stopAllAction(); // the old marks bob no more
    // The actions just stopped move hints inside these marks, so they have to end before the marks
    // go.
    RewardMilestone->destroyChildren();
    const CTQuestMissionReward* rewards = CData::I()->GetQuestMissionReward(questId, difficulty);
    MissionProgress->setActive(rewards != nullptr);
    if (!rewards || missions.all == 0) return;

    const auto received = CSave::I()->GetQuestMissionProgresById(questId, difficulty);
    // Steps are numbered by the order of the rewards, and the received records are matched by that
    // number.
    for (int step = 1; const auto& [achieve, reward] : rewards->rewards) {
        const bool isReceived =
            std::ranges::any_of(received, [&](const auto& record) { return record->step == step; });
        // A mark stands at the share of missions it asks for: 6 of 12 puts it at 169 of 338. The
        // check for zero missions above keeps this division valid.
        addMilestone({questId, step, achieve, reward, isReceived, missions.achieved >= achieve},
            float(achieve) / float(missions.all) * MilestoneLength);
        ++step;
    }
}

void CQuestUI::addMilestone(const Milestone& milestone, float place) {
    Object& marker = *RewardTemplate.make(RewardMilestone.get(), {place, 0, 0}, true);
    marker.setName(std::to_string(milestone.step));
    const CTReward* reward = CData::I()->getRewardData(milestone.reward);
    engine::Image& image = *marker.get<engine::Image>();
    image.sprite = reward ? rewardIcon(reward, RewardPlace::HEADER) : chest(milestone);
    if (reward && milestone.isReceived) image.color = engine::Color{0.5f, 0.5f, 0.5f, 1};
    showNumber(marker, milestone.achieve);

    const bool canReceive = !milestone.isReceived && milestone.isReached;
    Object* const hint = marker.find("numbers/tap");
    hint->setActive(canReceive);
    engine::Button& button = *marker.get<engine::Button>();
    button.setEnabled(canReceive);
    if (!canReceive) return;
    // Copies are captured because the milestone is a temporary that is gone by the time of a tap.
    button.click.add(this, [questId = milestone.questId, step = milestone.step] {
        CQuestMapManager::I()->ShowQuestMissionRewardDialog(questId, step);
    });
    // Both moves are relative and cancel out, so the hint doesn't drift however often they repeat.
    runAction(Vel::Repeat::create(Vel::Sequence::create(
        {Vel::MoveBy::create(hint, {0, -10, 0}, 0.5f), Vel::MoveBy::create(hint, {0, 10, 0}, 0.5f)})));
}

// Steps 1, 2 and 3 take pictures 0, 1 and 2, and later steps share the last, so each list needs
// three pictures once there are three steps.
engine::SpritePtr CQuestUI::chest(const Milestone& milestone) const {
    return (
        milestone.isReceived ? OpendChestImages : ClosedChestImages)[size_t(std::min(milestone.step, 3) - 1)];
}

// Of one or two digits.
void CQuestUI::showNumber(const Object& marker, int number) const {
    const bool isLong = number > 9;
    const auto digit = [&](int value) { return ProgressNumbers[size_t(value % 10)]; };
    // 12 gives 1 and 2; 7 goes into the first place alone, and the second is emptied.
    parts::setPicture(marker, "numbers/first", digit(isLong ? number / 10 : number));
    parts::setPicture(marker, "numbers/second", isLong ? digit(number) : nullptr);
    marker.find("numbers")->setPosition({isLong ? -21.0f : -11.0f, 0, 0});
}
