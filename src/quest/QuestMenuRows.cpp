// What the lists of the quest menu hold. They are built anew each time, from what is open now and what the
// player has done.
#include "data/CData.h"
#include "data/Quest.h"
#include "data/Unit.h"
#include "quest/CQuestMenuManager.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Clock.h"

#include <algorithm>

namespace {

using Type = QUEST_BANNER_TYPE;
using MenuRow = std::shared_ptr<CBattleMenuObject>;
using Quests = Rows<CTQuestData>;

constexpr const char* STORY_BANNER = "1";
constexpr const char* CHARACTER_BANNER = "6";
constexpr const char* ARENA_BANNER = "7";
constexpr int ANY_DAY = -1;

// The weekday as a number, from 0 for Sunday to 6 for Saturday, so ANY_DAY can't be mistaken for
// one.
int today() {
    return int(Vel::C::Today().c_encoding());
}

// A quest stands in the menu where its mid map does.
MenuRow questRow(const CTQuestData& quest, const std::string& banner, Type type = Type::QUEST) {
    // Stands in when the mid map is unknown: the quest still gets its row, placed by the default
    // values of this type.
    static const CTMidMapData none;
    const CTMidMapData* found = CData::I()->GetMidMapData(quest.midMapId);
    const CTMidMapData& midmap = found ? *found : none;
    return std::make_shared<CBattleMenuObject>(
        banner, quest.info, quest.id, type, midmap.displayOrder, midmap.world, midmap.midmap);
}

// The row carries the id of the mid map, not of a quest, so its type must be one that is opened by
// a mid map's id.
MenuRow midmapRow(const CTMidMapData& midmap, Type type) {
    return std::make_shared<CBattleMenuObject>(
        midmap.banner, midmap.info, midmap.id, type, midmap.displayOrder, midmap.world, midmap.midmap);
}

// Within a group the quests keep the order they came in, and a group exists only once it has a
// quest. Callers may therefore take front() as its first quest without a check.
Vel::OrderedMap<std::string, Quests> byMidmap(const Quests& quests) {
    Vel::OrderedMap<std::string, Quests> groups;
    for (const CTQuestData* quest : quests) groups[quest->midMapId].push_back(quest);
    return groups;
}

// The families of the player's units that have one of these quests, in the order of the cards.
std::vector<std::string> familiesWith(const Quests& quests) {
    std::vector<std::string> families;
    for (const auto& card : CSave::I()->getCardList().list) {
        const auto family = CData::I()->GetCid2ByCharacterTid(card->tid);
        // Several cards can share a family. It is taken once, at the place of its first card.
        if (!family || std::ranges::count(families, *family)) continue;
        // value1 of a unit's quest holds the family it belongs to; setCharacterQuestList relies on
        // the same match.
        if (std::ranges::count(quests, *family, &CTQuestData::value1)) families.push_back(*family);
    }
    return families;
}

// An event is one row when it has a map or a group; otherwise each of its quests is a row.
void addEvents(std::vector<MenuRow>& rows) {
    const Quests events = CData::I()->GetQuestData(QUEST_TYPE::EVENT, today());
    // Grouping first is what keeps a map to one row: three of today's events on one map make a
    // single row, while three whose mid map is unknown make three rows.
    for (const auto& [midmapId, quests] : byMidmap(events)) {
        const CTMidMapData* midmap = CData::I()->GetMidMapData(midmapId);
        if (midmap && midmap->type == MIDMAP_TYPE::MAP)
            rows.push_back(midmapRow(*midmap, Type::MIDMAP));
        else if (midmap && midmap->type == MIDMAP_TYPE::GROUP)
            rows.push_back(midmapRow(*midmap, Type::GROUP));
        else
            for (const CTQuestData* quest : quests) rows.push_back(questRow(*quest, quest->banner));
    }
}

// A mid map of the story: one row, which opens its map or its first quest.
void addStory(std::vector<MenuRow>& rows, const CTMidMapData& midmap, const CTQuestData& first) {
    // The type decides whose id the row carries: the mid map's own for a map, the first quest's
    // for a list. A mid map of another type adds no row.
    if (midmap.type == MIDMAP_TYPE::MAP)
        rows.push_back(
            std::make_shared<CBattleMenuObject>(midmap.banner, midmap.info, midmap.id, Type::MIDMAP));
    else if (midmap.type == MIDMAP_TYPE::LIST)
        rows.push_back(
            std::make_shared<CBattleMenuObject>(midmap.banner, midmap.info, first.id, Type::QUEST));
}

} // namespace

// Builds the outermost list. Rows are gathered source by source and sorted at the end, so the
// order of the blocks below matters only between rows that tie.
void CQuestMenuManager::SetMenuList() {
    const CData& data = *CData::I();
    MenuRows rows{std::make_shared<CBattleMenuObject>(
        STORY_BANNER, CMSG::T("STORY_BANNER_TITLE"), "story", Type::CATEGORY, 100)};
    for (const CTQuestData* quest : data.GetQuestData(QUEST_TYPE::ARENA, ANY_DAY))
        rows.push_back(questRow(*quest, ARENA_BANNER, Type::ARENA));
    // Daily quests stay in the menu while the function is locked, but with another picture: banner
    // "12" becomes "12_g".
    const char* grey = CSave::I()->IsFunctionReleased(LIMITED_FUNCTION::DAILY_QUEST) ? "" : "_g";
    for (const CTQuestData* quest : data.GetDailyQuestData(today()))
        rows.push_back(questRow(*quest, quest->banner + grey));
    for (const CTQuestData* quest : data.GetQuestData(QUEST_TYPE::SPECIAL, ANY_DAY))
        rows.push_back(questRow(*quest, quest->banner));
    for (const CTQuestData* quest : data.GetCurrentLimitedQuestData())
        rows.push_back(questRow(*quest, quest->banner));
    addEvents(rows);

    const Quests ofUnits = data.GetQuestData(QUEST_TYPE::CHARACTER, ANY_DAY);
    // The category shows only when the player owns a unit with such a quest. A family can be found
    // only if there are quests, so front() below is valid.
    if (!familiesWith(ofUnits).empty()) {
        // This row is never shown. It is built to borrow the place of the first unit quest for the
        // category.
        const MenuRow first = questRow(*ofUnits.front(), "");
        rows.push_back(std::make_shared<CBattleMenuObject>(CHARACTER_BANNER, CMSG::T("CHARA_BANNER_TITLE"),
            "character", Type::CATEGORY, first->displayOrder, first->world, first->midmap));
    }

    // Display order ascends, while the negated world and mid map descend: at order 100, world 3
    // comes before world 2, and within world 3, mid map 5 before 4. Rows equal in all three stay
    // as they were added.
    std::ranges::stable_sort(rows, {},
        [](const MenuRow& row) { return std::tuple(row->displayOrder, -row->world, -row->midmap); });
    openMenuRows(rows);
}

// Lists the mid maps of the story in which the player has progress on at least one quest.
void CQuestMenuManager::setStoryList() {
    const Quests story = CData::I()->GetQuestData(QUEST_TYPE::STORY, ANY_DAY);
    Quests played;
    for (const CTQuestData* quest : story)
        if (std::ranges::any_of(CSave::I()->GetQuestProgress(),
                [&](const auto& progress) { return progress->questId == quest->id; }))
            played.push_back(quest);

    MenuRows rows;
    // With nothing played yet, the whole story is grouped instead, and the loop stops after the
    // first mid map that the tables know. An unknown one is passed over without ending the search.
    for (const auto& [midmapId, quests] : byMidmap(played.empty() ? story : played)) {
        const CTMidMapData* midmap = CData::I()->GetMidMapData(midmapId);
        if (!midmap) continue;
        addStory(rows, *midmap, *quests.front());
        if (played.empty()) break; // a new player sees where it begins
    }
    openMenuRows(rows);
}

void CQuestMenuManager::setCharacterQuestList() {
    const Quests quests = CData::I()->GetQuestData(QUEST_TYPE::CHARACTER, ANY_DAY);
    std::vector<const CTCharacter*> units;
    // Each family is represented by its unit at evolution step 1; a family without one gets no
    // row.
    for (const std::string& family : familiesWith(quests))
        if (const CTCharacter* unit = CData::I()->GetCharacterByCID2AndEvoStep(family, 1))
            units.push_back(unit);
    // Replaces the order of the cards by that of the units; units with equal display order keep
    // the order of the cards.
    std::ranges::stable_sort(units, {}, &CTCharacter::displayOrder);

    MenuRows rows;
    for (const CTCharacter* unit : units) {
        // The result of find is dereferenced unchecked: familiesWith returned only families that
        // are the value1 of some quest, and the unit was looked up by that family. If a family has
        // several quests, the row opens the first.
        const CTQuestData& quest = **std::ranges::find(quests, unit->cId2, &CTQuestData::value1);
        rows.push_back(std::make_shared<CBattleMenuObject>(quest.banner, unit->name, quest.id, Type::QUEST));
    }
    openMenuRows(rows);
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::CHARCTER_QUEST, false);
}

void CQuestMenuManager::setGroupedList(const CBattleMenuObject& data) {
    const auto quests = CData::I()->GetQuestDataByMidmapId(data.nodeId);
    // Without quests no list slides in; the dialog's callback takes the player home.
    if (quests.empty())
        return CSceneManager::I()->showSingleDialog("クエストエラー",
            "開催中のクエストがありませんでした\r\nホームに戻ります",
            then([](int) { CInnerManager::OpenScreen("home"); }));

    // Returns the progress at the normal difficulty, whatever difficulty is chosen at the moment.
    // It serves both for the prerequisite and for the quest itself.
    const auto progress = [](const std::string& questId) {
        return CSave::I()->GetQuestProgress(questId, int(QUEST_DIFFICULTY::NORMAL));
    };
    MenuRows rows;
    for (const auto& [id, quest] : quests) {
        const std::string& before = quest->prerequisite;
        const auto cleared = progress(before);
        // An empty prerequisite and "0" both mean that there is none. Otherwise the earlier quest
        // must have been cleared; progress on it alone isn't enough.
        const bool isOpen = before.empty() || before == "0" || (cleared && cleared->clear);
        // A quest on which the player already has progress stays listed even when its prerequisite
        // isn't cleared.
        if (isOpen || progress(id))
            rows.push_back(std::make_shared<CBattleMenuObject>(quest->banner, quest->name, id, Type::QUEST));
    }
    openMenuRows(rows);
}
