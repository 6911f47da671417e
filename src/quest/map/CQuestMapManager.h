// The quest map: the picture of a mid map, with an icon for every quest that the player may play, and the
// player's favourite unit at the last one.
//
// Entering it asks the server for quests that can be opened now; they appear one after the other. A tap on an
// icon shows the quest's battles.
//
// Parameters: "midmapId" is the map to show, and "from" the screen to go back to. With "material" there,
// "itemGet", a const CTItemGet*, is the battle that gives the wanted item. Of the outer scene: the "questId"
// and "battleId" that were played.
//
//   CQuestMapManager.cpp    entering, leaving and the way back
//   QuestMapBuilding.cpp    which quests are open, and their icons
//   QuestMapSelection.cpp   the battles of a quest, its stories and mission rewards
#pragma once

#include "engine/Newest.h"
#include "engine/scene/Template.h"
#include "quest/CQuestManager.h"
#include "quest/map/CMidMap.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"

struct CTInMidMapSubData;
struct CTInQuestData;
struct CTMidMapData;
class CQuestUI;

class CQuestMapManager : public CQuestManager {
public:
    // None outside of the menu scene.
    static CQuestMapManager* I() { return engine::Newest<CQuestMapManager>::get(); }

    // Whether the player may drag and zoom the map and choose quests on it.
    bool CanMoveMidmap() const { return canMoveMidmap; }

    // Opens the list of a quest's battles at one of them; "0" for none.
    void SelectMidMapIcon(const std::string& id, const std::string& startBattleId);
    void ChangeDifficulty(int difficulty) override;
    void ShowScenarioDialog(const CTBattleData& battle);
    void ShowQuestMissionRewardDialog(const std::string& questId, int step);

    void updateBattleList() override;
    void UpdateTicketNum() override;

    void created() override;

    void onSceneActiveBefore() override;
    void onSceneActiveAfter() override;
    void onSceneDeactiveBefore() override;
    void onSceneDeactiveAfter() override;

    engine::Ref<CMidMap> midMapParent;
    engine::Template midMapIcon, questBattleListNodeTemplate;
    REFLECT(CQuestMapManager, midMapParent, midMapIcon, questBattleListNodeTemplate)

private:
    using Texts = std::vector<std::string>;
    static constexpr int NORMAL = int(QUEST_DIFFICULTY::NORMAL), HARD = int(QUEST_DIFFICULTY::HARD);

    // --- entering and leaving ---
    bool findMap();
    void refuseMap(const std::string& reason);
    void stackWayBack();
    void openItemSource();

    // --- which quests are open ---
    void checkProgress(const std::string& currentId);
    void readProgress();
    void findHighestDifficulty();
    bool hasUnreleasedQuest() const;
    void askForRelease(const std::string& midmapId, bool isFirstVisit);
    void endRelease(int result, const Texts& released, bool isFirstVisit);
    const CSave::Quests& openQuests() const; // the player's records at normal difficulty
    bool isOpen(std::string_view questId) const;

    // --- the map ---
    void initializeMap(const Texts& newRelease = {});
    void resetMap();
    void placeFigure();
    void addIcon(const CTInQuestData& place);
    Vel::NodeRef makeReleaseAnimation(engine::Object& icon, const CTInQuestData& place);
    void standAt(const CTInQuestData& place);
    void showPictureOfLastIcon(const std::string& questId);

    // --- the battles of a quest ---
    void openBattleList(const CTInQuestData& place, const std::string& startBattleId);
    void endOpening(const CTBattleData* startBattle);
    void SelectNode(const CTBattleData& battle);
    void closeList(engine::Callback<void()> closed = {}); // slides it out
    void leaveList();                                     // back to the map
    void reopenQuest(const std::string& startBattleId);
    void endStory(const CTBattleData& battle, const std::string& questId, bool wasCleared);
    void showReleased(); // the map anew, with the quests that have opened
    void offerQuestStory(const std::string& questId);
    void releasePlayer(); // who may move the map and choose a quest again
    CQuestUI& header() const;

    const CTInMidMapSubData* m_InMidMapData = nullptr;
    const CTMidMapData* m_MidMapData = nullptr;
    engine::Ref<engine::Object> animationChild; // the favourite unit's figure
    std::vector<engine::Ref<engine::Object>> icons;
    Vel::OrderedMap<int, CSave::Quests> questAllProgress; // on this map, by difficulty
    std::string currentQuestId;                           // whose list was opened last
    std::string currentMidmap;                            // whose own picture was loaded last
    bool canMoveMidmap = true;
    bool isShowing = false; // a list is on its way in
    engine::Ref<engine::Object> questHeader, showingQuestList;
};
