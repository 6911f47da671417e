// The last level of the quest menu: the battles of a quest, and the stories among them.
#include "data/CData.h"
#include "data/Quest.h"
#include "net/CNetwork.h"
#include "quest/CQuestMenuManager.h"
#include "quest/OpenBattles.h"
#include "quest/StoryOffer.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

namespace {

constexpr int NORMAL = int(QUEST_DIFFICULTY::NORMAL);

std::vector<std::string> battlesOf(std::string_view questId) {
    std::vector<std::string> ids;
    for (const CTBattleData* battle : CData::I()->GetBattleDataByQuestId(questId)) ids.push_back(battle->id);
    return ids;
}

// As the quest map orders them, where there is one.
std::vector<std::string> orderedBattlesOf(const CTQuestData& quest) {
    const CTInMidMapSubData* map = CData::I()->getInMidMapData(quest.midMapId);
    if (!map) return battlesOf(quest.id);
    const auto* place = map->questDictionary.find(quest.id);
    // A quest that its map doesn't list gets no battles, rather than those of the battle table.
    return place ? (*place)->battles : std::vector<std::string>();
}

// Looks at the normal difficulty alone, the one at which openBattles lists stories. No progress
// counts as not cleared.
bool isCleared(const std::string& battleId) {
    const auto progress = CSave::I()->GetQuestBattleProgress(battleId, NORMAL);
    return progress && progress->isClear;
}

} // namespace

// Opens the list of the battles that openBattles finds at the current difficulty. An unknown quest
// leaves the menu as it is.
void CQuestMenuManager::SetBattleList(const CBattleMenuObject& data, const std::string& battleId) {
    const CTQuestData* quest = CData::I()->GetQuestData(data.nodeId);
    if (!quest) return;
    const OpenBattles open = openBattles(orderedBattlesOf(*quest), int(currentDifficulty), battleId);
    // Scrolling waits until the list has been shown, and looks up the top list at that moment.
    // When the battle asked for isn't open, focus is null and an empty item is passed instead.
    engine::Object* const list = openList(battleRow, open.battles, then([this, focus = open.focus] {
        COverlayManager::I()->ScrollListView(topList(), focus ? ListItem(focus) : ListItem(), true);
    }));
    COverlayManager::I()->SetListViewItemCallback(list, then([this](const ListItem& item) {
        if (const auto battle = item.as<const CTBattleData>()) SelectNode(battle.get());
    }));
    if (quest->type == QUEST_TYPE::DAILY)
        CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::DAILY_QUEST, false);
}

// Sends a story to its dialog and any other battle to SelectBattleNode. When that returns true,
// the menu is hidden, and the callback given to it shows the menu again.
void CQuestMenuManager::SelectNode(const CTBattleData* data) {
    if (!data) return;
    if (!data->scenarioId.empty()) return ShowScenarioDialog(*data);
    const bool isLeaving = SelectBattleNode(data, then([this] {
        if (menu) menu->setActive(true);
    }));
    if (isLeaving) menu->setActive(false);
}

// --- stories ---

void CQuestMenuManager::ShowScenarioDialog(const CTBattleData& battle) {
    if (battle.scenarioId.empty()) return;
    // Hides the menu only once the story is really going to play; after a no from the player or
    // the server it stays as it was.
    const auto decided = [this](bool isPlaying) {
        if (isPlaying && menu) menu->setActive(false);
    };
    // The battle is copied because this runs long after the method has returned. wasRead is taken
    // now, before the story plays, so that watching an old story again neither reports it nor
    // rebuilds the list.
    const auto ended = [this, battle, wasRead = isCleared(battle.id)] {
        if (menu) menu->setActive(true);
        if (wasRead) return;
        // It was read before, but the reply that told it was lost.
        if (isCleared(battle.id)) return refreshAfterStory(battle.questId, battle.id);
        // The list is refreshed from the reply's callback, not right after sending, because
        // openBattles reads the saved progress to decide whether the next battle shows.
        CNetwork::I()->CompleteScenario(battle.questId, battle.id, battle.scenarioId,
            underLoading(then([this, battle](int, bool) { refreshAfterStory(battle.questId, battle.id); })));
    };
    offerStory({battle.questId, battle.id, battle.scenarioId, then(decided), then(ended)});
}

// The next battle may be open now.
void CQuestMenuManager::refreshAfterStory(const std::string& questId, const std::string& battleId) {
    // Refills the list that is on top instead of opening another, so the stack of lists doesn't
    // grow.
    engine::Object* const list = topList();
    if (!list || !CData::I()->GetQuestData(questId)) return;
    // Stories are listed at the normal difficulty only, so that is the one to rebuild. With battle
    // 1 and story 2 now cleared, the list becomes 1, 2, 3, and focuses on 2.
    const OpenBattles open = openBattles(battlesOf(questId), NORMAL, battleId);
    COverlayManager::I()->SetListViewItems(list, battleRow, open.battles);
    slideIn(*list, then([this, focus = open.focus] {
        COverlayManager::I()->ScrollListView(topList(), focus ? ListItem(focus) : ListItem(), true);
    }));
}
