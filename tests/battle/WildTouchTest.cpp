// A player who taps and drags at random. Whatever he does, the field must stay in order.

#include "battle/WorldBattle.h"
#include "battle/field/CBattleResource.h"
#include "battle/field/CBattleUnitHPNumber.h"
#include "battle/field/coords.h"
#include "battle/rules/CBattleLog.h"
#include "engine/steps/Hand.h"
#include "state/CLocalSave.h"
#include "toolkit/Random.h"

#include <set>

namespace {

namespace Hand = engine::Hand;
using PHASE = BattleState::PHASE;

// Plays every battle of the sample world with random touches and looks at the field whenever the
// player's turn is at rest. The seed is fixed, so a failure can be repeated.
struct WildTouchTest : WorldBattle {
    static constexpr int TOUCHES = 150;

    void TearDown() override {
        WorldBattle::TearDown();
        // The random source outlives the battle; without this the seeded one would go on into the
        // next test.
        Vel::C::setRandomSource({});
    }

    // Mostly where somebody stands; never on the footer, whose buttons do more.
    static engine::Vec2 anywhere() {
        using Vel::C::mt_rand;
        constexpr engine::Rect window{0, 145, 750, 995};
        for (;;) {
            TilePos tile{mt_rand(0, battle().m_MapData->w - 1), mt_rand(0, battle().m_MapData->h - 1)};
            auto units = (mt_rand(0, 1) ? battle().m_UserTeam : battle().m_EnemyTeam).living();
            // Three times in four the tile of a living unit of the chosen side replaces the random
            // one. A side without living units leaves the random tile.
            if (mt_rand(0, 3) && !units.empty()) tile = Vel::C::ShuffleList(units).front()->tilePosition;
            // The map may have scrolled, so the place is worked out from its present position. A
            // tile outside the window is drawn again.
            const engine::Vec2 place =
                getMapTilePos2ScreenPos(getTilePos(tile).xy(), battle().mapObjParent->getPosition()) * 100;
            if (window.contains(place)) return place;
        }
    }
    static void touch() {
        engine::Vec2 place = anywhere();
        Hand::press(1, place);
        pass(Vel::C::mt_rand(0, 1) ? 0.04f : 0.4f);
        // Of the seven values from -3 to 3, four give no move at all, so more than half of the
        // touches stay in place.
        for (int i = Vel::C::mt_rand(-3, 3); i > 0; --i) {
            Hand::move(1, place = anywhere());
            pass(0.05f);
        }
        Hand::lift(1, place);
        pass(0.1f);
    }
    static bool isOver() {
        const auto& log = CBattleLog::I()->m_logs;
        return !log.empty() && std::holds_alternative<CBattleLog::LogResult>(log.back());
    }

    // Of the player's turn, when nothing is selected.
    static void expectOrder() {
        std::set<TilePos> taken;
        for (const CBattleTeam* side : {&battle().m_UserTeam, &battle().m_EnemyTeam})
            for (Combatant* each : side->living()) {
                auto& unit = CBattleUnitBase::of(*each);
                EXPECT_TRUE(taken.insert(unit.tilePosition).second) << unit.cardId << " shares its tile";
                // A unit that can still act must not be left on a tile it has walked to without
                // confirming; both positions have to agree.
                EXPECT_TRUE(unit.activeTurn || unit.preMoveTilePosition == unit.tilePosition) << unit.cardId;
                EXPECT_EQ(unit.object().position().xy(), getTilePos(unit.tilePosition).xy()) << unit.cardId;
                EXPECT_EQ(unit.hpText->m_NowNum, unit.hp) << unit.cardId;
                if (unit.mysterySkills.empty()) continue;
                const auto* charge = unit.object().find("mysteryCount")->get<engine::SpriteRenderer>();
                EXPECT_EQ(charge->sprite,
                    CBattleResource::I()->getMysteryCountSprite(unit.mysteryWait() - unit.mystery_count()));
            }
    }
};

TEST_F(WildTouchTest, LeavesTheFieldInOrder) {
    for (const Battle& which : all()) {
        SCOPED_TRACE(which.id + ", difficulty " + std::to_string(which.difficulty));
        // Seeded anew for each battle, so its touches do not depend on how many numbers the
        // battles before it drew.
        Vel::C::setRandomSource(Vel::C::seededRandom(1));
        begin(which);
        CSave::I()->m_localSave->setEffectSwitchBattle(false);
        // A round that waits for the enemy or an action counts too, so 150 is the upper limit of
        // touches.
        for (int i = 0; i < TOUCHES && !isOver(); ++i) {
            if (battle().isPhase(PHASE::USER_TURN) || battle().isPhase(PHASE::USER_MYSTERY_SELECT))
                touch();
            else
                pass(1);
            if (i % 30 == 29) battle().turns.TurnEnd();
            // A selected unit may stand on a tile it has not confirmed, which would break the
            // rules of expectOrder().
            if (!battle().isPhase(PHASE::USER_TURN) || battle().selection.m_SelectedActUnit) continue;
            pass(1); // walks and numbers come to their end
            // The phase is asked again because it may have changed during that second.
            if (battle().isPhase(PHASE::USER_TURN)) expectOrder();
            if (HasFailure()) return;
        }
    }
}

} // namespace
