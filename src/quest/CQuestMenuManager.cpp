/*
 * Runs the quest menu as a stack of sliding lists, showingList, whose last entry is the one in
 * use. Entering leads to the tutorial, to a list that the scene parameters ask for, or to the top
 * menu. A tap on a row either opens another screen or slides the top list out and builds a deeper
 * one, stacking a back callback with it, so lists and callbacks have to stay in step. When a
 * deeper list was opened directly, those above it do not exist yet and are built on the way back.
 */
#include "quest/CQuestMenuManager.h"

#include "data/CData.h"
#include "data/Quest.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"

using engine::Object;
using Title = CGlobalNavigation::TITLE;

namespace {

constexpr const char* TUTORIAL_BATTLE = "050_010_010_020";
// Both the place where a list is created and the end of its slide, so the two cannot differ.
constexpr engine::Vec2 LIST_PLACE{-15, 140};

} // namespace

// --- entering and leaving ---

void CQuestMenuManager::onSceneActiveBefore() {
    // Entries from an earlier visit would otherwise be taken for the top list, and goBack would
    // count them.
    showingList.clear();
    currentDifficulty = QUEST_DIFFICULTY::NORMAL;
}

void CQuestMenuManager::onSceneActiveAfter() {
    loadCampaigns(); // not earlier: when the menu is entered from itself, it is left only by now
    if (CSave::I()->isInTutorial()) return enterTutorial();
    if (!menu) menu = GetQuestMenu();
    if (!openWanted()) openMenu();
}

void CQuestMenuManager::enterTutorial() {
    // Only the DECK step goes on to the sortie; any other flag hands over to the tutorial scene.
    // The callback below is empty because no list has been opened that could come back.
    if (CSave::I()->GetTutorialFlag() != TUTORIAL_FLAG::DECK) {
        CSceneManager::I()->showScene("tutorial", sceneParams({}));
        return;
    }
    SelectBattleNode(CData::I()->getBattleData(TUTORIAL_BATTLE), {});
    COverlayManager::I()->ShowTutorialUI();
}

// The list that the last battle was chosen in, or that the way here asked for.
bool CQuestMenuManager::openWanted() {
    // Taken before the reset, because the parameters are still read below.
    const SceneParamsRef scene = CSceneManager::I()->getSceneParams();
    CSceneManager::I()->ResetSceneParams(); // they act once
    if (scene->has("fromBattle")) {
        const std::string battleId = scene->text("battleId", "0");
        const CTBattleData* battle = CData::I()->getBattleData(battleId);
        // The quest of the battle itself counts; the questId passed along is used only when the
        // battle is unknown. If the quest is unknown too, false makes the caller open the top
        // menu.
        return setListByParam(battle ? battle->questId : scene->text("questId"), battleId);
    }

    const SceneParamsRef wanted = CInnerManager::I()->GetSceneParams();
    if (!wanted || !wanted->has("questId")) return false;
    const std::string questId = wanted->text("questId");
    if (!wanted->has("characterName")) return setListByParam(questId, wanted->text("battleId", "0"));

    // With a character's name the list carries that name instead of the quest's info, and back
    // leads to the equip screen and not to a list above.
    SetBattleList({questId, wanted->text("characterName"), questId, QUEST_BANNER_TYPE::QUEST}, "0");
    stackBack(Title::battle_select, [] {
        CInnerManager::OpenScreen("equip", sceneParams({{"showUnitModel", 1}}));
    });
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::CHARCTER_QUEST, false);
    menu->get<CQuestMenuUI>()->ShowQuestMenu();
    return true;
}

void CQuestMenuManager::openMenu() {
    SetMenuList();
    stackHome();
    menu->get<CQuestMenuUI>()->ShowQuestMenu();
}

bool CQuestMenuManager::setListByParam(const std::string& questId, const std::string& battleId) {
    const CTQuestData* quest = CData::I()->GetQuestData(questId);
    // Tested before anything is built, so a false leaves neither a list nor a back callback
    // behind.
    if (!quest) return false;
    SetBattleList({questId, quest->info, questId, QUEST_BANNER_TYPE::QUEST}, battleId);
    // Which list lies above is worked out only when the player goes back; until then the quest's
    // id is all that has to be kept.
    stackBack(Title::battle_select, [this, questId] { leaveRestoredList(questId); });
    menu->get<CQuestMenuUI>()->ShowQuestMenu();
    return true;
}

void CQuestMenuManager::onSceneDeactiveAfter() {
    ResetMember();
    // After an entry into the tutorial the menu may be null, since enterTutorial is called before
    // it is fetched.
    if (menu) menu->get<CQuestMenuUI>()->HideQuestMenu();
}

// --- deeper ---

void CQuestMenuManager::SelectMenuNode(const CBattleMenuObject& node) {
    // Mid maps and the arena leave for another screen at once. The other types only set next,
    // which builds the new list when the old one has slid out.
    OpenList next;
    switch (node.type) {
    case QUEST_BANNER_TYPE::MIDMAP: return chooseMidmap(node);
    case QUEST_BANNER_TYPE::ARENA: CInnerManager::OpenScreen("arena", sceneParams({})); return;
    case QUEST_BANNER_TYPE::CATEGORY:
        // Any category other than "story" opens the character quests.
        next = [this, isStory = node.nodeId == "story"] {
            isStory ? setStoryList() : setCharacterQuestList();
        };
        break;
    // The node is copied, as next runs after the slide, when the reference to the tapped row's
    // object may no longer hold.
    case QUEST_BANNER_TYPE::GROUP: next = [this, node] { setGroupedList(node); }; break;
    case QUEST_BANNER_TYPE::QUEST: {
        const CTQuestData* quest = CData::I()->GetQuestData(node.nodeId);
        if (!quest) return;
        // Tested before the slide, so a locked daily quest leaves the list and the back callbacks
        // as they were.
        if (quest->type == QUEST_TYPE::DAILY &&
            !CSave::I()->IsFunctionReleased(LIMITED_FUNCTION::DAILY_QUEST))
            return notice(CMSG::T("FUNCTION_NOT_RELEASED_TITLE"),
                CData::I()->GetFunctionReleaseCondition(LIMITED_FUNCTION::DAILY_QUEST));
        next = [this, node] { SetBattleList(node, "0"); };
    }
    }
    // The old list is hidden but not discarded: it stays in the stack for goBack to slide in
    // again.
    slideOut(false, next);
    stackBack(node.type == QUEST_BANNER_TYPE::QUEST ? Title::battle_select : Title::quest_select,
        [this] { goBack(); });
}

void CQuestMenuManager::chooseMidmap(const CBattleMenuObject& node) {
    const CTMidMapData* midmap = CData::I()->GetMidMapData(node.nodeId);
    if (!midmap) return;
    // An event map without event data for the player leads to the event screen; once there is such
    // data, the row opens the map itself.
    if (midmap->isEvent && !CSave::I()->GetPlayerEventData(midmap->eventId))
        CInnerManager::OpenScreen("event", sceneParams({{"eventId", midmap->eventId}}));
    else
        CInnerManager::OpenScreen(
            "quest", sceneParams({{"from", std::string("questMenu")}, {"midmapId", node.nodeId}}));
}

// --- back ---

void CQuestMenuManager::stackBack(Title title, std::function<void()> back) {
    CGlobalNavigation::I()->StackCallback(then(std::move(back)), title);
}

void CQuestMenuManager::stackHome() {
    stackBack(Title::quest_select, [] { CInnerManager::OpenScreen("home"); });
}

// To the list that the top one was chosen in. It waits below it.
void CQuestMenuManager::goBack() {
    if (showingList.size() < 2) return;
    // The top list is erased before the inner step runs. With menu, group and battles in the
    // stack, battles goes and topList then gives group.
    slideOut(true, [this] {
        if (Object* list = topList()) slideIn(*list);
    });
}

// To the list in which the quest stands, which has to be built first.
void CQuestMenuManager::leaveRestoredList(const std::string& questId) {
    if (!topList()) return SetMenuList();
    const CTQuestData* quest = CData::I()->GetQuestData(questId);
    const CTMidMapData* midmap = quest ? CData::I()->GetMidMapData(quest->midMapId) : nullptr;
    // The character type is tested before the map, so the map of such a quest does not matter. An
    // unknown quest ends in the last branch, at the top menu. The first two branches stack
    // leaveListAbove because the list they build has no menu waiting below it.
    if (quest && quest->type == QUEST_TYPE::CHARACTER) {
        slideOut(true, [this] { setCharacterQuestList(); });
        stackBack(Title::quest_select, [this] { leaveListAbove(); });
    } else if (midmap && midmap->type == MIDMAP_TYPE::GROUP) {
        const CBattleMenuObject group{midmap->banner, midmap->info, midmap->id, QUEST_BANNER_TYPE::GROUP};
        slideOut(true, [this, group] { setGroupedList(group); });
        stackBack(Title::quest_select, [this] { leaveListAbove(); });
    } else {
        slideOut(true, [this] { SetMenuList(); });
        stackHome();
    }
}

void CQuestMenuManager::leaveListAbove() {
    if (topList())
        slideOut(true, [this] { SetMenuList(); });
    else
        SetMenuList();
    stackHome();
}

// --- the stack of lists ---

Object* CQuestMenuManager::topList() const {
    return showingList.empty() ? nullptr : showingList.back().get();
}

Object* CQuestMenuManager::openList(
    const engine::Template& row, const ListItems& items, engine::Callback<void()> shown) {
    COverlayManager& overlay = *COverlayManager::I();
    Object* const list = overlay.createListViewObject(
        {{750, 810}, LIST_PLACE, {730, 810}, {0, 0}}, menu->get<CQuestMenuUI>()->getListContainer());
    // From here on this is the top list, the one that slideOut and updateBattleList act on, even
    // while it is still sliding in.
    showingList.push_back(list);
    overlay.SetListViewItems(list, row, items);
    slideIn(*list, std::move(shown));
    return list;
}

void CQuestMenuManager::openMenuRows(const MenuRows& rows) {
    // An item that is no CBattleMenuObject gives null here, and its tap is ignored.
    COverlayManager::I()->SetListViewItemCallback(openList(menuRow, rows), then([this](const ListItem& item) {
        if (const auto row = item.as<CBattleMenuObject>()) SelectMenuNode(*row);
    }));
}

void CQuestMenuManager::slideIn(Object& list, engine::Callback<void()> shown) {
    auto& slide = *list.get<CCommonAction>();
    slide.SetDestination(LIST_PLACE);
    slide.Show(CCommonAction::RIGHT, std::move(shown));
}

void CQuestMenuManager::slideOut(bool discard, OpenList next) {
    Object* const list = topList();
    // Without a list next runs before slideOut returns, otherwise only when the slide has ended,
    // so code after a call must work in either order.
    if (!list) return next();
    list->get<CCommonAction>()->Hide(
        CCommonAction::RIGHT, then([this, discard, next, list = engine::Ref<Object>(list)] {
            if (!menu) return; // the screen was left meanwhile
            if (discard) {
                // Erased by identity and not as the last entry, because another list may have been
                // pushed during the slide. It has to be gone before next runs, or next would find
                // the old list still on top.
                std::erase_if(showingList, [&](const auto& shown) { return shown.get() == list.get(); });
                if (list) list->destroy();
            }
            next();
        }));
}

// Only the top list is refreshed; those waiting below it are not touched here.
void CQuestMenuManager::updateBattleList() {
    COverlayManager::I()->UpdateListView(topList(), false);
}
