/*
 * Checks how the save sorts, filters and grows cards and equipment, and how it keeps progress,
 * presents and daily counts. Each test loads the tables it needs into CData, hands over server
 * replies with receive() and asks the save, whose answers also depend on the sort and filter
 * settings in m_localSave. Replies and tables can be replaced in the middle of a test, and later
 * checks then build on the new state. GrowthTest brings its own cards and equipment, while
 * RecordsTest starts from the bare StateTest.
 */
#include "StateTest.h"

#include "state/CLocalSave.h"

// Lists, filters, growth and the badges that tell of it.
struct GrowthTest : StateTest {
    // c0 has a tid that no unit has. c1 and c3 are of the same unit and were obtained on the same
    // day, so many sort keys find them equal. The equipment is sent out of order, with e2 before
    // e1.
    GrowthTest() {
        receive({{"CardList", R"({"list": [
                     {"id": "c1", "tid": "10", "exp": 120, "getTime": "2018/01/02"},
                     {"id": "c0", "tid": "gone"},
                     {"id": "c2", "tid": "20", "exp": 5000, "getTime": "2018/01/01"},
                     {"id": "c3", "tid": "10", "exp": 10, "getTime": "2018/01/02"}]})"},
            {"EquipList", R"({"list": [{"id": "e2", "tid": "s1", "locked": true}, {"id": "e1", "tid": "s1"},
                                            {"id": "e3", "tid": "s2"}, {"id": "e4", "tid": "b1"}]})"}});
    }
    template <class Rows>
    static std::string ids(const Rows& rows) {
        std::string text;
        for (const auto& row : rows) text += row->id + " ";
        return text;
    }
    // Looks the card up on each call, so after a new CardList it gives the card of that list.
    static CSaveCard* card(const char* id) { return save().getCardData(id).get(); }
    static void hold(std::string items) { receive({{"ItemList", R"({"list": [)" + items + "]}"}}); }
    static void markAll() {
        bool done = false;
        save().run(save().UpdateCardUpgradeStatusAll({engine::nobody, [&] { done = true; }}));
        // The marking is spread over frames, so the world has to run until the callback reports
        // the end. The limit of 100 frames makes a run that never ends fail instead of hang.
        for (int frame = 0; frame < 100 && !done; ++frame) engine::World::frame(0.02f);
        EXPECT_TRUE(done);
    }
};

TEST_F(GrowthTest, DerivesLevelsAndPreviewsThem) {
    EXPECT_EQ(card("c1")->level, 2);
    EXPECT_EQ(card("c2")->level, 3) << "the unit's highest";
    // The result tells whether the call raised the level: 120 + 130 = 250 points reach level 3,
    // and the one point after that changes nothing.
    EXPECT_TRUE(card("c1")->addExp(130));
    EXPECT_EQ(card("c1")->level, 3);
    EXPECT_FALSE(card("c1")->addExp(1));
    // Previewed points are taken back together with the level they gave.
    card("c1")->revert();
    EXPECT_EQ(card("c1")->exp, 120);
    EXPECT_EQ(card("c1")->level, 2);
    // The first level takes three points: two are not enough, and one more completes it.
    EXPECT_FALSE(card("c1")->addMysteryExp(2));
    EXPECT_TRUE(card("c1")->addMysteryExp(1));
    card("c1")->revertMysteryExp();
    EXPECT_EQ(card("c1")->mysteryLevel, 1);
}

TEST_F(GrowthTest, SortsCardsWithUnknownUnitsFirst) {
    using enum CARD_SORT_TYPE;
    // c0 comes first in both directions, so the order does not turn the unknown units round. c1
    // and c3 tie by element and rarity, and then c3 precedes c1 whether ascending or descending;
    // by ID it is c1 that precedes c3 both ways.
    const struct {
        SORT_ORDER order;
        CARD_SORT_TYPE type;
        const char* ids;
    } cases[]{
        {SORT_ORDER::ASCENDING, ID, "c0 c2 c1 c3 "},
        {SORT_ORDER::DESCENDING, ID, "c0 c1 c3 c2 "},
        {SORT_ORDER::ASCENDING, LEVEL, "c0 c3 c1 c2 "},
        {SORT_ORDER::ASCENDING, OBTAIN, "c0 c2 c3 c1 "},
        {SORT_ORDER::DESCENDING, HP, "c0 c2 c3 c1 "},
        {SORT_ORDER::ASCENDING, ELEMENT, "c0 c3 c1 c2 "},
        {SORT_ORDER::DESCENDING, RARITY, "c0 c3 c1 c2 "},
        {SORT_ORDER::DESCENDING, RARITY_STAR, "c0 c2 c3 c1 "},
    };
    for (const auto& each : cases) {
        // The list is not told the order directly: it reads the saved setting.
        save().m_localSave->SaveCardSort(each.order, each.type);
        EXPECT_EQ(ids(save().getSortedCardList()), each.ids) << int(each.type);
        EXPECT_EQ(ids(save().getCardList().list), each.ids) << "and other lists follow";
    }
}

// Of two records, one is higher in the field of the key and lower in all others.
TEST_F(GrowthTest, EachSortKeyGoesByItsOwnField) {
    // Gives equipment two levels, so that 10 points stay at level 1 and 900 reach level 2.
    CData::I()->loadTable(
        "equipExp", R"({"equipExp": [{"id": 1, "level": 1, "exp": 0}, {"id": 1, "level": 2, "exp": 150}]})");
    struct Field {
        std::string name, low, high;
    };
    // The place in this list plus one is the number of the sort key, for cards and equipment
    // alike. A new key therefore needs its field at the matching place.
    std::vector<Field> fields{{"displayOrder", "1", "2"}, {"getTime", "2018/01/01", "2018/01/02"},
        {"exp", "10", "900"}, {"element", "1", "2"}, {"rarity2", "N", "SR"}}; // by the numbers of the keys
    for (const char* stat : {"rarity", "hp", "atk", "def", "mdef", "luck"})
        fields.push_back({stat, "10", "20"});
    for (const bool isUnit : {true, false}) {
        const std::string table = isUnit ? "character" : "equip", list = isUnit ? "CardList" : "EquipList";
        // The fourth key goes by the element of a unit, but by the type of a piece of equipment.
        fields[3].name = isUnit ? "element" : "type";
        for (size_t key = 0; key < fields.size(); ++key) {
            std::string rows;
            for (const std::string id : {"low", "high"}) {
                // One row serves both as the table's record and as the owned object, which is why
                // id and tid are the same and master data stands next to getTime and exp.
                rows += (rows.empty() ? R"({"id": ")" : R"(, {"id": ")") + id + R"(", "tid": ")" + id +
                        R"(", "exp_table_id": 1, "exp_rate": 100, "max_level": 3, "hp_growth": 1,
                        "atk_growth": 1, "def_growth": 1, "mdef_growth": 1)";
                // For key 0 the record "high" gets displayOrder 2 and the low value of all other
                // fields, and "low" gets displayOrder 1 and the high value of all others. A sort
                // that used a wrong field would put "low" first.
                for (size_t i = 0; i < fields.size(); ++i)
                    rows += R"(, ")" + fields[i].name + R"(": ")" +
                            ((i == key) == (id == "high") ? fields[i].high : fields[i].low) + '"';
                rows += "}";
            }
            CData::I()->loadTable(table, "{\"" + table + "\": [" + rows + "]}");
            receive({{list, R"({"list": [)" + rows + "]}"}});
            // Both settings are saved in each round; the list being checked reads its own.
            save().m_localSave->SaveCardSort(SORT_ORDER::DESCENDING, CARD_SORT_TYPE(key + 1));
            save().m_localSave->SaveEquipSort(SORT_ORDER::DESCENDING, EQUIP_SORT_TYPE(key + 1));
            EXPECT_EQ(
                isUnit ? ids(save().getSortedCardList()) : ids(save().getSortedEquipList()), "high low ")
                << table << " by " << fields[key].name;
        }
    }
}

TEST_F(GrowthTest, FiltersByAnyOfAGroupAndAllGroups) {
    using enum CARD_FILTER_TYPE;
    const auto cards = [](std::initializer_list<CARD_FILTER_TYPE> bits) {
        int all = 0;
        // The choices are single bits, saved together as one number.
        for (const auto bit : bits) all |= int(bit);
        save().m_localSave->SaveCardFilter(all);
        return ids(save().getFilterdCardList());
    };
    // Without a choice nothing is filtered out. c0 stays in all these lists, because a card
    // without a known unit cannot be judged.
    EXPECT_EQ(cards({}), "c0 c2 c1 c3 ");
    // FIRE and AQUA are one group, so either will do, but SR is another group and must hold as
    // well.
    EXPECT_EQ(cards({FIRE, AQUA, SR}), "c0 c2 c1 c3 ");
    EXPECT_EQ(cards({FIRE, SR}), "c0 c1 c3 ");
    // The fire units c1 and c3 do not have five stars, so only the unknown card remains.
    EXPECT_EQ(cards({FIRE, STAR5}), "c0 ");
    EXPECT_EQ(cards({BOW, FLY, STAR5, R, SR}), "c0 c2 ");

    const auto pieces = [](std::initializer_list<EQUIP_FILTER_TYPE> bits) {
        int all = 0;
        for (const auto bit : bits) all |= int(bit);
        save().m_localSave->SaveEquipFilter(all);
        return ids(save().getFilterdEquipList());
    };
    using E = EQUIP_FILTER_TYPE;
    EXPECT_EQ(pieces({}), "e1 e2 e3 e4 ");
    // Choosing both sides of a pair is the same as choosing neither.
    EXPECT_EQ(pieces({E::EFFECT, E::NOEFFECT}), "e1 e2 e3 e4 ");
    EXPECT_EQ(pieces({E::FAVORITE}), "e2 ");
    EXPECT_EQ(pieces({E::SWORD, E::EXCLUSIVE}), "e3 ");
    // There is a bow and there is an exclusive piece, but no piece is both.
    EXPECT_EQ(pieces({E::BOW, E::EXCLUSIVE}), "");
    EXPECT_EQ(pieces({E::STAR1, E::BOW}), "e4 ");
    EXPECT_EQ(pieces({E::N, E::SR, E::STAR3}), "e3 ");
}

// A record for each choice, which has that value and no other. Two choices of a group list both records; two
// of different groups list none.
TEST_F(GrowthTest, EachFilterChoiceStandsForAValueOfItsGroup) {
    using Choices = std::vector<std::pair<std::string, std::string>>; // field and value, the lowest bit first
    // filter refers to the setting in the local save itself, so writing to it changes what
    // record.filter() goes by. record is a copy that only needs a tid to find its row.
    const auto check = [](const std::string& table, const Choices& choices, int& filter, auto record) {
        std::string rows;
        for (const auto& [field, value] : choices)
            rows += R"({"id": ")" + field + value + R"(", ")" + field + R"(": ")" + value + "\"},";
        // Turns the comma after the last row into the end of the list; the next line then adds
        // only the outer brace.
        rows.back() = ']';
        CData::I()->loadTable(table, "{\"" + table + "\": [" + rows + "}");
        for (size_t a = 0; a < choices.size(); ++a)
            for (size_t b = 0; b < choices.size(); ++b) {
                // The place of a choice in the list is its bit. With a equal to b a single bit is
                // set, and that one record alone must pass.
                filter = 1 << a | 1 << b;
                for (size_t i = 0; i < choices.size(); ++i) {
                    record.tid = choices[i].first + choices[i].second;
                    // Take N and two stars, a = 0 and b = 4: the record with N has no stars and
                    // the one with stars has no N, so each fails one of the groups and nothing is
                    // listed.
                    const bool isListed = (i == a || i == b) && choices[a].first == choices[b].first;
                    EXPECT_EQ(record.filter(), isListed)
                        << table << " " << record.tid << " " << a << " " << b;
                }
            }
    };
    // The 26 choices take the bits 0 to 25, so their order here must be that of CARD_FILTER_TYPE.
    // The stars begin at 2, whereas those of equipment below begin at 1.
    check("character",
        {{"rarity2", "N"}, {"rarity2", "R"}, {"rarity2", "SR"}, {"rarity2", "SSR"}, {"rarity", "2"},
            {"rarity", "3"}, {"rarity", "4"}, {"rarity", "5"}, {"rarity", "6"}, {"rarity", "7"},
            {"element", "1"}, {"element", "2"}, {"element", "3"}, {"element", "4"}, {"element", "5"},
            {"move", "1"}, {"move", "2"}, {"move", "3"}, {"move", "4"}, {"weapon", "1"}, {"weapon", "2"},
            {"weapon", "3"}, {"weapon", "4"}, {"weapon", "5"}, {"weapon", "6"}, {"weapon", "7"}},
        save().m_localSave->cardFilter, CSaveCard());
    check("equip",
        {{"rarity2", "N"}, {"rarity2", "R"}, {"rarity2", "SR"}, {"rarity2", "SSR"}, {"rarity", "1"},
            {"rarity", "2"}, {"rarity", "3"}, {"rarity", "4"}, {"rarity", "5"}, {"rarity", "6"},
            {"rarity", "7"}, {"type", "1"}, {"type", "2"}, {"type", "3"}, {"type", "4"}, {"type", "5"},
            {"type", "6"}, {"type", "7"}},
        save().m_localSave->equipFilter, CSaveEquip());
}

TEST_F(GrowthTest, ListsUnitsThatAreOnlyFragments) {
    // Item 1 is the fragment of a unit that c1 and c3 already are, and ore is no fragment, so only
    // item 3 leads to a unit still to be released.
    hold(R"({"itemId": "1", "num": 2}, {"itemId": "3", "num": 50}, {"itemId": "ore", "num": 9})");
    EXPECT_EQ(ids(save().GetUnreleasedCardList(false)), "dummy_30 ");
    // With no cards left, the unit of item 1 is unreleased too and follows with its 2 fragments
    // after the 50 of the other.
    receive({{"CardList", R"({"list": []})"}});
    EXPECT_EQ(ids(save().GetUnreleasedCardSortList(false)), "dummy_30 dummy_10 ")
        << "the most fragments first";
    save().m_localSave->SaveCardFilter(int(CARD_FILTER_TYPE::HEAVY));
    // The argument true makes the saved filter count, and only one of the two units is heavy.
    EXPECT_EQ(ids(save().GetUnreleasedCardSortList(true)), "dummy_30 ");
}

TEST_F(GrowthTest, ASkillCanBeMasteredOnceAndForItsPrice) {
    CData::I()->loadTable("characterSkill", R"({"characterSkill": [
        {"id": "1", "skillId": "s1", "money": 500, "type1": 3, "itemId1": "ore", "num1": 2}]})");
    // od is the money the price is paid from; here it is exactly the 500 needed, so at first only
    // the ore is missing.
    receive({{"od", 500}, {"releasedFunction", int(LIMITED_FUNCTION::SKILL)}});
    EXPECT_FALSE(save().CanMasterSkill(card("c1")));
    hold(R"({"itemId": "ore", "num": 2})");
    EXPECT_TRUE(save().CanMasterSkill(card("c1")));
    receive({{"od", 499}});
    EXPECT_FALSE(save().CanMasterSkill(card("c1")));
    // What is learned belongs to the single card: c3 is of the same unit as c1 and can still
    // master the skill, but cannot equip it yet.
    receive({{"od", 500}, {"CardSkillList", R"({"list": [{"cardId": "c1", "skillId": "s1"}]})"}});
    EXPECT_FALSE(save().CanMasterSkill(card("c1"))) << "it has learned it";
    EXPECT_TRUE(save().CanMasterSkill(card("c3")));
    EXPECT_TRUE(save().CanEquipSkill("c1", "s1"));
    EXPECT_FALSE(save().CanEquipSkill("c3", "s1"));
}

TEST_F(GrowthTest, TellsWhatCanGrow) {
    // c1 needs ten fragments and one ore for its next rarity. The second material names the item
    // "none", which is never held and yet does not stand in the way.
    CData::I()->loadTable("characterEvolution", R"({"characterEvolution": [
        {"id": "1", "rarity": 4, "fragmentId": "1", "num": 10, "releaseNum": 5, "defaultFlg": true,
         "type1": 1, "itemId1": "ore", "num1": 1, "type2": 2, "itemId2": "none", "num2": 1},
        {"id": "3", "rarity": 2, "fragmentId": "3", "num": 10, "releaseNum": 5, "defaultFlg": true}]})");
    // At the last rarity fragments go into luck instead, and the next step costs 20 of them: c2
    // fails with 19 and passes with 20.
    CData::I()->loadTable("gameParams", R"({"gameParams": [{"id": "LUCK_GROWTH_5", "value1": "20"}]})");
    receive({{"releasedFunction", int(LIMITED_FUNCTION::EVOLUTION) | int(LIMITED_FUNCTION::MYSTERY)}});

    hold(R"({"itemId": "1", "num": 10}, {"itemId": "2", "num": 19})");
    EXPECT_FALSE(save().CanEvolutionOrLuck(card("c1"))) << "no ore";
    EXPECT_FALSE(save().CanEvolutionOrLuck(card("c2")));
    hold(R"({"itemId": "1", "num": 10}, {"itemId": "2", "num": 20}, {"itemId": "ore", "num": 1})");
    EXPECT_TRUE(save().CanEvolutionOrLuck(card("c1")));
    EXPECT_TRUE(save().CanEvolutionOrLuck(card("c2"))) << "luck, at the last rarity";
    card("c2")->additionalLuck = 5;
    EXPECT_FALSE(save().CanEvolutionOrLuck(card("c2"))) << "full luck";

    // Each fragment gives one point, so two are one short of the next level.
    hold(R"({"itemId": "1", "num": 2})");
    EXPECT_FALSE(save().CanLevelUpMystery(card("c1")));
    hold(R"({"itemId": "1", "num": 1}, {"itemId": "book", "num": 1})");
    EXPECT_TRUE(save().CanLevelUpMystery(card("c1"))) << "a book gives two of the three";
}

TEST_F(GrowthTest, MarksGrowthAndReleases) {
    // The 50 fragments of item 1 are too few for the evolution at 100, though more than the 5 of a
    // release. The 5 of item 3 are just enough to release unit 30.
    CData::I()->loadTable("characterEvolution", R"({"characterEvolution": [
        {"id": "1", "rarity": 4, "fragmentId": "1", "num": 100, "releaseNum": 5, "defaultFlg": true},
        {"id": "3", "rarity": 3, "fragmentId": "3", "num": 10, "releaseNum": 5, "defaultFlg": true}]})");
    hold(R"({"itemId": "1", "num": 50}, {"itemId": "3", "num": 5})");
    // The function for equipment does not switch on the marks of units; that takes REINFORCE.
    receive({{"releasedFunction", int(LIMITED_FUNCTION::EQUIP_REINFORCE)}});
    markAll();
    EXPECT_FALSE(save().canUpgradeUnit());
    receive({{"releasedFunction", int(LIMITED_FUNCTION::REINFORCE)}});
    markAll();
    EXPECT_TRUE(save().canUpgradeUnit("dummy_30"));
    // Releases and growth are kept apart: the one mark belongs to dummy_30, and no owned card can
    // grow.
    EXPECT_EQ(save().m_save.releaseStatus.size(), 1u);
    EXPECT_TRUE(save().m_save.growthStatus.empty());

    save().UpdateCardUpgradeStatusSingle(card("c1"));
    EXPECT_FALSE(save().canUpgradeUnit("c1")) << "an owned unit is not released again";

    receive({{"CardList", R"({"list": [{"id": "c9", "tid": "31"}]})"}});
    // c9 has the tid 31 and not 30, but it must end the mark of dummy_30, since it counts as the
    // same unit released. Updating this single card has to be enough for that.
    save().UpdateCardUpgradeStatusSingle(card("c9"));
    EXPECT_FALSE(save().canUpgradeUnit()) << "nor is the one just released";
}

TEST_F(GrowthTest, MarksManyCardsInFewFrames) {
    std::string cards = R"({"id": "c0", "tid": "10"})";
    // The first card stands outside the loop so that each further one can begin with a comma.
    for (int i = 1; i < 1000; ++i) cards += R"(, {"id": "c)" + std::to_string(i) + R"(", "tid": "10"})";
    receive({{"CardList", R"({"list": [)" + cards + "]}"},
        {"releasedFunction", int(LIMITED_FUNCTION::REINFORCE)}});
    // 1000 cards in at most 100 frames means that ten or more must be done in a frame on average.
    markAll(); // which has a tenth as many frames
}

TEST_F(GrowthTest, SkillChangesStayMarkedUntilTheListIsRenewed) {
    save().ChangeSkill(card("c1"), "s", SKILL_TYPE::PASSIVE, 4);
    EXPECT_TRUE(save().IsCardSkillChanged());
    // Passive slots count from 1 and appear under the keys 4 to 6, so slot 2 is key 5 in the JSON
    // below.
    save().ChangeSkill(card("c1"), "s", SKILL_TYPE::PASSIVE, 2);
    save().ChangeSkill(card("c1"), "t", SKILL_TYPE::ATTACK, 0);
    // Two changes to the same card list it once.
    EXPECT_EQ(ids(save().GetSkillChangedCardList()), "c1 ");
    EXPECT_EQ(card("c1")->GetSkillIds()->toJson(), R"({"1":"t","2":"","4":"","5":"s","6":""})");
    // Takes away the marks only; the chosen skills stay on the card.
    save().ResetCardListForSkillChange();
    EXPECT_FALSE(save().IsCardSkillChanged());
    EXPECT_TRUE(save().GetSkillChangedCardList().empty());
    EXPECT_EQ(card("c1")->passive2, "s");
}

TEST_F(GrowthTest, AReplyTakesNoSkillBackThatWasChangedHere) {
    // Changes all five skill places, so that each of them is checked against the reply that
    // follows.
    save().ChangeSkill(card("c1"), "a", SKILL_TYPE::ATTACK, 0);
    save().ChangeSkill(card("c1"), "s", SKILL_TYPE::SUPPORT, 0);
    for (const int slot : {1, 2, 3})
        save().ChangeSkill(card("c1"), std::to_string(slot), SKILL_TYPE::PASSIVE, slot);
    // The reply has another attack skill and lacks the other four. Neither the old value nor the
    // gaps may overwrite what has not been sent yet.
    receive({{"CardList", R"({"list": [{"id": "c1", "tid": "10", "attackSkill": "old"}]})"}});
    EXPECT_EQ(card("c1")->GetSkillIds()->toJson(), R"({"1":"a","2":"s","4":"1","5":"2","6":"3"})");
    EXPECT_TRUE(save().IsCardSkillChanged());
}

// --- progress and possessions ---

using RecordsTest = StateTest;

TEST_F(RecordsTest, TheCountsOfADayEndAtMidnight) {
    receive({{"DailyPlayCount", R"({"list": [{"questId": "q", "count": 3}]})"},
        {"dailyShopCount", R"({"list": [{"shopId": "s", "seq": 1, "count": 2}]})"}});
    setNow("2018/05/01 23:59:59");
    EXPECT_EQ(save().GetQuestPlayCount("q")->count, 3);
    EXPECT_EQ(save().GetDailyShopRecord("s", 1)->count, 2);
    // One second later the date is another, and both records count as absent rather than as zero.
    setNow("2018/05/02 00:00:00");
    EXPECT_FALSE(save().GetQuestPlayCount("q"));
    EXPECT_FALSE(save().GetDailyShopRecord("s", 1));
}

TEST_F(RecordsTest, QuestProgressByIdsAndDifficulty) {
    receive({{"PlayerQuestProgress", R"({"list": [{"questId": "q1", "difficulty": 2, "clear": true},
                                                  {"questId": "q1", "difficulty": 1, "clear": true},
                                                  {"questId": "q2", "difficulty": 1}]})"},
        {"PlayerQuestBattleProgress", R"({"list": [
                 {"battleId": "050_010_010_010", "difficulty": 1, "frame1": "c1", "frame2": "0"},
                 {"battleId": "050_010_010_020", "difficulty": 1},
                 {"battleId": "050_010_011_010", "difficulty": 1},
                 {"battleId": "050_010", "difficulty": 1}]})"}});
    // Ids without progress are left out, so the unknown one adds no empty entry.
    EXPECT_EQ(save().GetQuestProgressByIds({"none", "q2"}, 1).size(), 1u);
    const auto all = save().GetQuestProgressAllByIds({"q1"});
    ASSERT_EQ(all.size(), 2u);
    // The result is keyed by difficulty with the highest first, although lookups by at() work as
    // usual.
    EXPECT_EQ(all.begin()->first, 2);
    // A battle belongs to the quest named by the first three groups of its id, so 050_010_011_010
    // is not counted.
    EXPECT_EQ(save().GetQuestBattleProgressByQuestId("050_010_010").at(1).size(), 2u);
    EXPECT_EQ(save().GetQuestBattleProgress("050_010_010_010", 1)->cardIds[0], "c1");
    // An id with too few groups gives a quest id of zeros instead of failing.
    EXPECT_EQ(save().GetQuestBattleProgress("050_010", 1)->questId(), "000_000_000");

    // There is progress for q2 at difficulty 1 only, so this call is ignored and the last quest
    // stays empty.
    save().SetLastQuestId("q2", 2);
    EXPECT_EQ(save().GetLastQuestId(), "");
    save().SetLastQuestId("q2", 1);
    EXPECT_EQ(save().GetLastQuestId(), "q2");
}

TEST_F(RecordsTest, PresentsComeNewestFirst) {
    // The later day comes first, and within a day the higher number: 10 precedes 9, which a
    // comparison as text would turn round. Only an item pack found in the tables gets the star, so
    // "missing" has none.
    receive({{"PlayerPresentList", R"({"list": [
        {"presentId": "9", "day": "2018/04/01", "itemType": 3, "itemId": "pack"},
        {"presentId": "10", "day": "2018/04/01", "itemType": 3, "itemId": "missing"},
        {"presentId": "11", "day": "2018/04/02"}]})"}});
    std::string order;
    for (const auto& present : save().GetPresentList())
        order += present->presentId + (present->isItemPack ? "* " : " ");
    EXPECT_EQ(order, "11 10 9* ");
}

TEST_F(RecordsTest, ScratchCardsHaveTenCells) {
    // The cells come as numbered keys that count from 1, so id10 and opened10 end up at index 9.
    // Cells the reply does not mention still exist, and its own "items" does not replace them.
    receive({{"PlayerScratchList",
        R"({"list": [{"id": "1", "scratchId": "s", "id10": 4, "opened10": true, "items": [1]}]})"}});
    const auto& cells = save().GetPlayerScratch("s")->items;
    ASSERT_EQ(cells.size(), 10u);
    EXPECT_EQ(cells[9].id, 4);
    EXPECT_TRUE(cells[9].opened);
}

TEST_F(RecordsTest, FavouriteAndIcon) {
    EXPECT_EQ(save().GetIconId(), "0");
    // Before the server has sent an icon there is nothing to change, and the id stays "0".
    save().ChangeIconId("5");
    EXPECT_EQ(save().GetIconId(), "0");
    receive({{"icon", "4"}, {"favorite", "0"}});
    save().ChangeIconId("5");
    EXPECT_EQ(save().GetIconId(), "5");
    // "0" means that no favourite is chosen, so it must not match a card id of "0".
    EXPECT_FALSE(save().IsFavoriteCard("0"));
}
