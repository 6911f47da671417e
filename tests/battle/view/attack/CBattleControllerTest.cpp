#include "battle/view/attack/CBattleController.h"

#include "battle/RunningBattle.h"
#include "state/CLocalSave.h"

namespace {

struct CBattleControllerTest : RunningBattle {
    int calls = 0;

    void act(const CTSkillData* skill, Combatant& attacker, std::vector<Combatant*> defenders) {
        battle().battleController->IntoSkillActionBattle(
            skill, attacker, std::move(defenders), {}, false, {engine::nobody, [this] { ++calls; }});
    }
};

TEST_F(CBattleControllerTest, CallsBackOnceForEachAction) {
    open("battle_inner");
    pass(8); // the opening
    CSave::I()->m_localSave->setEffectSwitchBattle(false);
    CTBuf chasing;
    chasing.chaser = true;
    userUnit(0).bufStatus.set("", {}).buf = &chasing;
    enemyUnit(0).MoveToAimTappedTile({0, 1});

    act(userUnit(0).attackSkill(), userUnit(0), {&enemyUnit(0)});
    pass(0.15f);
    EXPECT_EQ(enemyUnit(0).hp, 30) << "it still walks";
    battle().menu.showDeckCheck();
    pass(1);
    EXPECT_EQ(enemyUnit(0).hp, 30) << "the player reads";
    battle().menu.hideDeckCheck();
    act(userUnit(1).attackSkill(), userUnit(1), {&enemyUnit(0)});
    EXPECT_EQ(calls, 1) << "one at a time";
    pass(5);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(enemyUnit(0).hp, 10);
    EXPECT_EQ(userUnit(0).hp, 90);

    act(nullptr, userUnit(0), {&enemyUnit(0)});
    EXPECT_EQ(calls, 3);
    act(userUnit(0).attackSkill(), userUnit(0), {&enemyUnit(0)}); // its last one
    pass(5);
    EXPECT_EQ(calls, 4);
    EXPECT_TRUE(enemyUnit(0).isRemoved());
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
    pass(9);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(stage.isActive());
}

} // namespace
