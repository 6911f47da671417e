/*
 * Checks that an attack, once handed to the controller, is carried out and reported back exactly
 * once. The fixture counts the callbacks while the tests refuse, delay or finish actions. With the
 * battle effects switched off the blows are shown on the map, otherwise in a close-up on a stage
 * of its own. Either way the result appears only as time passes.
 */
#include "battle/view/attack/CBattleController.h"

#include "battle/RunningBattle.h"
#include "battle/view/attack/NoEffectAttack.h"
#include "engine/animation/AnimationPlayer.h"
#include "shell/effects/CAudio.h"
#include "state/CLocalSave.h"
#include "support/InstallBundle.h"
#include "support/Wave.h"

namespace {

struct CBattleControllerTest : RunningBattle {
    int calls = 0;

    // The callback belongs to nobody, so it does not depend on the life of an engine object. It
    // counts, which shows a second call as well as a missing one.
    void act(const CTSkillData* skill, Combatant& attacker, std::vector<Combatant*> defenders) {
        battle().battleController->IntoSkillActionBattle(
            skill, attacker, std::move(defenders), {}, false, {engine::nobody, [this] { ++calls; }});
    }
};

TEST_F(CBattleControllerTest, CallsBackOnceForEachAction) {
    open("battle_inner");
    pass(8); // the opening
    // Leaves out the close-up, so the blows land on the map.
    CSave::I()->m_localSave->setEffectSwitchBattle(false);
    CTBuf chasing;
    chasing.chaser = true;
    userUnit(0).bufStatus.set("", {}).buf = &chasing;
    // Sends the enemy walking just before the attack, which has to wait for it to arrive.
    enemyUnit(0).MoveToAimTappedTile({0, 1});

    act(userUnit(0).attackSkill(), userUnit(0), {&enemyUnit(0)});
    pass(0.15f);
    EXPECT_EQ(enemyUnit(0).hp, 30) << "it still walks";
    battle().menu.showDeckCheck();
    pass(1);
    EXPECT_EQ(enemyUnit(0).hp, 30) << "the player reads";
    battle().menu.hideDeckCheck();
    // The first action is still waiting, so this one is turned away and calls back at once.
    act(userUnit(1).attackSkill(), userUnit(1), {&enemyUnit(0)});
    EXPECT_EQ(calls, 1) << "one at a time";
    pass(5);
    EXPECT_EQ(calls, 2);
    // The chaser strikes twice for 10 each, 30 - 20, and takes one counter of 10 in between.
    EXPECT_EQ(enemyUnit(0).hp, 10);
    EXPECT_EQ(userUnit(0).hp, 90);

    // Without a skill there is nothing to do, but the caller still gets its answer right away.
    act(nullptr, userUnit(0), {&enemyUnit(0)});
    EXPECT_EQ(calls, 3);
    act(userUnit(0).attackSkill(), userUnit(0), {&enemyUnit(0)}); // its last one
    pass(5);
    EXPECT_EQ(calls, 4);
    EXPECT_TRUE(enemyUnit(0).isRemoved());
}

TEST_F(CBattleControllerTest, WithoutACloseUpAMissSoundsAtOnceAndTheBlowThatLandedShows) {
    open("battle_inner");
    pass(8);
    using enum EFFECT_TYPE;
    CBattleController& controller = *battle().battleController;
    // A blow that landed but is not the last; its copy becomes the miss that closes the attack.
    const Exchange::CBattleProcess landed{&userUnit(0), &enemyUnit(0), nullptr, true, DAMAGE, 7, false};
    controller.m_BattleProcessList = {landed, landed};
    controller.m_BattleProcessList[1].type = DAMAGE | AVOID;
    controller.m_BattleProcessList[1].isLast = true;
    installBundle("sound/se/se114", "sound/se/SE114.wav", "sound", wave(1));
    CData::USE_SERVER = true; // sounds are looked for among what is installed
    // Starts the sound while it builds the rest of the attack, so the sound is checked before that
    // rest is run.
    const Vel::NodeRef rest = noEffectAttack(controller);
    // A global switch: left on, it would change where later tests look for their data.
    CData::USE_SERVER = false;
    EXPECT_TRUE(std::ranges::any_of(CAudio::I()->se, [](const auto& source) { return source->isPlaying(); }));

    controller.runAction(rest);
    const engine::Object& figure = *CBattleUnitBase::of(enemyUnit(0)).animationChild;
    pass(1);
    // The second process is a miss, yet the figure shows the hit of the first.
    EXPECT_EQ(figure.getBelow<engine::AnimationPlayer>()->current(), int(UNIT_ANIMATION::DAMAGED));
}

// This world has neither figures nor scripts.
TEST_F(CBattleControllerTest, ComesBackFromACloseUpThatHasNothingToShow) {
    open("battle_inner");
    pass(8);
    enemyUnit(0).MoveToAimTappedTile({0, 1});
    act(userUnit(0).attackSkill(), userUnit(0), {&enemyUnit(0)});
    pass(1);
    engine::Object& stage = *battle().battleController->closeUp->battleParent;
    EXPECT_TRUE(stage.isActive());
    // Ten seconds in all are enough to leave the close-up, even with nothing in it to wait for.
    pass(9);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(stage.isActive());
}

} // namespace
