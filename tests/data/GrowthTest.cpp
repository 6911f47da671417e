/*
 * Checks how levels, stats and progress are computed from experience tables for units, equipment,
 * player rank and mysteries. The tests load small tables into the store and compare its answers at
 * the points where a level changes. Table rows hold the step of one level, not a running total, so
 * the expected limits are sums of the rows. Stats grow from the base value first, and status
 * skills then add shares of that grown value, on copies that leave the table row as it was.
 */
#include "Store.h"

#include "data/Equip.h"
#include "data/Experience.h"
#include "data/Growth.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "state/CSaveCard.h"
#include "state/CSaveEquip.h"

namespace {

using Growth = Store;

TEST(GrownTo, RoundsHalvesToTheEvenNumber) {
    struct Case {
        int level, base;
        float growth;
        int grown;
    };
    // The growth is applied level - 1 times: 100 at level 3 gives 100 * 1.5 * 1.5 = 225. 7 * 1.5 =
    // 10.5 goes down to 10 and 9 * 1.5 = 13.5 up to 14. Level 0 divides once, 100 / 2 = 50, and
    // with growth 0, where that is impossible, the base comes back.
    const Case cases[] = {{1, 33, 1.7f, 33}, {2, 7, 1.5f, 10}, {2, 9, 1.5f, 14}, {2, 10, 1.05f, 10},
        {3, 100, 1.5f, 225}, {2, 100, 0, 0}, {0, 100, 0, 100}, {0, 100, 2, 50}};
    for (const auto& [level, base, growth, grown] : cases)
        EXPECT_EQ(grownTo(level, base, growth), grown) << base << " by " << growth << " at " << level;
}

TEST_F(Growth, StatusSkillsAddFromThePlainStat) {
    load("character", R"({"id": "u", "atk": 100, "def": 33, "luck": 5, "atk_growth": 1, "def_growth": 1})");
    load("buf",
        R"({"id": "b", "atk": true, "value": 5, "valueP": 10}, {"id": "up", "def": true, "valueP": 15},
                   {"id": "down", "def": true, "valueP": -10}, {"id": "hit", "hit": true, "value": 9})");
    load("skill", R"({"id": "1", "type": 4, "buf1": "b", "buf3": "b"}, {"id": "2", "type": 4, "buf1": "up"},
                     {"id": "3", "type": 4, "buf1": "down", "buf2": "hit"}, {"id": "4", "type": 3, "buf1": "b"})");
    // The arguments after the id are the level and the luck to add, so luck 5 becomes 7.
    const auto stats = [&](const char* skill) {
        return *data.getCharacterDataWithStatus("u", 1, 2, Rows<CTSkillData>{data.getSkillData(skill)});
    };
    // Buf b counts twice, each time 5 plus 10 percent of the plain 100: 100 + 15 + 15 = 130.
    // Compounding would give more.
    EXPECT_EQ(stats("1").atk, 130);
    EXPECT_EQ(stats("1").atk_add, 30);
    EXPECT_EQ(stats("1").luck, 7);
    // 15 percent of 33 is 4.95, and the result is rounded to 38, not cut to 37.
    EXPECT_EQ(stats("2").def, 38);
    EXPECT_EQ(stats("3").def, 30);
    EXPECT_EQ(stats("3").hit, 0);
    // Skill 4 has the same buf but type 3, so it adds nothing to the stats.
    EXPECT_EQ(stats("4").atk, 100);
    EXPECT_EQ(data.getCharacterData("u")->atk, 100);
    // Here the last number is the luck itself: 9, not 5 + 9.
    EXPECT_EQ(data.getCharacterDataForPicturebook("u", 1, 9)->luck, 9);
}

TEST_F(Growth, AStatAloneIsTheOneInTheCopy) {
    load(
        "character", R"({"id": "u", "hp": 110, "atk": 33, "luck": 5, "hp_growth": 1.03, "atk_growth": 1.1})");
    load("buf", R"({"id": "b", "maxhp": true, "atk": true, "value": 5, "valueP": 10})");
    const CTCharacter& unit = *data.getCharacterData("u");
    const Rows<CTBuf> bufs{data.getBuf("b"), data.getBuf("b")};
    const CTCharacter copy = unit.getDataWithStatus(7, 2, bufs);
    // statAt computes a single stat without the copy. The two ways must agree, so a change to
    // growth or buf rules in one has to reach the other.
    for (int CTCharacter::*stat :
        {&CTCharacter::hp, &CTCharacter::atk, &CTCharacter::def, &CTCharacter::luck})
        EXPECT_EQ(statAt(unit, stat, 7, 2, bufs), copy.*stat);
    EXPECT_EQ(copy.luck, 7);
}

TEST_F(Growth, UnitsRiseAlongTheirCurve) {
    // The steps 100 and 150 put level 2 at 100 points and level 3 at 250. An exp_rate of 150
    // stretches these limits to 150 and 375.
    load("characterExp", R"({"id": 1, "__level": 1}, {"id": 1, "__level": 2, "__exp": 100},
                            {"id": 1, "__level": 3, "__exp": 150})");
    load("character", R"({"id": "u", "exp_table_id": 1, "exp_rate": 100, "max_level": 10},
                         {"id": "slow", "exp_table_id": 1, "exp_rate": 150}, {"id": "lost", "exp_table_id": 7})");
    struct Case {
        const char* unit;
        int exp, level;
    };
    for (const auto& [unit, exp, level] :
        {Case{"u", 99, 1}, {"u", 100, 2}, {"u", 249, 2}, {"u", 250, 3}, {"u", 9999, 3}, {"slow", 149, 1},
            {"slow", 150, 2}, {"slow", 374, 2}, {"slow", 375, 3}, {"lost", 500, 0}, {"none", 500, 0}})
        EXPECT_EQ(data.getLevel(exp, data.getCharacterData(unit)), level) << unit << " " << exp;

    CSaveCard card;
    card.tid = "u", card.level = 2, card.exp = 200, card.maxLevel = 10;
    EXPECT_EQ(data.getNeedExpNextLevel(&card), 50);
    // Level 2 began at 100 points, so 200 points are 100 into a step of 150.
    EXPECT_FLOAT_EQ(data.getCharacterExpProgress(&card), 100 / 150.f);
    EXPECT_EQ(data.getNeedExpNextLevelinBattle("u", 2, 200), 50);
    for (const int level : {0, 3, 8}) { // no such level, or none above it
        card.level = level;
        EXPECT_EQ(data.getCharacterExpProgress(&card), 0) << level;
    }
    // The card's own maxLevel decides here, although the row allows 10 and the curve goes on to
    // level 3.
    card.level = 2, card.maxLevel = 2;
    EXPECT_EQ(data.getNeedExpNextLevel(&card), 0);
    // A level beyond the curve gives the total of the whole curve, 100 + 150.
    EXPECT_EQ(data.getExp(99, "u"), 250);
    EXPECT_EQ(data.getExp(2, "slow"), 150);
    EXPECT_EQ(data.getExp(0, "u"), 0);
}

TEST_F(Growth, EquipmentAndTheRankRiseToo) {
    load("equipExp",
        R"({"id": 1, "level": 1}, {"id": 1, "level": 2, "exp": 30}, {"id": 1, "level": 3, "exp": 60})");
    load("equip",
        R"({"id": "e", "exp_table_id": 1, "max_level": 3, "frame": 3, "__hp": 100, "__hp_growth": 1.5,
                      "__luck": 4})");
    CSaveEquip piece;
    // No level is set on the piece: it follows from the points. Level 3 starts at 30 + 60 = 90, so
    // 45 points mean level 2, with 45 missing and 15 of 60 done.
    piece.tid = "e", piece.exp = 45;
    EXPECT_EQ(data.getEquipLevel(&piece), 2);
    EXPECT_EQ(data.getEquipNeedExpNextLevel(&piece), 45);
    EXPECT_FLOAT_EQ(data.getEquipExpProgress(&piece), 0.25f);
    EXPECT_EQ(data.getEquipDataWithStatus(&piece)->hp, 150);
    EXPECT_EQ(data.getEquipDataWithStatus(&piece)->luck, 4);
    piece.exp = 90;
    EXPECT_EQ(data.getEquipNeedExpNextLevel(&piece), 0);
    // This overload takes the row and a level, not points.
    EXPECT_EQ(data.getEquipNeedExpNextLevel(data.getEquipData("e"), 3), 0);
    EXPECT_TRUE(data.isValidFrame("e", EQUIPL_SLOT_TYPE::ACCESSARY3));
    EXPECT_FALSE(data.isValidFrame("e", EQUIPL_SLOT_TYPE::ARMOR));

    load("playerExp", R"({"id": 1}, {"id": 2, "exp": 50}, {"id": 3, "exp": 80})");
    // Rank 2 starts at 50, so 90 points are 40 into a step of 80.
    EXPECT_EQ(data.getExpProgress(2, 90), 0.5f);
    EXPECT_EQ(data.getExpProgress(3, 200), 0);
    EXPECT_EQ(data.getNeedExpNextRankFull(2), 130);
    EXPECT_EQ(data.calculateRank(129), 2);
    EXPECT_EQ(data.calculateRank(130), 3);
}

TEST_F(Growth, MysteriesReachTheirTopAfterTheWholeCurve) {
    // Unlike the other curves, a row holds the cost of leaving its level: level 2 starts at 100,
    // level 3 at 300, and the curve ends at 600. For u, 650 points therefore give 600 - 650 = -50.
    load("mystery_mastery", R"({"id": "m", "level": 1, "exp": 100}, {"id": "m", "level": 2, "exp": 200},
                               {"id": "m", "level": 3, "exp": 300})");
    load("character", R"({"id": "u", "max_mystery_level": 5, "mystery_exp_table_id": "m"},
                         {"id": "low", "max_mystery_level": 2, "mystery_exp_table_id": "m"}, {"id": "none"})");
    struct Case {
        const char* unit;
        int exp, level, need;
    };
    for (const auto& [unit, exp, level, need] : {Case{"u", 0, 1, 100}, {"u", 100, 2, 200}, {"u", 599, 3, 1},
             {"u", 650, 3, -50}, {"low", 300, 3, 300}, {"low", 600, 2, -300}, {"none", 0, 0, 0}}) {
        const CTCharacter* row = data.getCharacterData(unit);
        EXPECT_EQ(data.GetMysteryLevel(row, exp), level) << unit << " " << exp;
        EXPECT_EQ(data.GetNeedExpNextMysteryLevel(row, exp), need) << unit << " " << exp;
    }
    CSaveCard card;
    card.tid = "u", card.mysteryExp = 150;
    // The offset is added to the card's points. 150 points are 50 of 200 into the second level,
    // hence 1.25; with 100 more it is 150 of 200, hence 1.75.
    for (const auto& [offset, progress] : {std::pair(0, 1.25f), {100, 1.75f}, {300, 2.75f}})
        EXPECT_EQ(data.GetMysteryExpProgress(&card, offset), progress) << offset;
}

} // namespace
