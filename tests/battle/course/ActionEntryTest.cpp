/*
 * Starts attacks, mysteries and changes of hit points directly through the battle's actions,
 * without a finger, and checks what has changed at once and what follows after some time. SetUp
 * turns the effects off and opens the battle itself, waiting for the opening but not for the
 * player's turn, so a test that depends on the phase sets it.
 */
#include "battle/RunningBattle.h"
#include "battle/field/CBattleUnitHPNumber.h"
#include "battle/field/HpChange.h"
#include "shell/effects/CEffectManager.h"
#include "state/CLocalSave.h"
#include "support/InstallBundle.h"

namespace {

using PHASE = BattleState::PHASE;

struct ActionEntryTest : RunningBattle {
    void SetUp() override {
        RunningBattle::SetUp();
        CSave::I()->m_localSave->setEffectSwitchBattle(false);
        CSave::I()->m_localSave->setEffectSwitchMystery(false);
        open("battle_inner");
        pass(8); // the opening
        user().mysterySkills[0].c = 4;
    }
    static CBattleUnitBase& user() { return CBattleUnitBase::of(userUnit(0)); }
    static CBattleUnitBase& enemy() { return CBattleUnitBase::of(enemyUnit(0)); }
};

TEST_F(ActionEntryTest, AnAttackIsThePlayersTurnAndEndsTheUnits) {
    // The same call is made in two phases. In WAIT it is refused and changes nothing; in USER_TURN
    // it takes the enemy from 30 hit points to 20.
    battle().m_ePhase = PHASE::WAIT;
    battle().actions.IntoUnitAttackBattle(user(), enemy(), false);
    EXPECT_TRUE(battle().isPhase(PHASE::WAIT)) << "not in the player's turn";
    battle().m_ePhase = PHASE::USER_TURN;
    battle().actions.IntoUnitAttackBattle(user(), enemy(), false);
    EXPECT_TRUE(battle().isPhase(PHASE::USER_ATTACKING));
    pass(3);
    EXPECT_FALSE(battle().isPhase(PHASE::USER_ATTACKING));
    EXPECT_EQ(enemy().hp, 20);
    EXPECT_TRUE(user().activeTurn);
    EXPECT_EQ(user().mystery_count(), 5);
}

TEST_F(ActionEntryTest, AMysteryCostsItsChargeAndAutoPlayGainsOneAfterwards) {
    const CTSkillData& burst = *user().mysterySkill();
    battle().actions.IntoMystery(burst, user(), {&enemy()}, {});
    pass(3);
    EXPECT_EQ(user().mystery_count(), 0);
    int calls = 0;
    // The charge is at 0 here, so the 1 read afterwards is the gain. The callback is counted
    // because it must come exactly once.
    battle().actions.IntoUnitSkillActionBattleInAI(
        &burst, user(), {&enemy()}, {}, {engine::nobody, [&] { ++calls; }});
    pass(3);
    EXPECT_EQ(user().mystery_count(), 1);
    EXPECT_EQ(calls, 1);
}

TEST_F(ActionEntryTest, HitPointsChangeAtOnceAndADeathIsSeenFirst) {
    battle().runAction(unitChengeHpEffect(&enemy(), -40, false, true));
    EXPECT_EQ(enemy().hp, 0);
    EXPECT_FALSE(enemy().isRemoved());
    pass(1);
    EXPECT_TRUE(enemy().isRemoved());
    EXPECT_EQ(unitChengeHpEffect(&user(), 0, true, true), nullptr);
}

TEST_F(ActionEntryTest, ASecondChangeCountsOnFromTheFirst) {
    // Both changes are made before either runs. The second has to count from 20 to 10; if it
    // started from the 30 of this moment, the number would jump up again and fail the check below.
    const auto first = unitChengeHpEffect(&enemy(), -10, false, false);
    const auto second = unitChengeHpEffect(&enemy(), -10, false, false);
    battle().runAction(Vel::Sequence::create({first, second}));
    for (int shown = 30; pass(0.05f), enemy().hpText->m_NowNum > 10; shown = enemy().hpText->m_NowNum)
        ASSERT_LE(enemy().hpText->m_NowNum, shown);
}

TEST_F(ActionEntryTest, ANumberTellsDamageFromHealingWhenTheMapHasCome) {
    CData::USE_SERVER = true; // which has the pictures
    for (const std::string look : {"damage", "damage_heal"}) {
        const std::string bundle = "spriteplay/effect/battle/" + look;
        installBundle(bundle, bundle + "/" + look + "_Control.json", "template",
            R"({"children": [{"name": ")" + look + R"("}]})");
    }
    const engine::Object& effects = CEffectManager::I()->object();
    for (const auto& [change, number] : {std::pair(-12, "2/damage"), {5, "1/damage_heal"}}) {
        battle().runAction(unitChengeHpEffect(&enemy(), change, true, false));
        float seconds = 0;
        // The map moves first, so the number may appear neither at once nor late. If it does not
        // appear, the loop stops at 1 second and the upper limit fails.
        for (; seconds < 1 && !effects.find(number); seconds += 0.02f) battle().frame();
        EXPECT_GT(seconds, 0.3f) << change;
        EXPECT_LT(seconds, 0.5f) << change;
    }
}

} // namespace
