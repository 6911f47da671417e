/*
 * Drives the pause, option menu, give-up, continue popup and auto-play switch of a running battle
 * through the calls that its buttons make. Tests act on the shared battle(), let time run with
 * pass() where views or animations need it, and then read the phase, the pause, the units or the
 * views. Some set the phase or hit points by hand to reach a late state quickly. Requests to the
 * server get no reply here, so a continue can only be seen to fail.
 */
#include "battle/RunningBattle.h"
#include "battle/field/CBattleUnitHPNumber.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/CBattleOverlayMain.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/steps/Onlooker.h"

namespace {

using PHASE = BattleState::PHASE;

struct BattleMenuTest : RunningBattle {
    void SetUp() override {
        RunningBattle::SetUp();
        begin();
    }
};

TEST_F(BattleMenuTest, HoldsTheBattleUntilTheLastViewIsClosed) {
    // The conditions have to be loaded before the menu opens, since the name of the losing one is
    // looked for in its text, behind the prefix 敗北条件.
    load("winlose_condition", R"({"id": "win", "name": "勝ち", "code": "turn==9"},
        {"id": "lose", "name": "負け", "code": "turn==9"})");
    battle().menu.showOptionMenu();
    pass(0.5f);
    EXPECT_TRUE(engine::Onlooker::find("\"敗北条件:負け\""));
    battle().menu.showDeckCheck();
    battle().continueHeal.showContinueHealPopup(); // closes the deck check
    EXPECT_TRUE(battle().pause.isOn());
    // Only the popup goes away here. The option menu beneath it still needs the pause, so closing
    // one view must not simply switch the pause off.
    battle().continueHeal.cancelContinueHealButton();
    EXPECT_TRUE(battle().pause.isOn()) << "the menu is still open";
    battle().menu.optionButtonClose();
    EXPECT_FALSE(battle().pause.isOn());
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
}

TEST_F(BattleMenuTest, HidesTheButtonOfTheMysteryThatIsAimed) {
    const auto isShown = [] { return battle().m_BattleMainUI->object().find("mystery")->isActive(); };
    // Charges the unit first, because an uncharged mystery is refused and the button would then
    // never show.
    userUnit(0).MysteryCountUp(100);
    battle().mystery.DoMystery(battle().m_UserUnits[0].get());
    EXPECT_TRUE(isShown());
    battle().menu.showOptionMenu();
    EXPECT_FALSE(isShown());
    battle().menu.optionButtonClose();
    EXPECT_TRUE(isShown());
    battle().menu.showOptionMenu();
    battle().menu.optionButtonGiveUp();
    // Closing the menu brought the button back above, but giving up must not: the aiming is over
    // for good.
    EXPECT_FALSE(isShown());
}

TEST_F(BattleMenuTest, StaysRetreatedWhenAnAttackHasJustEnded) {
    const auto* const button = CBattleFooter::I()->buttonMenu->get<engine::Button>();
    battle().actions.IntoUnitAttackBattle(*battle().m_UserUnits[0], *battle().m_EnemyUnits[0], false);
    EXPECT_FALSE(button->isInteractable());
    // Steps by 0.02 seconds and stops at the very frame in which the menu button is released, so
    // that the retreat falls right behind the end of the attack. The limit of 1000 frames, 20
    // seconds of play, keeps a button that stays locked from hanging the test.
    for (int i = 0; i < 1000 && !button->isInteractable(); ++i) engine::App::frame(0.02f);
    battle().menu.showOptionMenu();
    battle().menu.optionButtonGiveUp();
    // Leaves a second for anything that the attack still has pending. If that moved the battle on
    // to another phase, the retreat would be lost.
    pass(1);
    EXPECT_TRUE(battle().isPhase(PHASE::WAIT)) << "the banner waits for a touch";
}

TEST_F(BattleMenuTest, GoesOnAfterAFailedContinueButOffersItAgainAfterALoss) {
    const auto fail = [] { // without a server there is no reply
        battle().continueHeal.showContinueHealPopup();
        battle().continueHeal.doContinueHealButton();
        pass(1);
        press("OK");
        pass(1);
    };
    fail();
    EXPECT_FALSE(battle().pause.isOn());

    // Phase and flag together stand for a lost battle. After the failure the pause must hold, as
    // the player still has to choose, whereas in the first case play went on.
    battle().m_ePhase = PHASE::LOSE_SELECT_HEAL;
    battle().continueHeal.m_bLoseContinue = true;
    fail();
    EXPECT_TRUE(battle().pause.isOn());
    EXPECT_TRUE(battle().isPhase(PHASE::LOSE_SELECT_HEAL));

    battle().m_ePhase = PHASE::ENEMY_TURN; // the player is told that it is not the time
    fail();
    EXPECT_FALSE(battle().pause.isOn());
}

TEST_F(BattleMenuTest, CountsFreeAndPaidGemsForAContinue) {
    // The popup shows one sum: 1 free and 2 paid gems make 3.
    CSave::I()->m_save.fruby = 1;
    CSave::I()->m_save.pruby = 2;
    battle().continueHeal.showContinueHealPopup();
    pass(0.5f);
    EXPECT_EQ(engine::Onlooker::textOf(*engine::Onlooker::find("frame/gem")), "3");
}

TEST_F(BattleMenuTest, ShowsWhatTheEnemiesHaveLeftAfterAContinue) {
    // Writes the hit points past the view, so the number on the field is out of date until
    // makeUpFor brings it to 20.
    enemyUnit(0).hp = 20; // by the end of the turn that decided the battle
    battle().continueHeal.makeUpFor(1);
    EXPECT_EQ(battle().m_EnemyUnits[0]->hpText->m_NowNum, 20);
}

TEST_F(BattleMenuTest, LetsFallenUnitsStandAgainAfterAContinue) {
    CBattleUnitBase& unit = CBattleUnitBase::of(userUnit(0));
    const auto* const figure = unit.animationChild->getBelow<engine::AnimationPlayer>();
    // The idle animation is noted before the death animation replaces it, to have something to
    // compare with at the end.
    const int idle = figure->current();
    unit.playAnimation(UNIT_ANIMATION::DEATH);
    pass(0.1f);
    CTBuf sleep;
    sleep.effect = CTBuf::Effect::SLEEP;
    unit.bufStatus.set("", {}).buf = &sleep; // by the blow that fells it
    unit.ApplyChangeHP(-1000, true, true);
    EXPECT_NE(figure->current(), idle);
    // Puts the shown number at 0 by hand, so that the comparison below holds only if ContinueHeal
    // sets it to the restored hit points.
    unit.hpText->setNumber(0);
    unit.ContinueHeal();
    // A sleeping unit cannot act, so this needs the sleep lifted as well as the hit points
    // restored.
    EXPECT_TRUE(unit.canAct());
    EXPECT_EQ(unit.hpText->m_NowNum, unit.hp);
    pass(0.1f);
    EXPECT_EQ(figure->current(), idle);
}

TEST_F(BattleMenuTest, SwitchesAutoPlayButNotWhileUnitsAreRearranged) {
    const auto isOffered = [] {
        return CBattleFooter::I()->buttonAuto->get<engine::Button>()->isInteractable();
    };
    CBattleFooter::I()->buttonChengeFormation();
    EXPECT_FALSE(isOffered());
    // Calls the handler directly, past the disabled button. The refusal must therefore come from
    // the handler itself and not just from the look of the footer.
    battle().menu.buttonRecommend();
    EXPECT_FALSE(battle().userAIController->isON());
    // The same button that began the rearranging ends it, and auto-play is offered again.
    CBattleFooter::I()->buttonChengeFormation();
    EXPECT_TRUE(isOffered());
    battle().menu.buttonRecommend();
    EXPECT_TRUE(battle().userAIController->isON());
    battle().menu.buttonRecommend();
    EXPECT_FALSE(battle().userAIController->isON());
}

} // namespace
