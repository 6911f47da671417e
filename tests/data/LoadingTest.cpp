/*
 * Checks how table texts become rows in the store, and what remains of a table when a text is
 * broken, empty, repeated or of another form. Texts go in through load or loadTable, or as a whole
 * server reply through loadFirstDataFromServer, which spreads its work over frames. Reactions
 * differ by table: some keep the old rows, some are emptied, and battles and enemies grow with
 * each load. Several tests hold a pointer or reference across a reload, because replaced rows have
 * to stay readable for those who still use them.
 */
#include "Store.h"

#include "data/Ai.h"
#include "data/Battle.h"
#include "data/Enemy.h"
#include "data/Event.h"
#include "data/Map.h"
#include "data/Quest.h"
#include "data/Shop.h"
#include "data/Unit.h"
#include "toolkit/CMSG.h"

namespace {

using Loading = Store;

// Builds a server reply: one store in which each table name leads to the JSON text of that table,
// still unparsed.
Vel::DataRef reply(std::initializer_list<std::pair<std::string, std::string>> tables) {
    auto data = std::make_shared<Vel::DataStore>();
    for (const auto& [key, text] : tables) data->set(key, text);
    return data;
}

TEST_F(Loading, TakesATableAFrameInItsOwnOrder) {
    int calls = 0;
    const engine::Callback<void()> done(engine::nobody, [&] { ++calls; });
    // Neither a null reply nor one with only unknown tables waits for a frame, so done has run by
    // the time run returns.
    data.run(data.loadFirstDataFromServer(nullptr, done));
    data.run(data.loadFirstDataFromServer(reply({{"unknown", "x"}}), done));
    EXPECT_EQ(calls, 2) << "nothing to load costs no frame";

    // A move type reads the tiles, and a tile its targets: they load first, though they come last.
    data.run(data.loadFirstDataFromServer(
        reply({{"move_type", R"({"move_type": [{"id": 1}]})"},
            {"tile_type", R"({"tile_type": [{"id": 3, "walk": 2}]})"},
            {"tile_type_move",
                R"({"tile_type_move": [{"id": 3, "target": "1"}, {"id": 3, "target": "4"}]})"}}),
        done));
    // The first table, tile_type_move, is taken within run itself. The tiles follow in the first
    // frame, the move type in the second, and done is called in the third.
    EXPECT_FALSE(data.getTileTypeData(TILE_TYPE::FOREST));
    engine::World::frame(0.1f);
    ASSERT_TRUE(data.getTileTypeData(TILE_TYPE::FOREST));
    EXPECT_EQ(data.getTileTypeData(TILE_TYPE::FOREST)->effefctTarget, (Ids{"1", "4"}));
    engine::World::frame(0.1f);
    ASSERT_TRUE(data.getMoveTypeData(MOVE_TYPE::WALK));
    EXPECT_EQ(data.getMoveTypeData(MOVE_TYPE::WALK)->getCost(TILE_TYPE::FOREST), 2);
    // No row describes PLAIN, and a tile without a row costs 9.
    EXPECT_EQ(data.getMoveTypeData(MOVE_TYPE::WALK)->getCost(TILE_TYPE::PLAIN), 9);
    EXPECT_EQ(calls, 2);
    engine::World::frame(0.1f);
    EXPECT_EQ(calls, 3);
}

// Tables differ in what they become by a text that is not as it should be.
TEST_F(Loading, KeepsCutsOrEmptiesATableOnABadText) {
    const std::string broken = "no JSON", none = "{}";
    // The last brace closes the object that the cases open in front of this text, so the JSON is
    // valid and only the repeated id is at fault. A character table keeps what came before the
    // repetition, so b is lost too.
    const std::string twice = R"([{"id": "a"}, {"id": "a"}, {"id": "b"}]})";
    struct Case {
        std::string table, text;
        Ids left; // of a table that held "old"
    };
    const Case cases[] = {
        {"character", broken, {"old"}},
        {"character", none, {}},
        {"character", R"({"character": )" + twice, {"a"}},
        {"mission", broken, {"old"}},
        {"mission", none, {"old"}},
        {"mission", R"({"mission": )" + twice, {"old"}},
        {"shop", R"({"shop": )" + twice, {"old"}},
        {"events", "", {}},
    };
    for (const Case& each : cases) {
        // Puts the old row back before each case, so that no case depends on what the one before
        // it left.
        load(each.table, R"({"id": "old"})");
        data.loadTable(each.table, each.text);
        const Ids ids = each.table == "character" ? idsOf(*data.getCharacterList())
                        : each.table == "mission" ? idsOf(*data.GetMission())
                        : each.table == "shop"    ? idsOf(*data.GetShopData())
                                                  : Ids(data.getEventData("old") ? 1 : 0, "old");
        EXPECT_EQ(ids, each.left) << each.table << " after " << each.text;
    }
    // The errors of the whole loop are gathered in one list, so a new case may change this number.
    EXPECT_EQ(errors.size(), 5u);

    load("quest", R"({"quest": 1})");
    data.loadTable("quest", broken);
    // A broken text empties the quests, whereas characters and missions keep their rows. Passing
    // true leaves the opening times aside, so the list is empty for want of rows.
    EXPECT_TRUE(data.GetQuestData(true).empty());
}

TEST_F(Loading, KeepsATableThatIsSentInAnotherForm) {
    data.loadTable("active_map", R"({"id": "1"})");
    // The reply holds a parsed dictionary the first time and an empty value the second, where a
    // text is expected. Both are reported, and the old map stays.
    for (const Vel::Value& form : {Vel::Value(Vel::C::makeDict("id", "2")), Vel::Value()}) {
        auto tables = std::make_shared<Vel::DataStore>();
        tables->set("active_map", form);
        data.run(data.loadFirstDataFromServer(tables, {}));
        EXPECT_EQ(data.getActiveMapData()->id, "1");
    }
    EXPECT_EQ(errors.size(), 2u);
}

TEST_F(Loading, LeavesOutRowsWhoseOwnTextIsBroken) {
    // The json column is a text that is parsed a second time. A failure there costs only its own
    // row, and the error names that row.
    load("skill_radius", R"({"id": "ring", "json": "{"}, {"id": "line", "json": "{\"type\": 1}"})");
    load("in_midmap", R"({"id": "cape", "json": "x"}, {"id": "wood", "json": "{}"})");
    EXPECT_FALSE(data.getSkillRadiusData("ring"));
    EXPECT_TRUE(data.getSkillRadiusData("line"));
    EXPECT_FALSE(data.getInMidMapData("cape"));
    EXPECT_TRUE(data.getInMidMapData("wood"));
    ASSERT_EQ(errors.size(), 2u);
    EXPECT_TRUE(errors[0].starts_with("record ring: ")) << errors[0];
}

TEST_F(Loading, GrowsTheTablesOfBattlesAndEnemies) {
    load("battle", R"({"battle": 1, "name": "old"})");
    load("battle", R"({"battle": 1, "name": "new"}, {"world": 1000, "battle": 2})");
    // A battle that is already known keeps its first row, so a later load only adds new ids. The
    // id is put together from the number columns, padded to at least three digits; 1000 keeps its
    // four.
    EXPECT_EQ(data.getBattleData("000_000_000_001")->name, "old");
    EXPECT_TRUE(data.getBattleData("1000_000_000_002"));

    load("enemy", R"({"id": "001_002_003_004_205", "name": "old"}, {"id": "001_002_003_004_206"})");
    const CTEnemyData* held = data.getEnemyData("001_002_003_004_205");
    // Enemies do the opposite of battles: a later row takes the place of the earlier one. The
    // replaced row has to stay allocated, because held still points to it.
    load("enemy", R"({"id": "001_002_003_004_205", "name": "new", "reward1": "r", "prob1": 5})");
    EXPECT_EQ(held->name, "old") << "a screen still shows this row";
    const auto enemies = data.GetEnemyList("001_002_003_004", 2);
    ASSERT_EQ(idsOf(enemies), (Ids{"001_002_003_004_205", "001_002_003_004_206"}));
    EXPECT_EQ(enemies[0]->name, "new");
    ASSERT_EQ(enemies[0]->drops.size(), 1u);

    load("enemy", R"({"id": "1_2", "world": 7, "reward1": "r"})");
    EXPECT_EQ(data.getEnemyData("1_2")->world, 7);
    // A reward without a prob makes no drop, unlike the pair of reward1 and prob1 above.
    EXPECT_TRUE(data.getEnemyData("1_2")->drops.empty());
    load("enemy", R"({"id": "boss_2_3_4_205", "world": 7, "difficulty": 3})");
    // This id doesn't start with a number, so the battle and the difficulty come from the columns:
    // world 7 becomes 007, and the missing parts become 000.
    EXPECT_EQ(data.getEnemyData("boss_2_3_4_205")->battleId, "007_000_000_000");
    EXPECT_EQ(data.getEnemyData("boss_2_3_4_205")->difficulty, 3);
}

TEST_F(Loading, ReadsTheTablesOfAnotherShape) {
    // Messages come as lines of key and text parted by a comma, not as JSON.
    data.loadTable("msg", "HELLO,やあ\\nねえ\n");
    EXPECT_EQ(CMSG::T("HELLO"), "やあ");

    load("ai_type", R"({"id": "1", "name": "n", "self_move_high": 30, "own": 5, "target_hp_low": "x"})");
    const CTAIType* ai = data.getAIType("1");
    ASSERT_TRUE(ai);
    EXPECT_EQ(ai->self_move_high, 30);
    // A text that is no number counts as 0 but doesn't spoil the row.
    EXPECT_EQ(ai->target_hp_low, 0);
    EXPECT_EQ(ai->types.size(), 3u);
    EXPECT_EQ(ai->_({CTAIType::T::SELF, CTAIType::T::MOVE, CTAIType::T::HIGH}), 30);
    EXPECT_FALSE(data.getAIType(""));

    load("step_reward", R"({"id": "a", "idx": 1}, {"id": "b"}, {"id": "a", "idx": 2})");
    // Rows with the same id are collected in one list, in the order of the table, even with
    // another id between them.
    ASSERT_EQ(data.getStepReward("a")->list.size(), 2u);
    EXPECT_EQ(data.getStepReward("a")->list[1]->idx, 2);

    data.loadTable(
        "active_map", R"({"id": "1", "w": 2, "maps": [{"tiles": [{"T": [{"x": 0, "y": 0, "type": 3}]}]}]})");
    ASSERT_TRUE(data.getActiveMapData());
    // A reference into the first map, kept on purpose across the load of the second: replacing the
    // active map must not free the old one.
    const auto& stage = data.getActiveMapData()->maps.at(0);
    EXPECT_EQ(stage.tile(0, 0)->type, TILE_TYPE::FOREST);
    // The map is two tiles wide, but a place for which no tile was sent gives null.
    EXPECT_FALSE(stage.tile(1, 0));
    data.loadTable("active_map", R"({"id": "2"})");
    EXPECT_EQ(data.getActiveMapData()->id, "2");
    EXPECT_EQ(stage.tile(0, 0)->type, TILE_TYPE::FOREST) << "a battle is still fought on it";

    load("in_midmap",
        R"({"id": "100_010", "json": "{\"quests\": [{\"id\": \"q\", \"x\": 1.5, \"next\": [\"r\"]}]}"})");
    ASSERT_TRUE(data.getInMidMapData("100_010"));
    EXPECT_EQ(data.getInMidMapData("100_010")->questDictionary.at("q")->x, 1.5f);

    load("shopItemList",
        R"({"id": "1", "seq": 3}, {"id": "1", "seq": 1, "type1": 3, "itemId1": "x", "num1": 2, "type3": 1})");
    ASSERT_EQ(data.getShopItemList("1").size(), 2u);
    // Rows of one shop are sorted by seq, not left in table order.
    EXPECT_EQ(data.getShopItemList("1")[0]->seq, 1);
    // Materials are read from numbered columns, and a number without a type is skipped: 1 and 3
    // give two entries.
    ASSERT_EQ(data.getShopItemList("1")[0]->material.size(), 2u);
    EXPECT_EQ(data.getShopItemList("1")[0]->material[0].itemId, "x");
}

TEST_F(Loading, TheTitleForgetsAllButTheEvents) {
    load("character", R"({"id": "a"})");
    load("events", R"({"id": "e"})");
    // Taken before the reset, because the store no longer finds the row afterwards although its
    // memory has to remain.
    const CTCharacter* held = data.getCharacterData("a");
    data.resetAllDataInTitle();
    EXPECT_FALSE(data.getCharacterData("a"));
    EXPECT_FALSE(data.getCharacterList());
    EXPECT_TRUE(data.getEventData("e"));
    EXPECT_EQ(held->id, "a") << "callbacks of the last scenes may still read it";
}

TEST_F(Loading, TheFirstStoreStays) {
    // A second store doesn't replace the first, and the object it was added to disappears with it.
    engine::Object::create("second").add<CData>();
    EXPECT_EQ(CData::I(), &data);
    EXPECT_FALSE(engine::Object::findAnywhere("second"));
}

TEST_F(Loading, KnowsWhichTablesItCanAskFor) {
    load("shop", "");
    load("quest", "");
    EXPECT_TRUE(data.isLoadedTemplateData("shop")) << "empty, but loaded";
    EXPECT_FALSE(data.isLoadedTemplateData("shopItemList"));
    // The quests got the same empty load as the shop, yet the answer for them is no.
    EXPECT_FALSE(data.isLoadedTemplateData("quest"));

    bool done = false; // at once, without a server
    data.LoadShop({engine::nobody, [&] { done = true; }});
    EXPECT_TRUE(done);
}

TEST_F(Loading, HasAnEventForEachFirstClear) {
    const auto& tokens = data.getAttributionList();
    EXPECT_EQ(tokens.size(), 90u);
    EXPECT_TRUE(tokens.contains("100_010_090_060") && tokens.contains("90400"));
}

TEST_F(Loading, WritesAttackSequencesAsJson) {
    // A line with @ opens a sequence, ! a command in it and - a parameter of that command. Text
    // after # is dropped, as is the block from #-> to <-#. Of name : slash : x only the second
    // part is the value, and last without a colon gets an empty one. %start and %end become
    // entries of their own, named after the current sequence.
    EXPECT_EQ(
        CData::makeBattleAnimationJson("@@hit\r\n! effect # what\n- name : slash : x\n-last\n#-> - a:b\n<-#\n"
                                       "%start 3\n%end\n@next"),
        R"({"hit":[{"command":"effect","name":"slash","last":""}],"hit_loopStart":{"frame":"3"},)"
        R"("hit_loopEnd":{},"next":[]})");
}

} // namespace
