/*
 * Plays the aiming of mysteries on a real battle map: DoMystery starts it, a first tap on a tile
 * shows the area, and a second tap fires or ends the aiming. Taps enter through the targeting
 * object, through a unit or through the scrolling map, and all of them must lead to the same
 * result. The outcome is read from the battle phase, hit points, charges and activeTurn. The later
 * tests cover what refuses or interrupts the aiming, and the mystery of the whole team, which is
 * paid for from a shared counter.
 */
#include "battle/RunningBattle.h"
#include "battle/field/CUnitBaloon.h"
#include "battle/view/CBattleFooter.h"
#include "engine/steps/Onlooker.h"
#include "engine/text/Lettering.h"
#include "state/CLocalSave.h"

namespace {

using PHASE = BattleState::PHASE;

// The units stand on (0, 0), (1, 0) and (2, 0), the enemy on (0, 3). The first unit's mystery reaches it.
struct MysteryTargetingTest : RunningBattle {
    // The skills of both prepared units point at this one object, so a test that changes its
    // range, area or type changes them for both, even after SetUp.
    CTSkillData flash;

    void SetUp() override {
        RunningBattle::SetUp();
        CSave::I()->m_localSave->setEffectSwitchMystery(false);
        CSave::I()->m_localSave->setEffectSwitchAllMystery(false);
        open("battle_inner");
        pass(12); // the opening, and the banner of the first turn
        flash.id = "flash";
        flash.type = SKILL_TYPE::MYSTERY;
        flash.element = Element::UNIT;
        flash.range = 3;
        flash.attack_count = 1;
        flash.power = 10;
        flash.radiusType = RADIUS_TYPE::FAR;
        // Offsets from the aimed tile: the tile itself and its neighbour at x + 1. Aimed at (0,
        // 3), it covers (0, 3) and (1, 3).
        flash.radius = {{0, 0}, {1, 0}};
        for (size_t i : {0u, 1u}) {
            userUnit(i).mysterySkills.clear();
            userUnit(i).mysterySkills.emplace_back("flash", 4, 4, 100).data = &flash;
        }
        userUnit(1).mysterySkills[0].c = 0;
    }

    static MysteryTargeting& mystery() { return battle().mystery; }
    static CBattleUserUnit* unit(size_t i) { return battle().m_UserUnits.at(i).get(); }
};

TEST_F(MysteryTargetingTest, FiresAtTheSecondTapOnATile) {
    mystery().DoMystery(unit(0));
    ASSERT_TRUE(battle().isPhase(PHASE::USER_MYSTERY_SELECT));
    // Range counts steps along both axes: from (0, 0) the tile (2, 1) is 3 away and within reach,
    // while (2, 2) is 4 away.
    EXPECT_TRUE(battle().getBattleTile(2, 1)->isInMysteryRange());
    EXPECT_FALSE(battle().getBattleTile(2, 2)->isInMysteryRange());
    // Deciding before a tile has been chosen must not fire anything, nor may two taps on an empty
    // tile.
    mystery().DecideMystery();
    mystery().selectTileInMystery({0, 1});
    mystery().selectTileInMystery({0, 1});
    EXPECT_TRUE(battle().isPhase(PHASE::USER_MYSTERY_SELECT)) << "nobody stands there";

    mystery().selectTileInMystery({0, 3});
    EXPECT_TRUE(battle().getBattleTile(1, 3)->isEnableMysteryAttack());
    // Aiming at another tile has to clear the area shown around the earlier one.
    EXPECT_FALSE(battle().getBattleTile(0, 1)->isEnableMysteryAttack());
    mystery().selectTileInMystery({0, 3});
    EXPECT_TRUE(battle().isPhase(PHASE::USER_ATTACKING));
    pass(4);
    EXPECT_LT(enemyUnit(0).hp, 30);
    EXPECT_EQ(userUnit(0).mystery_count(), 0);
    // Only the unit that fires pays. Its neighbour ends with a charge of 1.
    EXPECT_EQ(userUnit(1).mystery_count(), 1);
    // Despite its name, activeTurn is true once a unit has used up its turn, so firing costs the
    // unit its turn.
    EXPECT_TRUE(userUnit(0).activeTurn);
}

TEST_F(MysteryTargetingTest, FiresAtATapOnWhomItHitsBeyondItsReach) {
    flash.range = 2;
    // Aimed at (0, 2), the area covers (0, 2), (0, 3) and (1, 3). The enemy on (0, 3) is 3 steps
    // away, beyond the range of 2, but inside the area.
    flash.radius = {{0, 0}, {0, 1}, {1, 1}};
    mystery().DoMystery(unit(0));
    mystery().selectTileInMystery({0, 2});
    // (1, 3) lies in the area but is empty, so this tap ends the aiming instead of firing, and
    // DoMystery has to start it anew.
    mystery().selectTileInMystery({1, 3});
    ASSERT_TRUE(battle().isPhase(PHASE::USER_TURN)) << "nobody stands there";
    mystery().DoMystery(unit(0));
    mystery().selectTileInMystery({0, 2});
    battle().m_EnemyUnits[0]->onSPRTap({});
    EXPECT_TRUE(battle().isPhase(PHASE::USER_ATTACKING));
}

TEST_F(MysteryTargetingTest, IsNotSpentOnTheTileThatTheUnitHasLeft) {
    flash.type = SKILL_TYPE::SAPPORT_MYSTERY;
    flash.range = 1;
    flash.radius = {{0, 0}, {0, -1}};
    battle().selection.SelectUserUnit(unit(0));
    // Sends the unit from (0, 0) to (0, 2), from where the mystery is then aimed.
    battle().selection.SingleTapTile({0, 2});
    mystery().DoMystery(unit(0));
    mystery().selectTileInMystery({0, 1});
    // The area around (0, 1) includes (0, 0), where the unit stood before. Nobody is there any
    // more, so the tap must end the aiming and not spend the mystery on an outdated position.
    mystery().selectTileInMystery({0, 0});
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
}

TEST_F(MysteryTargetingTest, FiresAtTheUnitItselfByTwoQuickTaps) {
    flash.type = SKILL_TYPE::SAPPORT_MYSTERY;
    userUnit(0).hp = 50;
    mystery().DoMystery(unit(0));
    // Two quick taps arrive as a tap followed by a double tap. The first chooses the tile, and the
    // second has to count as the confirming tap.
    unit(0)->onSPRTap({});
    unit(0)->onSPRDoubleTap({});
    pass(4);
    EXPECT_GT(userUnit(0).hp, 50);
    EXPECT_EQ(userUnit(0).mystery_count(), 0);
}

TEST_F(MysteryTargetingTest, FiresAtTheGroundByTwoQuickTaps) {
    // The offset (0, 1) is there twice, so (0, 3) is covered twice when aiming at (0, 2). One hit
    // of 10 leaves the enemy 20 of its 30 hit points; a second would leave 10.
    flash.radius = {{0, 0}, {0, 1}, {0, 1}};
    mystery().DoMystery(unit(0));
    battle().battleTileScroll->onSPRTap(finger({0, 2}));
    battle().battleTileScroll->onSPRDoubleTap(finger({0, 2}));
    pass(4);
    EXPECT_EQ(enemyUnit(0).hp, 20) << "it is hit once";
}

// The first one ends the aiming, and selects the friend or sends the unit there.
TEST_F(MysteryTargetingTest, EndsNoTurnByTwoQuickTapsBeyondItsReach) {
    flash.range = 0;
    // With a range of 0 both tiles are out of reach. The friend's tile is tapped at a gap of 0.05
    // seconds, the empty one at 0.25.
    for (const auto& [tile, pause] : {std::pair{unit(1)->tilePosition, 0.05f}, {TilePos{0, 2}, 0.25f}}) {
        mystery().DoMystery(unit(0));
        tap(tile, pause);
        tap(tile, 1);
        EXPECT_FALSE(userUnit(0).activeTurn || userUnit(1).activeTurn) << pause;
        // Undoes a move made by the taps, so that the next round starts from the same tiles.
        battle().selection.takeBack();
        pass(1);
    }
}

TEST_F(MysteryTargetingTest, HidesTheMarkOfAnOrdinaryBlow) {
    battle().selection.m_SelectedActUnit = unit(0);
    // Puts up the balloon of an ordinary attack, which would be misleading once a mystery is being
    // aimed.
    battle().selection.markTarget(*battle().m_EnemyUnits[0], false);
    mystery().DoMystery(unit(0));
    EXPECT_FALSE(battle().m_EnemyUnits[0]->baloon->object().isActive());
}

TEST_F(MysteryTargetingTest, AimsOnlyInThePlayersTurnWithAUnitThatCanAct) {
    battle().m_ePhase = PHASE::ENEMY_TURN;
    mystery().DoMystery(unit(0));
    EXPECT_TRUE(battle().isPhase(PHASE::ENEMY_TURN));
    battle().m_ePhase = PHASE::USER_TURN;
    // Three refusals are tried, each for a reason of its own: the enemy's turn, a unit without
    // charge, and a charged unit that sleeps. The phase shows that no aiming began.
    mystery().DoMystery(unit(1)); // not charged
    CTBuf sleep;
    sleep.effect = CTBuf::Effect::SLEEP;
    userUnit(0).bufStatus.set("", {}).buf = &sleep;
    mystery().DoMystery(unit(0));
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));

    // With the sleep gone the first call starts the aiming and the second one ends it. The unit
    // stays selected, so the player can go on with it.
    userUnit(0).bufStatus.clear();
    mystery().DoMystery(unit(0));
    mystery().DoMystery(unit(0));
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
    EXPECT_EQ(battle().selection.m_SelectedActUnit, unit(0));
}

TEST_F(MysteryTargetingTest, GivesWayToAutoPlay) {
    mystery().DoMystery(unit(0));
    ASSERT_TRUE(battle().isPhase(PHASE::USER_MYSTERY_SELECT));
    // Auto-play has to end the aiming by itself, or the phase would stay in the selection and the
    // controller could not start.
    battle().menu.buttonRecommend();
    pass(0.2f);
    EXPECT_TRUE(battle().userAIController->isActive());
}

TEST_F(MysteryTargetingTest, GivesWayToAHealAndToAnotherFormation) {
    mystery().DoMystery(unit(0));
    battle().continueHeal.showContinueHealPopup();
    battle().continueHeal.doContinueHealButton();
    pass(1);
    EXPECT_TRUE(engine::Onlooker::find("\"回復に失敗しました\""))
        << "the server was asked, but there is none";
    press("OK");
    pass(1);
    // The heal ended the aiming although it failed: the battle is back in the ordinary turn and
    // not in the selection.
    ASSERT_TRUE(battle().isPhase(PHASE::USER_TURN));

    mystery().DoMystery(unit(0));
    CBattleFooter::I()->buttonChengeFormation();
    EXPECT_TRUE(battle().isPhase(PHASE::USER_RESET_FORMATION));
}

TEST_F(MysteryTargetingTest, LeavesTheFormationForTheAllMystery) {
    CTSkillData oath = flash;
    oath.type = SKILL_TYPE::ALL_MYSTERY;
    oath.radius.clear();
    // Using the skill takes 50 from the counter of the team. With 49 the call is refused and the
    // rearranging goes on.
    oath.count = 50;
    CBattleTeam& team = battle().m_UserTeam;
    team.leaderUnit->allMysterySkills.emplace_back("oath", 0, 0, 100).data = &oath;
    ASSERT_TRUE(battle().formation.IntoChangeFormaion());
    team.allMysteryCount = 49;
    mystery().DoAllMystery();
    EXPECT_TRUE(battle().isPhase(PHASE::USER_RESET_FORMATION));

    team.allMysteryCount = 50;
    battle().m_bArena = true; // nobody uses it there
    mystery().DoAllMystery();
    EXPECT_EQ(team.allMysteryCount, 50);

    battle().m_bArena = false;
    // The counter was written directly, so the footer has to be told to draw it again: 50 of 50 is
    // 100%.
    CBattleFooter::I()->resetAllMysteryGauge();
    const auto& charge = *CBattleFooter::I()->allMysteryButton->find("Text")->get<engine::Lettering>();
    EXPECT_EQ(charge.text, "100%");
    CBattleMapMoving& map = *battle().mapObjParent;
    map.setMapSize(20, 20);
    // Moves the view to the far corner of an enlarged map, away from the enemy on (0, 3). Firing
    // must bring the view back at once, as no time passes before the check.
    map.AnimationMoveTo({19, 19}, false);
    mystery().DoAllMystery();
    EXPECT_EQ(visibility(enemyUnit(0).tilePosition, map.getPosition()), 1) << "nobody is hit out of sight";
    EXPECT_FALSE(unit(0)->m_bIsResetFormation);
    // The price is taken when the skill starts, and the rearranging is ended in the same call.
    EXPECT_EQ(team.allMysteryCount, 0);
    pass(0.5f);
    EXPECT_EQ(charge.text, "0%") << "at once, not when the skill has played";
    pass(4);
    EXPECT_LT(enemyUnit(0).hp, 30);
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
}

} // namespace
