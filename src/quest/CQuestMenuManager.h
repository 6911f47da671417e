// The quest menu: lists that lie on one another, from the categories down to the battles of one quest.
// Choosing a row slides the next list in; the back button slides it out again.
//
// The player also lands in a quest's list directly: after its battle, or from a place that leads to it.
//
// Parameters: "questId" opens that quest's list, at its "battleId"; with a "characterName", the list of that
// unit's quest, which leads back to the unit. Of the outer scene: "fromBattle", with the "battleId" that was
// played or its "questId".
//
//   CQuestMenuManager.cpp  entering, the stack of lists, going deeper and back
//   QuestMenuRows.cpp      what the lists of the menu hold
//   QuestMenuBattles.cpp   the battles of a quest, and its stories
#pragma once

#include "quest/CBattleMenuObject.h"
#include "quest/CQuestManager.h"
#include "quest/CQuestMenuUI.h"
#include "shell/lists/ListItem.h"
#include "shell/scenes/CGlobalNavigation.h"

#include <functional>

class CQuestMenuManager : public CQuestManager {
public:
    // Opens what the row stands for.
    void SelectMenuNode(const CBattleMenuObject& node);
    // Opens the list of a quest at one of its battles. False for an unknown quest.
    bool setListByParam(const std::string& questId, const std::string& battleId);
    void updateBattleList() override; // the visible list shows what has changed

    // Each builds a list and slides it in on top of the others.
    void SetMenuList();
    void setStoryList();
    void setCharacterQuestList();
    void setGroupedList(const CBattleMenuObject& data);
    void SetBattleList(const CBattleMenuObject& data, const std::string& battleId);

    void SelectNode(const CTBattleData* data);
    void ShowScenarioDialog(const CTBattleData& battle);

    void onSceneActiveBefore() override;
    void onSceneActiveAfter() override;
    void onSceneDeactiveAfter() override;

    engine::Template menuRow, battleRow;
    REFLECT(CQuestMenuManager, menuRow, battleRow)

private:
    using MenuRows = std::vector<std::shared_ptr<CBattleMenuObject>>;
    using OpenList = std::function<void()>;

    void enterTutorial();
    bool openWanted();
    void openMenu();

    // What the back button does next.
    void stackBack(CGlobalNavigation::TITLE title, std::function<void()> back);
    void stackHome();
    void goBack();
    void leaveRestoredList(const std::string& questId);
    void leaveListAbove();

    engine::Object* topList() const;
    void openMenuRows(const MenuRows& rows);
    engine::Object* openList(
        const engine::Template& row, const ListItems& items, engine::Callback<void()> shown = {});
    void slideIn(engine::Object& list, engine::Callback<void()> shown = {});
    // Slides the top list out, then goes on; with `discard`, it is gone for good by then.
    void slideOut(bool discard, OpenList next);

    void chooseMidmap(const CBattleMenuObject& node);
    void refreshAfterStory(const std::string& questId, const std::string& battleId);

    engine::Ref<engine::Object> menu;
    std::vector<engine::Ref<engine::Object>> showingList;
};
