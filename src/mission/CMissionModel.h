// The missions, one category at a time: what is to be done for which reward, and how far it is. A tap on a
// cleared one receives its reward; a tap on another leads to where it can be done.
#pragma once

#include "engine/ui/Button.h"
#include "shell/lists/SlidingList.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

class CDotNavigator;
struct CTMission;
struct CTMissionCategory;

inline constexpr Panel GetMissionObject{"mission/panel"};

class CMissionModel : public CCommonAction {
public:
    void moveTab(bool direction); // true: to the next one
    void showList();
    // The present list slides out, and then the tab's list is shown.
    void switchList();

    void selectMission(const CTMission& data);
    void ReceiveAll();

    engine::Template missionListNodeTemplate;
    engine::Ref<engine::Button> AllReceiveButton;

    void created() override;
    void start() override;
    REFLECT(CMissionModel, missionListNodeTemplate, AllReceiveButton, moveTab, ReceiveAll)

private:
    void initialize();
    const CTMissionCategory* category() const; // none without any categories
    void showPeriod(const CTMissionCategory& category);

    void askToReceive(const CTMission& mission);
    void askToChallenge(const CTMission& mission);
    // Shows how things stand after the server's answer, and then tells of the reward or of the failure.
    void answered(int result, const std::function<void()>& tellReward);

    SlidingList showingList{*this};
    engine::Ref<CDotNavigator> navigation;
    std::vector<const CTMissionCategory*> categoryList;
    int m_index = 0;
};
