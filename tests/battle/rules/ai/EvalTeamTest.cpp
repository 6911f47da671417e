/*
 * Checks how the computer player's side picks who acts next. An EvalTeam is built from three
 * enemies and asked for an actor a thousand times, and how often each comes up is compared with
 * its weight. The draws are random, but Thinkers sets a fixed seed for each test, so a run repeats
 * exactly.
 */
#include "battle/rules/ai/Thinkers.h"

#include "data/Ai.h"

namespace {

struct EvalTeamTest : Thinkers {
    Combatant second, third;

    EvalTeamTest() {
        for (Combatant* unit : {&second, &third}) {
            unit->battle = &battle;
            unit->baseStatus.maxhp = unit->hp = 100;
            battle.m_EnemyTeam.units.push_back(unit);
        }
        enemy.level = second.level = third.level = 1;
    }

    // How often each of them is drawn in 1,000 times.
    std::array<int, 3> draws(const std::string& weights) {
        // The weights continue the JSON object after its id, so they must be empty or begin with a
        // comma.
        load("ai_move", R"({"id": "w")" + weights + "}");
        const EvalTeam team(battle.m_EnemyTeam, {}, "w");
        std::array<int, 3> count{};
        for (int i = 0; i < 1000; ++i) {
            const Combatant* const actor = team.getNextActor();
            // Whoever is neither of the first two counts as the third, and so would a null actor.
            ++count[actor == &enemy ? 0 : actor == &second ? 1 : 2];
        }
        return count;
    }
    static std::string all100() {
        std::string row;
        engine::forEachMember<CTAIMove>([&](const auto& column) {
            const std::string name(column.name);
            if (name != "id" && name != "hp" && name != "lv" && name != "rhp" && name != "atk" &&
                name != "def" && name != "mdef")
                row += ", \"" + name + "\": 100";
        });
        return row;
    }
};

TEST_F(EvalTeamTest, DrawsWhoActsNextByWeight) {
    enemy.baseStatus.maxhp = 1000;
    second.baseStatus.maxhp = 500;
    third.activeTurn = true;
    // The third has had its turn. The other two share the draws inversely to their 1000 and 500
    // hit points, 1 to 2, hence 333 and 667. Such a count has a standard deviation of about 15, so
    // 60 leaves ample room.
    const auto often = draws(all100() + R"(, "hp": -100)");
    EXPECT_NEAR(often[0], 333, 60);
    EXPECT_NEAR(often[1], 667, 60);
    EXPECT_EQ(draws(all100() + R"(, "no1": 0)")[0], 0);
}

TEST_F(EvalTeamTest, DrawsEverybodyAlikeWhenNoWeightIsLeft) {
    for (const char* weights : {"", R"(, "def": -100)"}) // no factor but 0; defences of 0
        for (const int often : draws(weights)) EXPECT_NEAR(often, 333, 60) << weights;
}

TEST_F(EvalTeamTest, LeavesOutWhoCannotAct) {
    enemy.activeTurn = true;
    second.hp = 0;
    // own() builds a new team on each call and so sees the flags set just before.
    EXPECT_EQ(own().getNextActor(), &third);
    third.activeTurn = true;
    EXPECT_EQ(own().getNextActor(), nullptr);
}

} // namespace
