// What comes of choosing a quest on the map: the list of its battles, its stories, and what its missions
// earn.
#include "data/CData.h"
#include "data/Item.h"
#include "data/Quest.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "quest/OpenBattles.h"
#include "quest/StoryOffer.h"
#include "quest/map/CQuestMapManager.h"
#include "quest/map/CQuestUI.h"
#include "quest/map/QuestIcon.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"

using engine::Object;

namespace {

// Below the header, which hangs from the top of the screen.
constexpr engine::Vec2 TOP{0.5f, 1};
constexpr engine::Vec2 LIST_PLACE{0, -787}, LIST_SIZE{750, 615}, SCROLL_SIZE{700, 615};

// Asks for the normal difficulty whatever currentDifficulty is; a quest without saved progress
// counts as not cleared.
bool isQuestCleared(const std::string& questId) {
    const auto quest = CSave::I()->GetQuestProgress(questId, int(QUEST_DIFFICULTY::NORMAL));
    return quest && quest->clear;
}

} // namespace

// --- the battles of a quest ---

void CQuestMapManager::SelectMidMapIcon(const std::string& id, const std::string& startBattleId) {
    const auto* entry = m_InMidMapData ? m_InMidMapData->questDictionary.find(id) : nullptr;
    // A refused choice changes nothing. The two flags are set the other way below, so a second tap
    // stops here while the first is being handled, and reopenQuest must call releasePlayer before
    // it comes back through this check.
    if (!entry || isShowing || !canMoveMidmap || !isOpen(id)) return;
    // The fall back to normal stays in currentDifficulty, so what is saved and the list that opens
    // agree with each other.
    if (!CSave::I()->GetQuestProgress(id, int(currentDifficulty)))
        currentDifficulty = QUEST_DIFFICULTY::NORMAL;

    // From here the map is held. Each way on has to let it go again: endOpening ends isShowing for
    // a list, and offerQuestStory calls releasePlayer when there is no story or the player
    // declines.
    isShowing = true;
    canMoveMidmap = false;
    currentQuestId = id;
    CSave::I()->SetLastQuestId(id, int(currentDifficulty));
    CSave::I()->SetLastDifficulty(int(currentDifficulty));
    standAt(**entry);
    if ((*entry)->battles.empty())
        offerQuestStory(id);
    else
        openBattleList(**entry, startBattleId);
}

void CQuestMapManager::openBattleList(const CTInQuestData& place, const std::string& startBattleId) {
    const OpenBattles open = openBattles(place.battles, int(currentDifficulty), startBattleId);
    COverlayManager& overlay = *COverlayManager::I();
    Object* const list = overlay.createListViewObject({LIST_SIZE, LIST_PLACE, SCROLL_SIZE, {0, 0}});
    list->setAnchors(TOP, TOP);
    // Kept for SelectNode, which hides and shows the list, and for closeList, which destroys it.
    showingQuestList = list;
    overlay.SetListViewItems(list, questBattleListNodeTemplate, open.battles);
    overlay.SetListViewItemCallback(list, then([this](const ListItem& item) {
        if (const auto battle = item.as<const CTBattleData>()) SelectNode(*battle);
    }));

    auto& slide = *list->get<CCommonAction>();
    slide.SetDestination(LIST_PLACE);
    // isShowing lasts until the slide has ended, so ChangeDifficulty can't close a list that is
    // still coming in.
    slide.Show(CCommonAction::RIGHT, then([this, focus = open.focus] { endOpening(focus); }));
    header().ShowQuestHeader(place.id);
    // Whoever closes the list other than by going back must Pop this entry, as ChangeDifficulty
    // and ShowScenarioDialog do. Otherwise a later step back would run leaveList for a list that
    // is gone.
    CGlobalNavigation::I()->StackCallback(then([this] { leaveList(); }),
        m_MidMapData->isEvent ? CGlobalNavigation::none : CGlobalNavigation::quest_select);
}

void CQuestMapManager::endOpening(const CTBattleData* startBattle) {
    isShowing = false;
    const SceneParamsRef wanted = CInnerManager::I()->GetSceneParams();
    const auto* source = wanted ? wanted->get<const CTItemGet*>("itemGet") : nullptr;
    // A player sent here from the materials to get an item is taken to the battle named by that
    // item, in place of the focus openBattles chose.
    if (source && *source && wanted->text("from") == "material")
        startBattle = CData::I()->getBattleData((*source)->battleId);
    if (startBattle) COverlayManager::I()->ScrollListView(showingQuestList.get(), startBattle, true);
}

// A battle with a story offers the story and never reaches the sortie. For the others the header
// and list are only hidden, so that the callback can bring the same ones back.
void CQuestMapManager::SelectNode(const CTBattleData& battle) {
    if (!battle.scenarioId.empty()) return ShowScenarioDialog(battle);
    const auto show = [this](bool isShown) {
        if (questHeader) questHeader->setActive(isShown);
        if (showingQuestList) showingQuestList->setActive(isShown);
    };
    // They are hidden only if SelectBattleNode says it went ahead; otherwise the player keeps the
    // list.
    if (SelectBattleNode(&battle, then([show] { show(true); }))) show(false);
}

// Calls closed in either case: at once without a list, or after the list has been hidden and
// destroyed.
void CQuestMapManager::closeList(engine::Callback<void()> closed) {
    if (!showingQuestList) return closed();
    // Holds its own reference, so it destroys the list that was hidden here even if
    // showingQuestList names a newer one by then.
    const auto end = [list = showingQuestList, closed] {
        if (list) list->destroy();
        closed();
    };
    COverlayManager::I()->HideListView(showingQuestList.get(), then(end));
}

void CQuestMapManager::leaveList() {
    releasePlayer();
    if (questHeader) header().HideQuestHeader();
    closeList();
}

void CQuestMapManager::reopenQuest(const std::string& startBattleId) {
    releasePlayer();
    SelectMidMapIcon(currentQuestId, startBattleId);
}

void CQuestMapManager::ChangeDifficulty(int difficulty) {
    // Refused while a list is opening or being exchanged, for the difficulty already chosen, and
    // for one that questAllProgress doesn't hold.
    if (isShowing || difficulty == int(currentDifficulty) || !questAllProgress.contains(difficulty)) return;
    currentDifficulty = QUEST_DIFFICULTY(difficulty);
    initializeMap();
    if (!showingQuestList) return reopenQuest("0");
    isShowing = true; // no further change until the new list is there
    // The old list's entry is popped before reopenQuest, as openBattleList stacks a new one. The
    // other way round, Pop would take the new entry.
    closeList(then([this] {
        CGlobalNavigation::I()->Pop();
        reopenQuest("0");
    }));
}

// --- stories ---

void CQuestMapManager::ShowScenarioDialog(const CTBattleData& battle) {
    if (battle.scenarioId.empty()) return;
    // Copied, because currentQuestId may name another quest by the time the story has ended.
    const std::string questId = currentQuestId;
    // Declining leaves the list as it is. Accepting takes down the header and list and pops their
    // way back; endStory later reopens the quest or goes on to showReleased.
    const auto decided = [this](bool isPlaying) {
        if (!isPlaying) return;
        if (questHeader) header().HideQuestHeader();
        if (!showingQuestList) return;
        closeList();
        CGlobalNavigation::I()->Pop();
    };
    // wasCleared is read now, before the story plays, so that endStory can tell a quest that was
    // already cleared from one cleared since. The battle is copied for the same wait.
    const auto ended = [this, battle, questId, wasCleared = isQuestCleared(questId)] {
        endStory(battle, questId, wasCleared);
    };
    offerStory({questId, battle.id, battle.scenarioId, then(decided), then(ended)});
}

void CQuestMapManager::endStory(const CTBattleData& battle, const std::string& questId, bool wasCleared) {
    const auto seen = CSave::I()->GetQuestBattleProgress(battle.id, NORMAL);
    // A story already recorded in a cleared quest needs no request: if the quest was cleared
    // beforehand, the list just reopens at this battle.
    if (seen && seen->isClear && isQuestCleared(questId)) {
        if (wasCleared) return reopenQuest(battle.id);
        return showReleased(); // it was read before, but the reply that told it was lost
    }
    CNetwork::I()->CompleteScenario(questId, battle.id, battle.scenarioId,
        underLoading(then([this, questId, id = battle.id](int, bool isCleared) {
            // The first reply, which tells it, may have been lost.
            if (isCleared || isQuestCleared(questId)) return showReleased();
            // The quest isn't cleared yet, so the icons are brought up to date and the player
            // returns to the list, at the battle just read.
            for (const auto& icon : icons) icon->get<QuestIcon>()->UpdateIcon();
            reopenQuest(id);
        })));
}

void CQuestMapManager::showReleased() {
    releasePlayer();
    checkProgress(currentMidmap);
}

// Of a quest that is a story alone.
void CQuestMapManager::offerQuestStory(const std::string& questId) {
    const CTQuestData* quest = CData::I()->GetQuestData(questId);
    // SelectMidMapIcon has already held the map, so leaving here without releasePlayer would lock
    // it.
    if (!quest || !CData::I()->getScenarioMaster(quest->scenarioId)) return releasePlayer();
    const auto decided = [this](bool isPlaying) {
        if (!isPlaying) releasePlayer();
    };
    // After accepting, the map stays held until the reply, whatever its result, reaches
    // showReleased.
    const auto ended = [this, questId, storyId = quest->scenarioId] {
        CNetwork::I()->CompleteQuestScenario(
            questId, storyId, underLoading(then([this](int) { showReleased(); })));
    };
    offerStory({questId, "", quest->scenarioId, then(decided), then(ended)});
}

// --- what missions earn ---

void CQuestMapManager::ShowQuestMissionRewardDialog(const std::string& questId, int step) {
    // Static, so the reply's lambda can use it without capturing it.
    static constexpr const char* TITLE = "オプション報酬";
    CNetwork::I()->RecieveMissionReward(questId, int(currentDifficulty), step,
        underLoading(then([this, questId](int result, const std::string& rewardId) {
            const CTReward* reward = CData::I()->getRewardData(rewardId);
            if (result != NET_OK)
                notice(TITLE, "オプション報酬の\n受け取りに失敗しました");
            else if (reward)
                CSceneManager::I()->showItemReceiveDialog(TITLE,
                    "オプション報酬をプレゼントボックスに送付しました", std::to_string(reward->num),
                    reward->param, reward->type, {});
            // Done after a failure too, and also when the reward is unknown and no dialog appears.
            if (questHeader) header().UpdateMissionProgress(questId);
        })));
}
