/*
 * Shows the missions of one category at a time and hands out their rewards. initialize() sorts the
 * categories once, and m_index then says which of them showList() puts on the screen; moveTab()
 * changes it and lets the old list leave before the new one is built. A tap goes through
 * selectMission() to a question about either the reward or the way to the mission. Single and
 * collective receipts both end in answered(), which renews the list and then tells the result.
 */
#include "mission/CMissionModel.h"

#include "data/CData.h"
#include "data/DisplayOrder.h"
#include "data/Mission.h"
#include "mission/MissionRows.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/lists/CDotNavigator.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

// None where there is nowhere to go.
std::optional<GLOBAL_ACTION> targetOf(const CTMission& mission) {
    // The mission names its target as text, matched without regard to case. A text that fits no
    // action gives an empty result.
    return engine::enumValue<GLOBAL_ACTION>(mission.action, engine::Case::Ignored);
}

} // namespace

void CMissionModel::created() {
    initialize();
}

void CMissionModel::start() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::MISSION, false);
}

void CMissionModel::initialize() {
    if (const auto* categories = CData::I()->GetMissionCategory())
        for (const auto& [id, row] : *categories) categoryList.push_back(row);
    // m_index counts in the sorted list, so this must be done before the first showList().
    std::ranges::sort(categoryList, inDisplayOrder);
    if (engine::Object* dots = COverlayManager::I()->InstantiateDotNavigation(object().find("dots"))) {
        navigation = dots->get<CDotNavigator>();
        navigation->InitializeNavigation(0, int(categoryList.size()), true);
    }
    showList();
}

// --- the list ---

const CTMissionCategory* CMissionModel::category() const {
    // Null when there are no categories. Callers have to ask before they use it.
    return categoryList.empty() ? nullptr : categoryList[size_t(m_index)];
}

void CMissionModel::showPeriod(const CTMissionCategory& category) {
    const auto date = [](Vel::DateTime time) { return Vel::formatDate(time, "yyyy/MM/dd HH:mm"); };
    parts::write(object(), "heldPeriod/period",
        "開催期間：" + date(category.start_time) + "～" + date(category.end_time));
    parts::show(object(), "heldPeriod", category.displayTime);
}

void CMissionModel::showList() {
    // Stays empty without a category, so the same lines below then show the note and switch the
    // button off.
    MissionRows missions;
    if (const CTMissionCategory* shown = category()) {
        parts::write(object(), "ribbon/title", shown->name);
        showPeriod(*shown);
        missions = missionRows(shown->id);
    }
    parts::show(object(), "List/noMission", missions.rows.empty());
    // Set before the early return, so that an empty list also switches the button off.
    AllReceiveButton->setInteractable(missions.cleared > 0);
    if (missions.rows.empty()) return;
    // The items come back without their type. The cast is right only as long as missionRows() puts
    // nothing but CTMission rows in.
    showingList.show(*object().find("List"), missionListNodeTemplate, missions.rows,
        then([this](const ListItem& item) { selectMission(*item.as<const CTMission>()); }));
}

void CMissionModel::switchList() {
    // The new rows are built only when the old ones have left, by which time m_index already names
    // the new category.
    showingList.leave([this] { showList(); });
}

void CMissionModel::moveTab(bool direction) {
    const int count = int(categoryList.size());
    // A count of 0 would divide by zero below. While the list still moves a further step is
    // dropped, so dots and list stay together.
    if (count == 0 || showingList.isMoving()) return;
    // A step back is count - 1 steps forward: of four categories, 0 goes to (0 + 3) % 4 = 3, and
    // forward from 3 leads to 0 again.
    m_index = (m_index + (direction ? 1 : count - 1)) % count;
    if (navigation) navigation->slide(direction ? CDotNavigator::RIGHT : CDotNavigator::LEFT);
    switchList();
}

// --- a tap on a mission ---

void CMissionModel::selectMission(const CTMission& data) {
    const auto record = CSave::I()->GetPlayerMission(data.id);
    if (record && record->isReceived) return;
    // A mission without a record counts as not yet cleared.
    record && record->isCleared ? askToReceive(data) : askToChallenge(data);
}

void CMissionModel::askToReceive(const CTMission& mission) {
    // Runs only after the player agrees. The mission is held by reference through the question and
    // the server's answer, so its row must outlive both.
    const auto receive = [this, &mission] {
        CNetwork::I()->ReceiveMissinoReward(mission.id, underLoading(then([this, &mission](int result) {
            answered(result, [&mission] {
                CSceneManager::I()->showItemReceiveDialog(CMSG::T("MISSION_REWARD"),
                    CMSG::T("MISSION_REWARD_RECEIVED"), mission.itemNum, mission.itemId, mission.itemType,
                    {});
            });
        })));
    };
    confirm(CMSG::T("MISSION_CLEARED"), CMSG::T("MISSION_CONFIRM_RECEIVE", mission.name, mission.description),
        then(receive));
}

void CMissionModel::askToChallenge(const CTMission& mission) {
    const std::string title = CMSG::T("MISSION_CONFIRMATION_TITLE");
    const auto target = targetOf(mission);
    // With nowhere to go there is nothing to agree to, so the player only gets a note.
    if (!target)
        return notice(
            title, CMSG::T("MISSION_CONFIRMATION_DETAIL_NO_CHALLENGE", mission.name, mission.description));
    const auto challengeMission = [target = *target, &mission] {
        CSceneManager::I()->GlobalAction(target, mission.actionParam);
    };
    confirm(title, CMSG::T("MISSION_CONFIRMATION_DETAIL", mission.name, mission.description),
        then(challengeMission));
}

// --- receiving ---

// A failure may be no more than a lost reply, and then the mission is over all the same.
void CMissionModel::answered(int result, const std::function<void()>& tellReward) {
    // The answer may come when this panel no longer runs. Then the list is left alone, but the
    // player still hears the result.
    if (isRunning()) switchList();
    if (result == NET_OK) return tellReward();
    notice(CMSG::T("MISSION_REWARD"), CMSG::T("MISSION_REWARD_RECEIVE_ERROR"));
}

void CMissionModel::ReceiveAll() {
    const CTMissionCategory* const shown = category();
    const std::vector<std::string> ids = shown ? receivableMissions(shown->id) : std::vector<std::string>();
    // Also covers the missing category, so `shown` is never null where its name is used below.
    if (ids.empty()) return;
    // The ids are copied before the question is put, so what is sent is the choice made at the
    // tap, even if a mission is cleared in the meantime.
    const auto receive = [this, ids] {
        CNetwork::I()->ReceiveMissinoRewards(ids, underLoading(then([this](int result) {
            answered(result, [] { notice(CMSG::T("MISSION_REWARD"), CMSG::T("MISSION_REWARD_RECEIVED")); });
        })));
    };
    confirm(CMSG::T("MISSION_CLEARED"),
        CMSG::T("MISSION_CATEGORY_RECEIVE", shown->name, MOST_RECEIVED_AT_ONCE), then(receive));
}
