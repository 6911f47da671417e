// Lists hand their rows one item after the other: a row that has shown another one before looks like a new
// one.
#include "support/RunningGame.h"

#include "data/Item.h"
#include "data/Quest.h"
#include "engine/Json.h"
#include "engine/Time.h"
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "quest/CBattleMenuObject.h"
#include "shell/lists/IListNode.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"
#include "toolkit/Format.h"

using namespace engine;

namespace {

// Loads the tables that the rows read and gives the player a first-run save. Each test then builds
// a list out of real table rows, varies the state of neighbouring items and hands the list to
// expectLikeNew, which compares one row that lives on with a new row for each item.
struct ReusedRowTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // The clock stands still, so a row that shows a time can't differ from its new twin just
        // because a second has passed between the two.
        Time::fix(Vel::C::DateString2UnixTime("2026/12/25 12:00:00"));
        loadFromWorld({"quest", "battle", "battleDetail", "campaign", "character", "characterExp", "equip",
            "equipExp", "reward", "scenario", "item", "item_get", "skill"});
        *save().m_localSave = CLocalSave::firstRun();
        // The deck is optional in the save. An empty one is put in, so that a row asking for it
        // finds a value.
        save().m_save.deck.emplace();
    }
    static CSave& save() { return *CSave::I(); }

    static std::vector<std::string> ids(const std::string& table) {
        std::vector<std::string> all;
        const Json rows = Json::parse(worldTable(table));
        for (const Json& row : rows[table].items()) all.push_back(row["id"].asText());
        return all;
    }
    // Those of quests and battles are made of several columns.
    static std::vector<std::string> ids(
        const std::string& table, std::initializer_list<const char*> columns) {
        std::vector<std::string> all;
        const Json rows = Json::parse(worldTable(table));
        for (const Json& row : rows[table].items()) {
            std::string& id = all.emplace_back();
            // Columns 1, 2 and 3 become "001_002_003_"; the last underscore is then taken off. At
            // least one column has to be given, as pop_back needs a text that isn't empty.
            for (const char* column : columns)
                id += Vel::formatNumber(int64_t(row[column].asNumber()), "000") + "_";
            id.pop_back();
        }
        return all;
    }

    // All that is seen of it.
    static std::string look(const Object& part, const std::string& indent = "\n") {
        // A hidden part gives nothing, and neither does what lies below it: leftovers in there
        // can't be seen and don't count as a difference.
        if (!part.isActiveSelf()) return "";
        std::ostringstream seen;
        const Vec3 place = part.position();
        // The default indent also marks the root, which is written as "row" whatever its name is.
        // Children get one more space per level, so the text shows the tree as well as its parts.
        seen << indent << (indent == "\n" ? "row" : part.name()) << " " << place.x << " " << place.y << " "
             << part.size().x << " " << part.size().y;
        if (const auto* image = part.get<Image>()) {
            const SpritePtr sprite = image->sprite;
            const Color color = image->color;
            seen << " image " << (sprite ? sprite->name : "") << " " << color.r << " " << color.a;
            // Two textures may come under the same sprite name, so the width is compared too.
            if (sprite && sprite->texture) seen << " " << sprite->texture->width();
        }
        if (const auto* text = part.get<Text>()) seen << " \"" << std::string(text->text) << '"';
        if (const auto* button = part.get<Button>()) seen << (button->isInteractable() ? " open" : " closed");
        for (const Object* child : part.children()) seen << look(*child, indent + " ");
        return seen.str();
    }

    // Both the used and the fresh row are made here. setChildren comes before the first
    // UpdateData, so they start from the same state.
    static Object& row(const char* kind) {
        Object& made = *Template(kind).make(overlay().Main.get());
        made.get<IListNode>()->setChildren();
        return made;
    }
    // There and back, so that each follows both of its neighbours.
    static void expectLikeNew(const char* kind, const ListItems& list) {
        // With a single item there would be no earlier one to leave traces. The assertion ends
        // only this helper, not the test that called it.
        ASSERT_GT(list.size(), 1u) << kind;
        std::vector<ListItem> items(list.begin(), list.end());
        // A, B, C becomes A, B, C, C, B, A. The last item follows itself, which also checks that
        // showing the same one again changes nothing.
        items.insert(items.end(), list.rbegin(), list.rend());
        Object& used = row(kind);
        std::set<std::string> looks;
        for (const ListItem& item : items) {
            Object& fresh = row(kind);
            fresh.get<IListNode>()->UpdateData(item);
            used.get<IListNode>()->UpdateData(item);
            ASSERT_EQ(look(used), look(fresh)) << kind;
            // Collected to prove that the comparison means something: if the items all looked
            // alike, a row that ignored its item would pass as well.
            looks.insert(look(fresh));
            fresh.destroy();
        }
        EXPECT_GT(looks.size(), 1u) << kind << ": the items don't differ";
    }
};

TEST_F(ReusedRowTest, OfBattles) {
    ListItems battles;
    for (const std::string& id : ids("battle", {"world", "midmap", "quest", "battle"})) {
        battles.push_back(CData::I()->getBattleData(id));
        // The size is taken after the push: the first battle is cleared with its mission, the
        // second is played but not cleared, the third has no record, and so on. Neighbours thus
        // differ in their state.
        if (battles.size() % 3 == 0) continue; // never played
        auto played = std::make_shared<CSavePlayerQuestBattle>();
        played->battleId = id;
        played->difficulty = 1;
        played->isClear = played->mission1 = battles.size() % 3 == 1;
        save().m_save.questBattleProgress.list.push_back(played);
    }
    // The list was filled directly, so Update runs once it is whole and before a row reads it.
    save().m_save.questBattleProgress.Update();
    expectLikeNew("quest/battle_row", battles);
}

TEST_F(ReusedRowTest, OfTheQuestMenu) {
    std::vector<std::shared_ptr<CBattleMenuObject>> rows;
    for (const std::string& id : ids("quest", {"world", "midmap", "quest"}))
        rows.push_back(std::make_shared<CBattleMenuObject>(id, "quest " + id, id, QUEST_BANNER_TYPE::QUEST));
    expectLikeNew("quest/menu_row", rows);
}

TEST_F(ReusedRowTest, OfPlacesWhereAnItemIsFound) {
    ListItems places;
    for (const std::string& id : ids("item"))
        for (const CTItemGet* place : CData::I()->GetItemGet(id)) places.push_back(place);
    expectLikeNew("quest/item_drop_row", places);
}

TEST_F(ReusedRowTest, OfUnits) {
    ListItems cards, supporters;
    int count = 0;
    for (const std::string& id : ids("character")) {
        const auto card = CSaveCard::GetDummy(CData::I()->getCharacterData(id), 0);
        // Odd counts are released and even ones aren't, so a released unit follows one that isn't,
        // in both directions.
        card->isReleased = ++count % 2;
        card->level = count;
        cards.push_back(card);
        const auto supporter = std::make_shared<CSaveSupportUnit>();
        // Each third supporter has a unit of the id "unknown", and each second one has no message.
        // Within six supporters, each pairing of the two occurs.
        supporter->tid = count % 3 ? id : "unknown";
        supporter->name = id;
        supporter->message = count % 2 ? "よろしく" : "";
        supporter->level = count;
        supporters.push_back(supporter);
    }
    const auto remove = std::make_shared<CSaveCard>();
    // This entry has no unit behind it. As the last one it follows a unit on the way there and
    // comes before that unit on the way back.
    remove->id = remove->tid = "remove";
    cards.push_back(remove);
    // The line of a card node depends on the sort type. The level is the running count, so no two
    // units share the same line.
    save().m_localSave->SaveCardSort(SORT_ORDER::ASCENDING, CARD_SORT_TYPE::LEVEL);
    for (const char* kind : {"lists/card_node", "lists/simple_card_node", "deck/quest_card_node"})
        expectLikeNew(kind, cards);
    expectLikeNew("deck/support_unit", supporters);
}

TEST_F(ReusedRowTest, OfEquipment) {
    ListItems pieces;
    for (const std::string& id : ids("equip")) {
        const auto piece = std::make_shared<CSaveEquip>();
        piece->id = piece->tid = id;
        // Taken before the push: the first piece is open, the second locked, and so on in turn.
        piece->locked = pieces.size() % 2;
        pieces.push_back(piece);
    }
    save().m_localSave->SaveEquipSort(SORT_ORDER::ASCENDING, EQUIP_SORT_TYPE::ATK);
    for (const char* kind : {"lists/equip_node", "lists/simple_equip_node"}) expectLikeNew(kind, pieces);
}

} // namespace
