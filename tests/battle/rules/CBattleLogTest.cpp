/*
 * Fills a battle log with turns, moves, skills and a result, and checks the text sent to the
 * server and the numbers that quest missions draw from it. Missions are loaded as data and then
 * evaluated by checkQuestMission against the entries logged so far. The fixture has two user units
 * and one enemy, and one skill for each of four types. Where a mission asks about the units,
 * addResultLog must have come first.
 */
#include "battle/rules/CBattleLog.h"
#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "engine/Object.h"

#include "data/Store.h"

namespace {

struct CBattleLogTest : Store {
    BattleState battle;
    Combatant hero, friend_, enemy;
    CBattleLog& log = engine::Object::create("log").add<CBattleLog>();

    CBattleLogTest() {
        hero.cardId = "1";
        friend_.cardId = "2";
        enemy.cardId = "shade";
        // The enemy keeps the default, which is how the log tells the sides apart.
        hero.userUnit = friend_.userUnit = true;
        hero.hp = 40;
        hero.addExp = 12;
        hero.element = Element::FIRE;
        battle.m_UserTeam.units = {&hero, &friend_};
        battle.m_EnemyTeam.units = {&enemy};
        load("skill", R"({"id": "blow", "type": 1}, {"id": "cure", "type": 2}, {"id": "storm", "type": 10},
            {"id": "wave", "type": 20})");
    }

    // Whether the mission counts that very number.
    bool counts(const std::string& type, int number) {
        // Loads the mission under the same id each time, so that one log can be asked about many
        // types and numbers. Condition 3 demands equality, so a count that is too high fails as
        // well as one that is too low.
        load("questMission", R"({"id": "m", "type": ")" + type + R"(", "condition": 3, "num": )" +
                                 std::to_string(number) + "}");
        return log.checkQuestMission("m");
    }
};

TEST_F(CBattleLogTest, GoesToTheServerAsAListOfTexts) {
    log.addTurnStartLog();
    log.addMoveLog(hero, {1, 2}, {3, 4});
    log.addSkillLog(hero, enemy, "blow", 25, EFFECT_TYPE::DAMAGE | EFFECT_TYPE::CRITICAL);
    log.addResultLog(battle);
    // Every entry is an object written out as text and then put into the list as a string, hence
    // the escaped quotes. Entries keep the order of the calls, and the start of a turn is an empty
    // object. The type 17 is the bitwise or of the two effect flags.
    EXPECT_EQ(log.getLogString(),
        R"(["{}","{\"unitId\":\"1\",\"isUser\":true,\"sx\":1,\"sy\":2,\"ex\":3,\"ey\":4}",)"
        R"("{\"attackId\":\"1\",\"defenceId\":\"shade\",\"skillId\":\"blow\",\"damage\":25,\"type\":17}",)"
        R"("{\"users\":[{\"cardId\":\"1\",\"hp\":40,\"addExp\":12,\"luck\":0},)"
        R"({\"cardId\":\"2\",\"hp\":0,\"addExp\":0,\"luck\":0}],)"
        R"(\"enemys\":[{\"cardId\":\"shade\",\"hp\":0,\"addExp\":0,\"luck\":0}],\"mapObjects\":[]}"])");
}

TEST_F(CBattleLogTest, CountsWhatMissionsAskFor) {
    log.addTurnStartLog();
    log.addUserTurnStartLog();
    log.addMoveLog(hero, {1, 2}, {3, 3});
    log.addMoveLog(hero, {3, 3}, {0, 3});
    // The enemy goes 8 steps, while each of the hero's moves is 3. A count that mixed up the sides
    // would give itself away.
    log.addMoveLog(enemy, {5, 5}, {9, 9});
    log.addSkillLog(hero, enemy, "blow", 25, EFFECT_TYPE::DAMAGE);
    log.addSkillLog(friend_, hero, "cure", 60, EFFECT_TYPE::HEAL);
    log.addSkillLog(hero, enemy, "storm", 50, EFFECT_TYPE::DAMAGE);
    log.addSkillLog(hero, enemy, "wave", 50, EFFECT_TYPE::DAMAGE);
    // The amounts 60 and 80 occur once each, in the cure and in the enemy's blow, so the expected
    // 60 and 80 can be traced to a single entry.
    log.addSkillLog(enemy, hero, "blow", 80, EFFECT_TYPE::DAMAGE);
    // The second start of a turn makes the count for type 100000 come to 2.
    log.addTurnStartLog();
    log.addResultLog(battle);
    battle.m_nContinueCount = 3;
    const std::pair<const char*, int> cases[] = {{"100000", 2}, {"200000", 2}, {"210000", 1}, {"410000", 1},
        {"420000", 0}, {"500000", 60}, {"600000", 80}, {"650000", 3}, {"700000", 0}, {"810000", 1},
        {"820000", 1}, {"830000", 1}, {"9", 0}};
    for (const auto& [type, number] : cases) EXPECT_TRUE(counts(type, number)) << type;
}

TEST_F(CBattleLogTest, ComparesAsTheMissionSays) {
    const auto achieved = [&](int condition, int num) {
        load("questMission", R"({"id": "m", "type": "200000", "condition": )" + std::to_string(condition) +
                                 R"(, "num": )" + std::to_string(num) + "}");
        return log.checkQuestMission("m");
    };
    log.addResultLog(battle); // two units
    // The count is 2. Condition 1 accepts it up to the number, 2 from the number upwards, 3 only
    // when equal, and 4 when it differs.
    EXPECT_TRUE(achieved(1, 2));
    EXPECT_FALSE(achieved(1, 1));
    EXPECT_TRUE(achieved(2, 2));
    EXPECT_FALSE(achieved(2, 3));
    EXPECT_FALSE(achieved(3, 3));
    EXPECT_TRUE(achieved(4, 3));
    // Condition 5 is not met even though the number matches the count.
    EXPECT_FALSE(achieved(5, 2));
    // A mission that is not in the data counts as achieved.
    EXPECT_TRUE(log.checkQuestMission("unknown"));
}

} // namespace
