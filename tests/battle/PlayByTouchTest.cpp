/*
 * Plays a small battle through presses, moves and lifts of a finger and checks what the units, the
 * selection and the phase have become. The helpers let scene time run after each event, because a
 * tap and a hold differ in how long the finger stays down. Tests either look at single units or
 * compare texts from state(), which shows that two ways of giving an order agree or that nothing
 * has changed.
 */
#include "battle/RunningBattle.h"
#include "battle/field/CUnitBaloon.h"
#include "engine/draw/Screen.h"
#include "engine/steps/Hand.h"
#include "engine/touch/Input.h"
#include "state/CLocalSave.h"

namespace {

namespace Hand = engine::Hand;
using engine::Vec2;
using PHASE = BattleState::PHASE;

// The player's units stand in the lowest row and the enemy in the highest: on (0, 0), (1, 0), (2, 0) and
// (0, 3).
struct PlayByTouchTest : RunningBattle {
    CTSkillData cheer;

    void SetUp() override {
        RunningBattle::SetUp();
        CSave::I()->m_localSave->setEffectSwitchBattle(false);
        cheer.id = "cheer";
        cheer.type = SKILL_TYPE::SUPPORT;
        cheer.range = 1;
        cheer.specialskillP = 1;
        begin();
    }
    // A newly opened scene has new units, so the support skill is added after each opening. The
    // skill only points to cheer, which is therefore a member and not a local.
    void begin() {
        RunningBattle::begin();
        userUnit(0).supportSkills.emplace_back("", 0, 0, 100).data = &cheer;
    }

    // 0.4 seconds are long enough for a hold, which lifts a unit; tap() stays down for 0.04.
    static void press(TilePos tile) {
        Hand::press(1, finger(tile));
        pass(0.4f);
    }
    static void move(TilePos tile) {
        Hand::move(1, finger(tile));
        pass(0.04f);
    }
    static void drop(TilePos tile) {
        Hand::lift(1, finger(tile));
        pass(0.5f);
    }
    // The unit is lifted on the first tile. The first move repeats that tile and goes nowhere.
    static void drag(const std::vector<TilePos>& way) {
        press(way.front());
        for (const TilePos tile : way) move(tile);
        drop(way.back());
    }

    // All that a way of giving an order may leave behind.
    static std::string state() {
        std::string all = "phase " + std::to_string(int(battle().m_ePhase));
        const auto add = [&](TilePos tile) {
            all += " " + std::to_string(tile.x) + "," + std::to_string(tile.y);
        };
        // Three positions are written for each unit, so a walk that was taken back in one of them
        // but not in the others shows up.
        for (const Combatant* unit : battle().m_UserTeam.units) {
            all += "\n" + std::to_string(unit->hp) + (unit->activeTurn ? " done" : " free");
            add(unit->tilePosition);
            add(unit->preMoveTilePosition);
            add(unit->preDecideTilePosition);
        }
        all += "\nenemy " + std::to_string(enemyUnit(0).hp);
        all += " charge " + std::to_string(battle().m_UserTeam.allMysteryCount);
        if (battle().selection.m_SelectedActUnit) all += " selected";
        if (battle().selection.m_SelectedTargetUnit) all += " target";
        if (battle().drag.m_FloatingUnit) all += " floating";
        return all;
    }
};

// Plays every case twice from a fresh battle, by taps and by a drag. In the strike, unit 0 has 3
// steps and a range of 1, so it can hit the enemy on (0, 3) from (0, 2), after 2 steps.
TEST_F(PlayByTouchTest, EndsInTheSameStateByTapsAndByDrag) {
    const struct {
        const char* order;
        std::vector<TilePos> taps, way;
    } cases[] = {
        {"walk", {{1, 0}, {1, 1}, {1, 1}}, {{1, 0}, {1, 1}}},
        {"strike", {{0, 0}, {0, 3}, {0, 3}}, {{0, 0}, {0, 3}}},
        {"support", {{0, 0}, {1, 0}, {1, 0}}, {{0, 0}, {1, 0}}},
        // The target's balloon hangs over the ground, then over the unit itself.
        {"support by the balloon", {{0, 0}, {1, 0}, {1, 1}}, {{0, 0}, {1, 0}}},
        {"support from below it", {{0, 0}, {1, 1}, {1, 0}, {1, 1}}, {{0, 0}, {1, 1}, {1, 0}}},
        {"nothing", {{0, 0}, {2, 3}}, {{0, 0}, {2, 3}}},
    };
    for (const auto& [order, taps, way] : cases) {
        const std::string before = state();
        for (const TilePos tile : taps) tap(tile);
        pass(4);
        const std::string byTaps = state();
        begin();
        drag(way);
        pass(4);
        EXPECT_EQ(state(), byTaps) << order;
        // Two ways that both did nothing would agree as well, so the other orders must have
        // changed the state.
        EXPECT_EQ(byTaps == before, order == std::string("nothing")) << byTaps;
        begin();
    }
}

TEST_F(PlayByTouchTest, WalksByATapBesideTheBalloon) {
    tap({0, 0});
    tap({1, 0});
    // Lands 55 and 50 away from the tile's own point. A tap on that point would meet the balloon
    // of the target on (1, 0) and give support, as in the cases above.
    tap({1, 1}, 0.5f, {55, 50});
    EXPECT_EQ(userUnit(0).tilePosition, (TilePos{1, 1}));
    EXPECT_FALSE(userUnit(0).activeTurn);
}

TEST_F(PlayByTouchTest, LeavesTapsToAUnitBehindTheBalloon) {
    drag({{2, 0}, {1, 1}});
    tap({0, 0});
    tap({1, 0});
    // The next tap comes after 0.04 seconds. Unit 2, dragged to (1, 1) before, becomes the target,
    // but so quick a second tap does not confirm it. The one after a pause of 0.5 seconds does.
    tap({1, 1}, 0.04f);
    tap({1, 1});
    EXPECT_EQ(battle().selection.m_SelectedTargetUnit, battle().m_UserUnits[2]);
    EXPECT_FALSE(userUnit(0).activeTurn) << "perhaps the other one was meant";
    tap({1, 1});
    EXPECT_TRUE(userUnit(0).activeTurn);
}

TEST_F(PlayByTouchTest, EndsNoTurnByAHoldOnTheBalloon) {
    tap({0, 0});
    tap({1, 1});
    tap({1, 0});
    press({1, 1});
    drop({1, 1});
    EXPECT_FALSE(userUnit(0).activeTurn);
    EXPECT_EQ(battle().selection.m_SelectedTargetUnit, battle().m_UserUnits[1]);
}

TEST_F(PlayByTouchTest, StrikesFromTheLastTileOfItsWayThatIsInRange) {
    CTSkillData shot = *userUnit(0).attackSkill();
    shot.range = 2;
    userUnit(0).attackSkills[0].data = &shot;
    // The distances to the enemy along the way are 3, 2, 3 and 2. Both (0, 1) and (1, 2) are in
    // range and the later one counts; it lies 3 steps from the start, as far as this unit can
    // walk.
    drag({{0, 0}, {0, 1}, {1, 1}, {1, 2}, {0, 3}});
    EXPECT_EQ(userUnit(0).tilePosition, (TilePos{1, 2})); // (0, 1) would be nearer
    pass(4);
    EXPECT_LT(enemyUnit(0).hp, 30);
}

TEST_F(PlayByTouchTest, ActsFromNoTileThatAnotherStandsOn) {
    // The handlers are called directly, because a finger pressed on (1, 0) would reach the unit
    // that stands there.
    UnitTouch& touch = battle().m_UserUnits[0]->touch;
    touch.onSPRDown(finger({1, 0})); // as when the map has scrolled below the finger
    pass(0.3f);
    // The way leads over (1, 0), which is in range of the unit on (2, 0) but taken by unit 1. Unit
    // 0 therefore acts from (2, 1), 2 + 1 = 3 steps from its start.
    touch.onSPRMove(finger({2, 0}), {});
    touch.onSPRUp(finger({2, 0}));
    EXPECT_EQ(userUnit(0).tilePosition, (TilePos{2, 1}));
    EXPECT_TRUE(userUnit(0).activeTurn);
}

TEST_F(PlayByTouchTest, GoesBackFromBesideTheMap) {
    const std::string before = state();
    tap({0, 0});
    tap({0, 2});
    tap({-2, 2});
    EXPECT_EQ(state(), before) << "a tap there";
    drag({{0, 0}, {0, 2}, {-2, 3}}); // the enemy's row
    EXPECT_EQ(state(), before) << "a drop there";
}

TEST_F(PlayByTouchTest, GoesBackWhenTheAppLeavesWhileItIsDragged) {
    press({1, 0});
    move({1, 2});
    engine::Input::letGo();
    pass(0.5f);
    EXPECT_EQ(userUnit(1).tilePosition, (TilePos{1, 0}));
    EXPECT_FALSE(userUnit(1).activeTurn);
    EXPECT_FALSE(battle().drag.m_FloatingUnit);
}

TEST_F(PlayByTouchTest, StandsWhereItBeganWhileItIsDragged) {
    press({1, 0});
    move({1, 2});
    EXPECT_EQ(userUnit(1).judgedPosition(), (TilePos{1, 0}));
    EXPECT_EQ(battle().getUnitInTile({1, 2}), nullptr);
    battle().turns.TurnEnd();
    EXPECT_EQ(userUnit(1).tilePosition, (TilePos{1, 0}));
    EXPECT_FALSE(battle().drag.m_FloatingUnit);
    // The end of the turn has already put the unit back, so this late lift must not move it.
    drop({1, 2});
    EXPECT_EQ(userUnit(1).tilePosition, (TilePos{1, 0}));
}

TEST_F(PlayByTouchTest, SendsTheSelectedUnitBackWhenAnotherIsLifted) {
    tap({0, 0});
    tap({0, 1});
    press({1, 0});
    pass(0.4f); // the other one has arrived
    EXPECT_EQ(userUnit(0).tilePosition, (TilePos{0, 0}));
    EXPECT_EQ(battle().drag.m_FloatingUnit, battle().m_UserUnits[1]);
    drop({1, 0}); // or the next test would begin with a finger on the screen
}

TEST_F(PlayByTouchTest, SendsTheSelectedUnitBackWhenAutoPlayBegins) {
    const engine::Object& mark = CBattleUnitBase::of(enemyUnit(0)).baloon->object();
    tap({0, 0});
    tap({0, 3});
    EXPECT_TRUE(mark.isActive());
    battle().menu.buttonRecommend();
    pass(0.4f);
    EXPECT_FALSE(mark.isActive());
    EXPECT_EQ(userUnit(0).tilePosition, (TilePos{0, 0}));
    EXPECT_FALSE(battle().selection.m_SelectedActUnit); // or taps would go to it after its turn
}

TEST_F(PlayByTouchTest, LiftsOnlyUnitsThatCanActAndHaveNoMysteryToCall) {
    CTBuf sleep;
    sleep.effect = CTBuf::Effect::SLEEP;
    userUnit(0).bufStatus.set("", {}).buf = &sleep;
    CTSkillData mystery;
    userUnit(1).mysterySkills.emplace_back("", 1, 1, 100).data = &mystery;
    // A hold would lift other units. The first one sleeps, and a hold on the second opens the
    // choice of its mystery instead.
    for (const TilePos tile : {TilePos{0, 0}, {1, 0}}) {
        press(tile);
        EXPECT_FALSE(battle().drag.m_FloatingUnit);
        drop(tile);
    }
}

TEST_F(PlayByTouchTest, WalksWithAQuickFingerWhenItsMysteryIsCharged) {
    CTSkillData mystery;
    userUnit(1).mysterySkills.emplace_back("", 1, 1, 100).data = &mystery;
    const Vec2 from = finger({1, 0}), way = finger({1, 1}) - from;
    Hand::press(1, from);
    // Six moves of 0.02 seconds cross the tile in 0.12, the first of them right after the press.
    // The drag has to start from the movement, before the finger counts as held.
    for (int step = 1; step <= 6; ++step) {
        Hand::move(1, from + way * (float(step) / 6));
        pass(0.02f);
    }
    drop({1, 1});
    EXPECT_EQ(userUnit(1).tilePosition, (TilePos{1, 1}));
}

// At seven pictures a second a finger is read that often, and a tap may last from one reading beyond the next.
// It trembles all the time.
TEST_F(PlayByTouchTest, TellsATapFromAHoldWhenPicturesAreSlow) {
    CTSkillData mystery;
    userUnit(1).mysterySkills.emplace_back("", 1, 1, 100).data = &mystery;
    const Vec2 unit = finger({1, 0});
    // A picture lasts 9 steps of 1/60 second, 0.15 seconds. Held for 2 pictures, or 0.3 seconds,
    // the finger taps and selects the unit; held for 4, or 0.6 seconds, it opens the choice of the
    // mystery.
    const auto picture = [&] {
        for (int left = 9; left > 0; --left) engine::App::frame(1 / 60.f, left);
        for (int i = 0; i < 8; ++i) Hand::move(1, unit + Vec2{float(i % 2), 0});
    };
    for (const int picturesHeld : {2, 4}) {
        Hand::press(1, unit);
        for (int i = 0; i < picturesHeld; ++i) picture();
        Hand::lift(1, unit);
        picture();
        EXPECT_EQ(battle().selection.m_SelectedActUnit, battle().m_UserUnits[1]);
        EXPECT_EQ(battle().isPhase(PHASE::USER_MYSTERY_SELECT), picturesHeld == 4);
        pass(0.5f);
    }
}

TEST_F(PlayByTouchTest, RearrangesUnitsOnTheirStartTiles) {
    userUnit(0).MysteryCountUp(100); // which is not called now
    ASSERT_TRUE(battle().formation.IntoChangeFormaion());
    drag({{0, 0}, {2, 0}});
    EXPECT_EQ(userUnit(0).preMoveTilePosition, (TilePos{2, 0}));
    EXPECT_EQ(userUnit(2).preMoveTilePosition, (TilePos{0, 0}));
    const std::string before = state();
    drag({{1, 0}, {1, 1}});
    EXPECT_EQ(state(), before);

    battle().formation.endChangeFormaion();
    pass(4);
    drag({{1, 0}, {1, 1}});
    EXPECT_FALSE(battle().formation.IntoChangeFormaion()) << "a unit has acted";
}

TEST_F(PlayByTouchTest, BringsTheMapToSomebodyWhoCanStillAct) {
    CBattleMapMoving& map = *battle().mapObjParent;
    map.setMapSize(20, 20);
    pass(0.1f); // it comes to its edge
    // With unit 0 done, those who can still act stand in row 15. The map has to slide down to show
    // a higher row, so its y must fall.
    userUnit(0).activeTurn = true;
    for (const size_t unit : {1u, 2u}) userUnit(unit).tilePosition = {0, 15};
    const Vec2 before = map.getPosition();
    battle().selection.FocusForUserUnit();
    pass(1);
    EXPECT_LT(map.getPosition().y, before.y);
}

TEST_F(PlayByTouchTest, MarksNoWallAsATarget) {
    FieldTile& tile = *battle().getBattleTile(1, 2);
    const auto* const plain = tile.data;
    // A changed copy leaves the tile's own entry as it is. The copy is a local, so the tile gets
    // its old pointer back at the end.
    auto wall = *plain;
    wall.type = TILE_TYPE::WALL;
    tile.data = &wall;
    tap({0, 0});
    EXPECT_TRUE(battle().getBattleTile(0, 2)->isEnableAttack());
    EXPECT_FALSE(tile.isEnableAttack());
    tile.data = plain;
}

TEST_F(PlayByTouchTest, ShowsTheWayOfTheSelectedUnit) {
    tap({0, 0});
    tap({2, 1});
    const auto piece = [](TilePos place) {
        const auto& tile = static_cast<const CBattleMapTile&>(*battle().getBattleTile(place));
        const auto& pieces = tile.spriteArrows;
        const auto shown = std::ranges::find(pieces, tile.arrowTile->sprite);
        return shown == pieces.end() ? 0 : shown - pieces.begin() + 1;
    };
    // The way runs over (0, 0), (1, 0), (2, 0) and (2, 1), through the player's other units. (2,
    // 0) is entered to the right and left upwards, which is corner 7 in the table below.
    EXPECT_EQ(piece({0, 0}), 2);
    EXPECT_EQ(piece({1, 0}), 5);
    EXPECT_EQ(piece({2, 0}), 7);
    EXPECT_EQ(piece({2, 1}), 11);
    EXPECT_EQ(piece({1, 1}), 0);

    constexpr TilePos UP{0, 1}, RIGHT{1, 0}, DOWN{0, -1}, LEFT{-1, 0};
    // A corner can be walked from either end, so each is listed twice: right and then up has the
    // same shape as down and then left. Turning straight back is no corner and gives 0.
    const std::tuple<TilePos, TilePos, int> corners[] = {{DOWN, LEFT, 7}, {RIGHT, UP, 7}, {DOWN, RIGHT, 8},
        {LEFT, UP, 8}, {UP, RIGHT, 9}, {LEFT, DOWN, 9}, {UP, LEFT, 10}, {RIGHT, DOWN, 10}, {UP, DOWN, 0}};
    for (const auto& [entered, left, corner] : corners)
        EXPECT_EQ(FieldColors::tileArrowDir(false, false, entered, left), corner);
}

} // namespace
