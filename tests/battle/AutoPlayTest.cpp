// Whole battles of the sample world, the computer against itself. bench/README.md tells how to play
// thousands.

#include "battle/WorldBattle.h"
#include "battle/rules/CBattleLog.h"
#include "state/CLocalSave.h"
#include "toolkit/Random.h"

#include <cstdlib>
#include <set>

namespace {

using PHASE = BattleState::PHASE;

struct AutoPlayTest : WorldBattle {
    // At most 2000 seconds of play, far from what a test should wait for without a limit.
    static constexpr int LONGEST = 20'000; // steps of a tenth of a second

    void TearDown() override {
        // Drops the seeded source, which would otherwise stay in use for the tests that follow.
        WorldBattle::TearDown();
        Vel::C::setRandomSource({});
    }

    // Returns what happened in it, as it goes to the server.
    std::string play(const Battle& which, unsigned seed) {
        // Keeps the complaints of an earlier battle out of this one.
        errors.clear();
        // Set before the battle begins, so that anything drawn at its start follows the seed too.
        Vel::C::setRandomSource(Vel::C::seededRandom(seed));
        begin(which);
        // With the usual three seeds, 1 and 3 show the scenes and 2 stays on the map, so both ways
        // are played.
        const bool showsScenes = seed % 2; // else attacks play on the map
        CSave::I()->m_localSave->setEffectSwitchBattle(showsScenes);
        CSave::I()->m_localSave->setEffectSwitchMystery(showsScenes);
        for (int step = 0; !battle().isPhase(PHASE::SHOW_WIN_LOSE); ++step) {
            if (step == LONGEST) {
                ADD_FAILURE() << "it never ends; phase " << int(battle().m_ePhase);
                break;
            }
            engine::App::frame(0.1f);
            // The units are checked and the computer is switched on for the player's side whenever
            // a frame ends in that side's turn.
            if (!battle().isPhase(PHASE::USER_TURN)) continue;
            EXPECT_TRUE(isEachOnATileOfItsOwn());
            battle().userAIController->setONOFF(true);
        }
        EXPECT_EQ(complaints(), "");
        return CBattleLog::I()->getLogString();
    }

    static bool isEachOnATileOfItsOwn() {
        std::set<TilePos> taken;
        // Fails for a unit off the map and for a second one on a taken tile, as insert then
        // reports false. The fallen are not counted, so their tiles are free.
        for (const CBattleTeam* side : {&battle().m_UserTeam, &battle().m_EnemyTeam})
            for (const Combatant* unit : side->living())
                if (!battle().getBattleTile(unit->tilePosition) || !taken.insert(unit->tilePosition).second)
                    return false;
        return true;
    }

    // But for the figures, which have no pictures here.
    std::string complaints() const {
        std::istringstream all(errors);
        std::string rest;
        for (std::string line; std::getline(all, line);)
            if (line != "animationObj == null") rest += line + '\n';
        return rest;
    }
};

TEST_F(AutoPlayTest, EndsEveryBattleAndPlaysItAlikeForTheSameSeed) {
    const char* const wanted = std::getenv("SEEDS");
    // A SEEDS that is not a number becomes 0, and then no battle is played.
    const unsigned seeds = wanted ? unsigned(std::atoi(wanted)) : 3;
    for (const Battle& which : all())
        for (unsigned seed = 1; seed <= seeds; ++seed) {
            SCOPED_TRACE(which.id + ", difficulty " + std::to_string(which.difficulty) + ", seed " +
                         std::to_string(seed));
            const std::string course = play(which, seed);
            // One replay for each battle is enough for the comparison, so three seeds make four
            // plays.
            if (seed > 1) continue;
            // Compared by hand because EXPECT_EQ would print both logs in full.
            EXPECT_TRUE(play(which, seed) == course) << "another course";
        }
}

} // namespace
