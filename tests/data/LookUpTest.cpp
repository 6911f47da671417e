/*
 * Checks the questions the rest of the game puts to the loaded tables: skills and their
 * conditions, open quests and events, battles, gacha steps, arena floors, unlock texts, names and
 * AI weights. The tests load a few rows, set the clock with at() where time matters, and compare
 * the answers. Much of what they fix is the fallback: null, an empty list or a neutral number when
 * a row or column is missing. Quest periods leave out both their ends while campaigns and banners
 * include them, so the two kinds of comparison must not be merged.
 */
#include "Store.h"

#include "data/Ai.h"
#include "data/Battle.h"
#include "data/Event.h"
#include "data/Gacha.h"
#include "data/Item.h"
#include "data/Mission.h"
#include "data/Parameter.h"
#include "data/Quest.h"
#include "data/Skill.h"
#include "toolkit/DataStore.h"

namespace {

using LookUps = Store;

TEST_F(LookUps, TakeConditionsApart) {
    // Prints a parsed condition with each group in brackets and blanks between items. A lambda
    // can't call itself by name, so it receives itself as self.
    const auto shape = [](const auto& self, const ConditionList& list) -> std::string {
        std::string text = "[";
        for (const ConditionItem& item : list)
            text += (text.size() > 1 ? " " : "") + (item.group() ? self(self, *item.group()) : *item.text());
        return text + "]";
    };
    const std::pair<const char*, const char*> cases[] = {
        {"a&&(b||c)", "[a && [b || c]]"},
        {"(a)", "[[a]]"},
        {"((a))", "[[[a]]]"},
        {"a&&", "[a &&]"},
        {"&&a", "[&& a]"},
        {"(a&&b", "[(a && b]"},
        {"", "[]"},
        {"()", "[[]]"},
        {"a||b&&(c)||(d&&e)", "[a || b && [c] || [d && e]]"},
    };
    for (const auto& [code, parsed] : cases)
        EXPECT_EQ(shape(shape, CTSkillCondition::_p(code)), parsed) << code;

    load("skill_condition", R"({"id": "1", "code": "a && ( b ) "})");
    // Blanks are removed before the code is kept, so blanks in the table don't matter to the
    // parser.
    EXPECT_EQ(data.getSkillCondition("1")->code, "a&&(b)");
    // Each depth of nesting is indented by one more blank.
    EXPECT_EQ(data.getSkillCondition("1")->ToString(), " [\n  a\n  &&\n  [\n   b\n  ]\n ]\n");
}

TEST_F(LookUps, GiveSkillsTheirAreas) {
    load("skill_radius",
        R"({"id": "near", "json": "{\"type\": 1, \"random\": true, \"list\": [{\"x\": 1, \"y\": -1}]}"})");
    load(
        "skill", R"({"id": "1", "radius_id": "near", "buf2": "b", "buf2_radius_id": "none", "__power": 30})");
    const CTSkillData* skill = data.getSkillData("1");
    ASSERT_TRUE(skill);
    EXPECT_EQ(skill->power, 30);
    ASSERT_EQ(skill->radius.size(), 1u);
    // Area, random flag and type are filled in on the skill from the radius row that radius_id
    // names.
    EXPECT_EQ(skill->radius[0].y, -1);
    EXPECT_TRUE(skill->random);
    EXPECT_EQ(skill->radiusType, RADIUS_TYPE::NEAR);
    // Table columns count bufs from 1, buf() counts from 0, so buf2 is buf(1).
    EXPECT_EQ(skill->buf(1).id, "b");
    // An unknown radius id leaves the area empty, and the buf itself remains.
    EXPECT_TRUE(skill->buf(1).radius.empty());

    load("element_advantage", R"({"id": 1, "e3": 1.5})");
    EXPECT_EQ(data.getElementAdvantage(Element::FIRE, Element::WOOD), 1.5f);
    // A missing column, as here, or a missing row, as in the next line, means the neutral factor
    // 1.
    EXPECT_EQ(data.getElementAdvantage(Element::FIRE, Element::ALL), 1);
    EXPECT_EQ(data.getElementAdvantage(Element::AQUA, Element::FIRE), 1);

    load("skill_effect", R"({"id": "1", "json": "{\"a\": 1}"}, {"id": "2", "json": "[]"})");
    // The caller gets a store of its own: clearing it leaves the next answer whole.
    data.getSkillEffectData("1")->clear();
    EXPECT_EQ(data.getSkillEffectData("1")->Int("a"), 1);
    // JSON that is valid but no object gives an empty store rather than null.
    EXPECT_TRUE(data.getSkillEffectData("2")->empty());
}

TEST_F(LookUps, KeepSkillsShortEnoughToPlay) {
    load("skill", R"({"id": "1", "attack_count": 2000000000, "range": 2000000000})");
    // Both numbers are capped at 100 on loading, so a huge value in a table can't make a skill run
    // on without end.
    EXPECT_EQ(data.getSkillData("1")->attack_count, 100);
    EXPECT_EQ(data.getSkillData("1")->range, 100);
}

TEST_F(LookUps, FindBattles) {
    load("battleDetail",
        R"({"world": 50, "midmap": 10, "quest": 10, "battle": 10, "difficulty": 1, "support2": "s",
                             "drop1": "a", "prob1": 1, "drop3": "c", "prob3": 3})");
    const CTBattleDetail* detail = data.GetBattleDetail("050_010_010_010", 1);
    ASSERT_TRUE(detail);
    // The difficulty is appended to the padded battle id, which makes each difficulty a row of its
    // own.
    EXPECT_EQ(detail->id, "050_010_010_010_1");
    // Gaps in numbered columns close up: support2 alone gives one id, and drop3 becomes the second
    // drop.
    EXPECT_EQ(detail->GetSupportIds(), Ids{"s"});
    ASSERT_EQ(detail->drops.size(), 2u);
    EXPECT_EQ(detail->drops[1].prob, 3);
    EXPECT_FALSE(data.GetBattleDetail("050_010_010_010", 2));
    EXPECT_EQ(data.GetBattleDetailListByQuestID("050_010_010", 1).size(), 1u);

    EXPECT_EQ(data.getExpBattleRate(0), 0);
    load("exp_battle_rate", R"({"id": 1, "level": 5, "value": 1.5}, {"id": 2, "level": 0, "value": 1},
                               {"id": 3, "level": -5, "value": 0.5})");
    // The row with the highest level not above the distance counts: -3 is below 0 but not below
    // -5, so it takes 0.5. Distances below the lowest row, such as -9, use that row too.
    for (const auto& [distance, rate] : {std::pair(7, 1.5f), {0, 1}, {-3, 0.5f}, {-9, 0.5f}})
        EXPECT_EQ(data.getExpBattleRate(distance), rate) << distance;
}

TEST_F(LookUps, SayWhichQuestsAreOpen) {
    load("quest", R"({"quest": 1, "type": 1, "start": "2018/07/01 12:00", "end": "2018/07/10 12:00"},
                     {"quest": 2, "type": 2, "start": "2018/07/01", "end": "2019/07/01", "day0": true},
                     {"quest": 3, "type": 3, "start": "2000/01/01", "end": "2000/01/01",
                      "limitedStart2": "2018/07/05 10:00", "limitedEnd2": "2018/07/05 12:00"})");
    const std::string story = "000_000_001", daily = "000_000_002", limited = "000_000_003";
    // A quest is open when at least one whole second lies between now and either end. At
    // 12:00:00.999 only 0.999 seconds have passed since the start, and at 11:59:59.001 only 0.999
    // remain, so both are closed.
    const std::tuple<const char*, Ids> cases[] = {
        {"2018/07/01 12:00:00.999", {daily}},
        {"2018/07/01 12:00:01", {story, daily}},
        {"2018/07/10 11:59:59", {story, daily}},
        {"2018/07/10 11:59:59.001", {daily}},
    };
    for (const auto& [now, open] : cases) {
        at(now);
        EXPECT_EQ(idsOf(data.GetQuestData(false)), open) << now;
    }
    // With true, the periods are ignored and even the quest that ended in 2000 is listed.
    EXPECT_EQ(idsOf(data.GetQuestData(true)).size(), 3u);
    EXPECT_EQ(idsOf(data.GetDailyQuestData(0)), Ids{daily});
    EXPECT_TRUE(data.GetDailyQuestData(1).empty());
    EXPECT_TRUE(data.GetDailyQuestData(-1).empty());
    // For this overload -1 stands for no particular day, while GetDailyQuestData(-1) finds
    // nothing.
    EXPECT_EQ(data.GetQuestData(QUEST_TYPE::DAILY, -1).size(), 1u);
    EXPECT_TRUE(data.GetQuestData(QUEST_TYPE::DAILY, 7).empty());

    at("2018/07/05 11:00");
    // The quest's own period is long over; the second limited window opens it alone, though the
    // first is not set.
    EXPECT_EQ(idsOf(data.GetCurrentLimitedQuestData()), Ids{limited});
    at("2018/07/05 12:00");
    EXPECT_TRUE(data.GetCurrentLimitedQuestData().empty());
}

TEST_F(LookUps, SayHowLongAQuestRuns) {
    load("quest", R"({"quest": 1, "type": 1, "displayTime": true, "end": "2018/07/26 15:00"},
                     {"quest": 2, "type": 1, "end": "2018/07/26 15:00"},
                     {"quest": 3, "type": 2},
                     {"quest": 4, "type": 3, "end": "2020/01/01",
                      "limitedStart1": "2018/07/01", "limitedEnd1": "2018/07/20 18:00"})");
    // A week or more ahead, the end is given as a date; nearer, as the time left. Only the largest
    // unit is shown, days together with hours, and the rest is cut: 3 days, 4 hours and 5 minutes
    // become 3 days and 4 hours. The daily quest 3 has no end and counts to midnight, and quest 4
    // uses its limited window instead of its end in 2020.
    const std::tuple<int, const char*, const char*> cases[] = {
        {1, "2018/07/17 15:00", "2018/07/26 15:00まで"},
        {1, "2018/07/19 15:00", "2018/07/26 15:00まで"},
        {1, "2018/07/23 10:55", "あと3日4時間"},
        {1, "2018/07/26 12:30", "あと2時間"},
        {1, "2018/07/26 14:00:01", "あと59分"},
        {1, "2018/07/26 14:59:18", "あと42秒"},
        {3, "2018/07/26 23:59", "あと1分"},
        {3, "2018/07/26 20:01", "あと3時間"},
        {4, "2018/07/10", "2018/07/20 18:00まで"},
        {4, "2018/07/20 17:00", "あと1時間"},
    };
    for (const auto& [quest, now, text] : cases) {
        at(now);
        EXPECT_EQ(data.GetQuestTimeString("000_000_00" + std::to_string(quest)), text)
            << quest << " at " << now;
    }
    // Without displayTime a story quest has no time text, even though its end is set.
    EXPECT_FALSE(data.GetQuestTimeString("000_000_002"));
    EXPECT_FALSE(data.GetQuestTimeString("story"));
    at("2018/07/21");
    // The window closed the day before, so nothing is shown although the quest's end is still far
    // off.
    EXPECT_FALSE(data.GetQuestTimeString("000_000_004"));
}

TEST_F(LookUps, CountBothEndsOfOtherPeriods) {
    load("campaign",
        R"({"id": "c", "type": 1, "param2": "q", "start": "2018/07/01 12:00", "end": "2018/07/01 18:00"})");
    load("banner", R"({"id": 1, "type": 1, "start": "2018/07/01 12:00", "end": "2018/07/01 18:00"})");
    // The distance to either end is cut to whole seconds, and 0 still counts as inside.
    // 11:59:59.001 is 0.999 seconds early and 18:00:00.999 is 0.999 late, so both are open; a full
    // second is not.
    const std::pair<const char*, bool> cases[] = {{"2018/07/01 11:59:59", false},
        {"2018/07/01 11:59:59.001", true}, {"2018/07/01 18:00:00.999", true}, {"2018/07/01 18:00:01", false}};
    for (const auto& [now, open] : cases) {
        at(now);
        EXPECT_EQ(data.IsCampaignOpen("c"), open) << now;
        // The bool compares as 1 or 0, so a campaign listed twice would fail too.
        EXPECT_EQ(data.GetCampaignDataByQuestId("q").size(), open) << now;
        EXPECT_EQ(data.GetActiveBannerList(BANNER_TYPE::MAIN).size(), open) << now;
    }
    EXPECT_TRUE(data.GetCampaignDataByQuestId("other").empty());
}

TEST_F(LookUps, ChooseTheEventOfTheId) {
    at("2018/07/05");
    const std::string period = R"("start": "2018/07/04", "end": "2018/07/06")";
    load("events", R"({"id": "over", "start": "2018/07/01", "end": "2018/07/02", "pre_open": "2018/07/01",
                       "post_open": "2018/07/08"}, {"id": "a", )" +
                       period + R"(}, {"id": "b", )" + period + "}");
    const auto open = [&](const char* id, bool prePost) {
        const CTEvent* event = data.GetOpenEvent(id, prePost);
        return event ? event->id : "none";
    };
    EXPECT_EQ(open("b", false), "b");
    EXPECT_EQ(open("over", false), "none");
    EXPECT_EQ(open("over", true), "over");
    // The id 0 asks for the first event that is open now. The event called over comes earlier in
    // the table but has ended, so a is chosen.
    EXPECT_EQ(open("0", false), "a");

    load("event_tutorial",
        R"({"eventId": "a", "place": 2, "name": "other"}, {"eventId": "a", "place": 1, "name": "top"})");
    EXPECT_EQ(data.GetEventTutorialImageNames("a", EVENT_TUTORIAL_POS::TOP), Ids{"top"});

    load("sp_attack", R"({"id": "u", "type": 30, "target": "over"}, {"id": "v", "type": 30, "target": "b"},
                         {"id": "u", "type": 4, "target": "FIRE", "value": 150},
                         {"id": "u", "type": 5, "target": "3", "value": 20})");
    // The bonus of type 30 counts only while the event it targets runs. The event over is still in
    // its post_open time, which is not enough here.
    EXPECT_FALSE(data.getSPAttackCharaId("u"));
    EXPECT_TRUE(data.getSPAttackCharaId("v"));
    EXPECT_EQ(data.getElementSPAttack("u", Element::FIRE), 1.5f);
    // The element bonus is a factor, 150 giving 1.5, but the move bonus is a share to add, 20
    // giving 0.2. That is why a missing move bonus is 0.
    EXPECT_EQ(data.getMoveSPAttack("u", 3), 0.2f);
    EXPECT_EQ(data.getMoveSPAttack("u", 1), 0);
}

TEST_F(LookUps, CountStepsOfAGachaByItsKindOfDraw) {
    load("gachaData", R"({"id": "g", "type": 2, "sub": 0}, {"id": "g", "type": 1, "sub": 0},
                         {"id": "g", "type": 2, "sub": 1}, {"id": "g", "type": 2, "sub": 2})");
    // Steps count only rows of the asked kind: step 2 is sub 2, whereas counting the type 1 row as
    // well would end at sub 1. Steps past the last row stay on it.
    for (const auto& [step, sub] : {std::pair(0, 0), {2, 2}, {3, 2}, {7, 2}}) {
        const CTGachaData* draw = data.getGachaData("g", GACHA_TYPE::MULTIPLE10, step);
        ASSERT_TRUE(draw) << step;
        EXPECT_EQ(draw->sub, sub) << step;
    }
    EXPECT_FALSE(data.getGachaData("g", GACHA_TYPE::MULTIPLE5, 0));
    EXPECT_EQ(data.getGachaData("g").size(), 3u);
    EXPECT_TRUE(data.getGachaData("none").empty());
}

TEST_F(LookUps, CountFloorsOfTheArena) {
    load("arena_floor_exp", R"({"id": 1, "level": 1, "exp": 100}, {"id": 1, "level": 2, "exp": 200},
                               {"id": 1, "level": 3, "exp": 300})");
    // The limits are running totals, 100, 300 and 600. Having passed the last row one stands on
    // floor 4, which has no row of its own.
    for (const auto& [points, floor] :
        {std::pair(0, 1), {99, 1}, {100, 2}, {299, 2}, {300, 3}, {599, 3}, {600, 4}})
        EXPECT_EQ(data.getArenaFloorLevel(1, points), floor) << points;
    // Gives the total needed to get past a floor, 100 + 200 for floor 2. Floors outside the table
    // take the nearest row: 0 the first, 10 the last.
    for (const auto& [floor, points] : {std::pair(2, 300), {0, 100}, {10, 600}})
        EXPECT_EQ(data.getArenaFloorExp(1, floor), points) << floor;

    // Numbers sent as text are read as well, and fields that are absent leave their lists empty.
    data.setArenaDetail(
        *Vel::DataStore::fromJson(R"({"ArenaTicketBonus": [100, "110", 130], "category": 2})"));
    EXPECT_EQ(data.getArenaTicketBonus(), (std::vector{100, 110, 130}));
    EXPECT_TRUE(data.getArenaRankPointList().empty());
    EXPECT_FALSE(data.getRankingData());
    data.SetEventRanking(R"({"event_ranking": [{"eventId": "a", "point": 1}, {"eventId": "b"}]})");
    // Held as a reference across the next SetEventRanking, so the replaced ranking has to stay
    // alive.
    const CEventRanking& shown = data.GetEventRanking("a").at(0);
    data.SetEventRanking("");
    EXPECT_EQ(shown.point, 1) << "a screen still shows it";
    EXPECT_TRUE(data.GetEventRanking("a").empty());
}

TEST_F(LookUps, SayHowFunctionsUnlock) {
    load("gameParams",
        R"({"id": "QUEST_DIFFICULTY_HARD", "value1": "ハード"}, {"id": "MONEY_NAME", "value1": "abc"})");
    load("battle", R"({"battle": 1, "name": "戦い"})");
    load("functionRelease",
        R"({"id": "ARENA", "battleId": "000_000_000_001", "battleDifficulty": 2, "playerRank": 10, "condition": 1},
            {"id": "arena", "battleId": "0"}, {"id": "SKILL", "battleId": "gone", "playerRank": 5},
            {"id": "MYSTERY", "battleId": "0"})");
    // Condition 1 words the last line as any one of the conditions being enough. The second row,
    // spelled arena, must not take the place of this one.
    EXPECT_EQ(data.GetFunctionReleaseCondition(LIMITED_FUNCTION::ARENA),
        "戦い [ハード] をクリア\r\nプレイヤーランク10以上\r\nいずれか達成で開放されます");
    // The battle named here doesn't exist, so its line is left out and only the rank remains.
    EXPECT_EQ(data.GetFunctionReleaseCondition(LIMITED_FUNCTION::SKILL),
        "プレイヤーランク5以上\r\n達成で開放されます");
    // A row without conditions gives an empty text, but a missing row, as for EVOLUTION below,
    // gives the message that the function is not released.
    EXPECT_EQ(data.GetFunctionReleaseCondition(LIMITED_FUNCTION::MYSTERY), "");
    EXPECT_EQ(data.GetFunctionReleaseCondition(LIMITED_FUNCTION::EVOLUTION), "この機能は開放されていません");

    EXPECT_EQ(data.GetGameParameterInt(GAME_PARAM_IDS::MONEY_NAME, GAME_PARAM_INDEX::VALUE1), 0);
    // A missing parameter reads as the text 0, not as an empty one.
    EXPECT_EQ(data.GetGameParameterString(GAME_PARAM_IDS::OD_NAME, GAME_PARAM_INDEX::VALUE1), "0");
}

TEST_F(LookUps, NameThings) {
    load("gameParams",
        R"({"id": "CHARGED_ITEM_NAME", "value1": "gems"}, {"id": "MONEY_NAME", "value1": "gold"})");
    load("item", R"({"id": "1", "name": "herb"})");
    load("equip", R"({"id": "1", "name": "sword"})");
    load("character", R"({"id": "1", "name": "hero"})");
    // Money and stones take their names from the game parameters whatever the id; the other kinds
    // look the same id up in their own tables.
    const std::pair<ITEM_TYPE, const char*> names[] = {{ITEM_TYPE::PAID_STONE, "gems"},
        {ITEM_TYPE::MONEY, "gold"}, {ITEM_TYPE::ITEM, "herb"}, {ITEM_TYPE::EQUIPMENT, "sword"},
        {ITEM_TYPE::UNIT, "hero"}, {ITEM_TYPE::NONE, ""}};
    for (const auto& [type, name] : names) EXPECT_EQ(nameOf(type, "1"), name) << int(type);
    EXPECT_EQ(nameOf(ITEM_TYPE::ITEM, "2"), "");
}

TEST_F(LookUps, ListMissionsAndLoginBonuses) {
    load("mission", R"({"id": "a", "categoryId": "1"}, {"id": "b", "categoryId": "2"})");
    load("mission_category", R"({"id": "all", "type": 0}, {"id": "1", "type": 3})");
    // A category of type 0 gathers the missions of each category.
    EXPECT_EQ(idsOf(data.GetMissionList("all")), (Ids{"a", "b"}));
    EXPECT_EQ(idsOf(data.GetMissionList("1")), Ids{"a"});
    // Category 2 has no row, and its missions are still found by their categoryId.
    EXPECT_EQ(idsOf(data.GetMissionList("2")), Ids{"b"});

    load("loginBonusItem", R"({"id": "l", "day": 3}, {"id": "l", "day": 1}, {"id": "l", "day": 2})");
    // Looked up by day, not by place in the table, where the third row is day 2.
    EXPECT_EQ(data.GetLoginBonusItem("l", 3)->day, 3);
    EXPECT_FALSE(data.GetLoginBonusItem("l", 0));
    EXPECT_FALSE(data.GetLoginBonusItem("l", 4));
}

TEST_F(LookUps, TakeWeightsOfTheAi) {
    load("ai_move", R"({"id": "m", "fire": 0, "bow": 50, "no8": 30, "normal": 20})");
    const CTAIMove* row = data.getAIMove("m");
    ASSERT_TRUE(row);
    // Weights are percentages turned into factors. A 0 that is given stays 0, while a missing
    // column means 1, so the two must be kept apart.
    EXPECT_EQ(row->getElementParam(Element::FIRE), 0);
    EXPECT_EQ(row->getElementParam(Element::ALL), 1);
    EXPECT_EQ(row->getEquipParam(EQUIP_TYPE::BOW), 0.5f);
    EXPECT_EQ(row->getMoveParam(MOVE_TYPE::WALK2), 1);
    EXPECT_EQ(row->getRareParam(UNIT_RARITY::NONE), 1);
    EXPECT_EQ(row->getRareParam(UNIT_RARITY::N), 0.2f);
    // Index 7 reads the column no8, because columns count from 1.
    EXPECT_EQ(row->getIndexParam(7), 0.3f);
    EXPECT_EQ(row->getIndexParam(8), 1);
}

} // namespace
