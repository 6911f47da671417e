// What stands over a quest's battles on the map: its title, the difficulties, the speed tickets, and how many
// missions are achieved, with the rewards that they earn.
#pragma once

#include "engine/draw/Image.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetQuestHeader{"quest/header"};

class CQuestUI : public CCommonAction {
public:
    // Shows the quest; slides in from wherever it is.
    void ShowQuestHeader(const std::string& questId);
    void HideQuestHeader();

    void setQuestTitle(const std::string& questId);
    void UpdateMissionProgress(const std::string& questId);
    void UpdateSpeedTicket();

    void ForwardDifficulty(); // to the next one, in a circle
    void SwitchDifficulty(int difficulty);

    engine::Ref<engine::Object> DifficultySelector, MissionProgress, ProgressBar, RewardMilestone;
    engine::Ref<engine::Image> EventBanner;
    engine::Ref<engine::Text> SpeedTicketNum, questTitle;
    std::vector<engine::SpritePtr> ClosedChestImages, OpendChestImages, ProgressNumbers;
    engine::Template RewardTemplate;

    REFLECT(CQuestUI, DifficultySelector, MissionProgress, ProgressBar, RewardMilestone, EventBanner,
        SpeedTicketNum, questTitle, ClosedChestImages, OpendChestImages, ProgressNumbers, RewardTemplate,
        ForwardDifficulty, SwitchDifficulty)

private:
    struct Milestone {
        std::string questId;
        int step; // from 1
        int achieve;
        std::string reward;
        bool isReceived, isReached;
    };
    void showDifficulties(const std::string& questId);
    void addMilestone(const Milestone& milestone, float place);
    engine::SpritePtr chest(const Milestone& milestone) const;
    void showNumber(const engine::Object& marker, int number) const;

    static constexpr float MaxGauge = 351.5f, MilestoneLength = 338, MinimumLength = 14;
};
