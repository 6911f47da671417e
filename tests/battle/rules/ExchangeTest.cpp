/*
 * Plays whole exchanges of blows without a scene and checks who struck, what it cost and what was
 * earned. Each play() takes the one Exchange from begin() to gainExperience(), then reads the
 * order of strikes from its list of used skills. The units start with 100 hit points and an attack
 * of 10, and the blow passes on 100 percent of that, so a plain hit costs 10. Units and exchange
 * keep their state between calls of play(), and several tests build on what the call before has
 * left.
 */
#include "battle/rules/Exchange.h"

#include "battle/rules/CBattleLog.h"
#include "battle/rules/Fighters.h"

namespace {

struct ExchangeTest : Fighters {
    Exchange exchange;
    // A status holds a pointer to its buf, so this must stay alive as long as a play() may look at
    // it.
    CTBuf chasing;

    ExchangeTest() { chasing.chaser = true; }

    // As CBattleController plays it, without the pictures. Returns who attacked: u and e.
    std::string play(Combatant& attacker, std::vector<Combatant*> defenders) {
        EXPECT_TRUE(exchange.begin(&blow, attacker, std::move(defenders), {}));
        exchange.prepare();
        exchange.strike();
        // The counter and the chaser are both played in here, so the steps below have to wait
        // until it returns false.
        while (exchange.followUp()) {
        }
        exchange.finish();
        exchange.removeDead();
        exchange.gainExperience();
        std::string course;
        for (const auto& use : exchange.m_UseSkillDataList) course += use.atk == &user ? 'u' : 'e';
        return course;
    }
};

// With both chasing at distance 1, the user strikes (enemy 90), the enemy counters (user 90) and
// the user chases (enemy 80); the enemy's own chaser is then no longer played. A unit brought to 0
// neither counters nor chases.
TEST_F(ExchangeTest, IsFollowedByOneCounterAndOneChaserAtMost) {
    struct {
        bool userChases, enemyChases;
        int distance, userHp, enemyHp;
        const char* course;
        int userLeft, enemyLeft;
    } const cases[] = {
        {false, false, 1, 100, 100, "ue", 90, 90},
        {false, false, 2, 100, 100, "u", 100, 90}, // out of its reach
        {true, false, 1, 100, 100, "ueu", 90, 80},
        {false, true, 1, 100, 100, "uee", 80, 90},
        {true, true, 1, 100, 100, "ueu", 90, 80}, // the one who was countered is asked first
        {true, true, 2, 100, 100, "uu", 100, 80}, // the enemy has not struck yet
        {true, true, 1, 100, 10, "u", 100, 0},
        {true, true, 1, 10, 100, "ue", 0, 90},
    };
    for (const auto& each : cases) {
        user.bufStatus.clear();
        enemy.bufStatus.clear();
        if (each.userChases) user.bufStatus.set("", {}).buf = &chasing;
        if (each.enemyChases) enemy.bufStatus.set("", {}).buf = &chasing;
        // The case before may have ended with a unit removed, while isRemoved() below has to tell
        // of this case alone.
        user.restore();
        enemy.restore();
        user.tilePosition = {};
        user.preDecideTilePosition = {};
        // The blow has a range of 1, so a distance of 2 denies the enemy its counter. The user's
        // blow lands all the same, since begin() is handed its defenders.
        enemy.preDecideTilePosition = {each.distance, 0};
        user.hp = each.userHp;
        enemy.hp = each.enemyHp;
        EXPECT_EQ(play(user, {&enemy}), each.course) << each.userHp << " " << each.enemyHp;
        EXPECT_EQ(user.hp, each.userLeft) << each.course;
        EXPECT_EQ(enemy.hp, each.enemyLeft) << each.course;
        EXPECT_EQ(user.isRemoved(), each.userLeft == 0) << each.course;
        EXPECT_EQ(enemy.isRemoved(), each.enemyLeft == 0) << each.course;
    }
}

// A heal before the hits is cut at the full hit points; one after them makes up for the damage, too.
TEST_F(ExchangeTest, FiresEffectsAtTheirMomentsAroundTheHits) {
    load("buf", R"({"id": "cure", "hp": 1, "value": 20})");
    blow.buf1 = "cure";
    blow.buf1_condition = "moment";
    blow.buf1_target = CTBuf::BUF_TARGET::OPPO;
    blow.buf1_prob = 100;
    struct {
        const char* moment;
        int userLeft, enemyLeft;
    } const cases[] = {{"b_before", 80, 90}, {"b_pre", 80, 90}, {"b_post", 80, 100}, {"b_re_pre", 90, 80},
        {"b_re_post", 100, 80}, {"b_after", 100, 100}};
    for (const auto& each : cases) {
        // The skill keeps asking for the same id, and each pass puts another code behind it.
        load("skill_condition", R"({"id": "moment", "code": ")" + std::string(each.moment) + "\"}");
        user.hp = enemy.hp = 90;
        EXPECT_EQ(play(user, {&enemy}), "ue");
        EXPECT_EQ(user.hp, each.userLeft) << each.moment;
        EXPECT_EQ(enemy.hp, each.enemyLeft) << each.moment;
    }
    user.hp = enemy.hp = 50;
    // The b_after of the last case is still loaded. The last attack was the enemy's counter, so
    // its opponent, the user, gains 20.
    exchange.finishSimple();
    EXPECT_EQ(user.hp, 70);
    EXPECT_EQ(enemy.hp, 50) << "it was not hit by the last attack";
}

// Three hits of 10 on 15 points leave 5, 0 and 0: the damage stops at zero, but the third hit is
// recorded like the others. The exchange lists the hits of the present play(), while the log goes
// on growing, to 3 + 1.
TEST_F(ExchangeTest, DealsAndLogsEveryHitAlsoAfterTheLastPoint) {
    const auto& log = engine::Object::create("log").add<CBattleLog>();
    blow.attack_count = 3;
    enemy.hp = 15;
    play(user, {&enemy});
    EXPECT_EQ(exchange.m_BattleProcessList.size(), 3);
    EXPECT_EQ(enemy.hp, 0);
    blow.random = true; // its targets were drawn already
    Combatant other;
    other.hp = 50;
    play(user, {&other});
    EXPECT_EQ(exchange.m_BattleProcessList.size(), 1);
    EXPECT_EQ(log.m_logs.size(), 4);
}

// A random skill gets one entry per hit, and the same unit may be drawn again. The second entry is
// the only one for the other unit and the fourth is the enemy's last, hence 0101.
TEST_F(ExchangeTest, KnowsTheLastHitUponEachUnit) {
    Combatant other;
    blow.random = true;
    blow.radius = {{0, 0}, {0, 1}};
    play(user, {&enemy, &other, &enemy, &enemy});
    std::string last;
    for (const auto& hit : exchange.m_BattleProcessList) last += hit.isLast ? '1' : '0';
    EXPECT_EQ(last, "0101");
}

// No skill, no defender, and two defenders for a blow that covers a single tile are each turned
// down. The list must still hold the blow and the counter from before.
TEST_F(ExchangeTest, RefusesWhatItCannotAimAndLeavesThePresentOneAsItWas) {
    play(user, {&enemy});
    EXPECT_FALSE(exchange.begin(nullptr, enemy, {&user}, {}));
    EXPECT_FALSE(exchange.begin(&blow, enemy, {}, {}));
    EXPECT_FALSE(exchange.begin(&blow, enemy, {&user, &user}, {}));
    EXPECT_EQ(exchange.m_UseSkillDataList.size(), 2);
}

TEST_F(ExchangeTest, HelpsOneselfWithoutASingleDefender) {
    blow.type = SKILL_TYPE::SUPPORT;
    blow.power = 20;
    user.hp = 50;
    EXPECT_EQ(play(user, {&user}), "u");
    // 100 percent of the attack of 10 and the flat 20 make 30 points.
    EXPECT_EQ(user.hp, 80);
    EXPECT_EQ(exchange.m_DefenceUnit, nullptr);
}

// The user is attacker and defender at once, yet a buf that lasts two battles must lose one of
// them per exchange. Counted once for each role, it would be gone after the first.
TEST_F(ExchangeTest, IsOneExchangeForTheEffectsOfWhoeverIsInItTwice) {
    chasing.battle = 2;
    user.bufStatus.set("", {}).buf = &chasing;
    blow.type = SKILL_TYPE::SUPPORT;
    play(user, {&user});
    EXPECT_FALSE(user.bufStatus.empty());
    play(user, {&user});
    EXPECT_TRUE(user.bufStatus.empty());
}

TEST_F(ExchangeTest, WakesWhoIsHit) {
    CTBuf sleep;
    sleep.effect = CTBuf::Effect::SLEEP;
    enemy.bufStatus.set("", {}).buf = &sleep;
    play(user, {&enemy});
    EXPECT_TRUE(enemy.bufStatus.empty());
}

// The counter costs the fixed 7 in place of 10, while the user's blow and chaser still deal 10
// each.
TEST_F(ExchangeTest, CountersWithAFixedDamageInTheFirstGuidedBattle) {
    load("gameParams", R"({"id": "TUTORIAL_FIXED_DAMAGE", "value1": "7"})");
    battle.playerTutorialFlag = TUTORIAL_FLAG::BATTLE1;
    user.bufStatus.set("", {}).buf = &chasing;
    EXPECT_EQ(play(user, {&enemy}), "ueu");
    EXPECT_EQ(user.hp, 93);
    EXPECT_EQ(enemy.hp, 80);
}

// The enemy is 5 levels above the user, which selects the rate of 1.5: 11 × 1.5 = 16.5, credited
// as 17. The user earns it although the enemy began the exchange, because the counter was the last
// attack.
TEST_F(ExchangeTest, GivesThePlayersUnitWhatTheLastAttackEarned) {
    load("exp_battle_rate", R"({"id": 1, "level": 5, "value": 1.5}, {"id": 2, "level": 0, "value": 1})");
    load("character", R"({"id": "7", "exp_table_id": 1, "exp_rate": 100})");
    load("characterExp", R"({"id": 1, "__level": 1, "__exp": 0}, {"id": 1, "__level": 2, "__exp": 40},
        {"id": 1, "__level": 3, "__exp": 102}, {"id": 1, "__level": 4, "__exp": 176})");
    user.characterId = "7";
    user.level = 2;
    enemy.level = 7;
    enemy.exp_in_dead = 11;
    play(user, {&enemy});
    EXPECT_EQ(user.addExp, 0); // it lives
    enemy.hp = 20;
    play(enemy, {&user});
    EXPECT_EQ(user.addExp, 0);
    play(enemy, {&user}); // it dies by the counter
    EXPECT_EQ(user.addExp, 17);

    blow.type = SKILL_TYPE::SUPPORT;
    // One missing point is enough to earn the experience for healing; the next play() finds the
    // user at 100.
    user.hp = 99;
    play(user, {&user});
    EXPECT_EQ(user.addExp, 17 + 21); // a fifth of the level
    play(user, {&user});
    EXPECT_EQ(user.addExp, 17 + 21); // there was nothing to heal
}

} // namespace
