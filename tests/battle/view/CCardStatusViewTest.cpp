/*
 * Checks the status panel in the header of a running battle, which shows either one unit with its
 * skills or two fighters with what their skills would do. The tests call its static methods with
 * units of the battle and then read labels, icons and bars by their path. Once it has been given
 * battler data, the panel follows it from frame to frame. It must also let go of the fighters when
 * their battle is destroyed.
 */
#include "shell/dialogs/CCardStatusView.h"

#include "battle/RunningBattle.h"
#include "battle/view/attack/CBattlerData.h"
#include "engine/draw/Image.h"
#include "engine/text/Lettering.h"
#include "engine/text/Text.h"
#include "shell/dialogs/CUnitDetail.h"

namespace {

struct CCardStatusViewTest : RunningBattle {
    void SetUp() override {
        RunningBattle::SetUp();
        // The 2 is the one advantage in the table, and the last test relies on it to double a
        // blow.
        load("element_advantage", R"({"id": 1, "e1": 1, "e2": 1, "e3": 2, "e4": 1, "e5": 1})");
        load("skill", R"({"id": "blow", "name": "打撃", "type": 1, "element": -1, "radius_id": "one",
            "range": 1, "attack_count": 1, "power": 10}, {"id": "kick", "type": 1}, {"id": "help", "type": 2},
            {"id": "cure", "type": 2, "power": 25})");
        load("enemy", R"({"id": "shade", "hp": 30, "move": 1, "skill1": "blow", "skill2": "kick",
            "skill3": "help"})");
        // Opens the battle after the tables are loaded, because its fighters are made from them.
        open("battle_inner");
        pass(8);
    }

    static engine::Object& part(const std::string& path) {
        return *overlay().Header->find("BattleStatus/" + path);
    }
    static std::string text(const std::string& path) { return part(path).get<engine::Lettering>()->text; }
    // Shows the user's skill on the left and the enemy's answer on the right. An id that is not
    // loaded, such as "none", stands for having no skill.
    static void foresee(const char* left, const char* right) {
        CCardStatusView::ChangeStatusDouble(&battle().m_UserTeam, &userUnit(0), &enemyUnit(0), false, true,
            CData::I()->getSkillData(left), CData::I()->getSkillData(right));
    }
};

TEST_F(CCardStatusViewTest, ForeseesWhatBothWouldDo) {
    foresee("blow", "none");
    EXPECT_EQ(text("Double/frame/LeftStatus/skillname"), "打撃");
    // The range runs from the plain 10 to one and a half times as much.
    EXPECT_EQ(text("Double/frame/LeftStatus/attack"), "10 ～ 15");
    for (const char* name : {"skillname", "skillinfo", "attack"})
        EXPECT_EQ(text(std::string("Double/frame/RightStatus/") + name), "--") << "it cannot strike back";
    // The icon marks an advantage of elements, and there is none between these two.
    EXPECT_FALSE(part("Double/frame/LeftStatus/icon").isActive());

    foresee("blow", "blow");
    EXPECT_EQ(text("Double/frame/RightStatus/attack"), "10 ～ 15");
    foresee("cure", "none");
    // 25 percent of 30 is 7.5, shown as a whole number.
    EXPECT_EQ(text("Double/frame/LeftStatus/attack"), "8") << "a quarter of 30";
    foresee("cure", "blow");
    EXPECT_EQ(text("Double/frame/RightStatus/skillname"), "--") << "nobody strikes back at help";
    EXPECT_EQ(text("Double/frame/RightStatus/attack"), "--");
}

TEST_F(CCardStatusViewTest, FollowsTheFightersAndForgetsThemWithTheirBattle) {
    foresee("blow", "blow");
    CBattlerData left(userUnit(0)), right(enemyUnit(0));
    // The panel keeps these pointers: the 15 set afterwards still reaches the label. Both objects
    // therefore have to outlive the time that passes below.
    CCardStatusView::UpdateCharaStatus(&left, &right);
    right.hp = 15;
    pass(0.1f);
    EXPECT_EQ(text("Double/frame/RightStatus/hp"), "15/30");
    // Half of 30 hit points, so half of a full bar of 135.
    EXPECT_EQ(part("Double/frame/RightStatus/hp_bar").size().x, 67.5f);

    battle().object().destroy();
    // Lets the destruction take effect. The update that follows would otherwise reckon with units
    // that went away with the battle.
    pass(0.1f);
    CCardStatusView::calcUpdateSkillEffect();
    EXPECT_EQ(text("Double/frame/LeftStatus/attack"), "--");
}

TEST_F(CCardStatusViewTest, ShowsOneUnitWithItsSkills) {
    CCardStatusView::ChangeStatusSingle(&battle().m_EnemyTeam, &enemyUnit(0));
    const std::string skills = "LeftStatus/Single/skill/";
    // The enemy was loaded with three skills, so the fourth button has nothing to show.
    for (const auto& [place, isThere] :
        {std::pair("attack1", true), {"attack2", true}, {"attack3", true}, {"attack4", false}})
        EXPECT_EQ(part(skills + "enemy/" + place).isActive(), isThere) << place;
    EXPECT_FALSE(part(skills + "user").isActive());

    tap(part(skills + "enemy/attack1"));
    EXPECT_EQ(text("skillInfo/frame/title"), "打撃");
    // Emptying the panel has to switch the buttons off too, or they would go on catching taps
    // meant for what lies below.
    CCardStatusView::ResetStatus();
    EXPECT_FALSE(part(skills + "enemy/attack1").isActive()) << "nothing unseen takes taps";
}

TEST_F(CCardStatusViewTest, MarksTheFirstEnemyAsTheBoss) {
    load("ai_type", R"({"id": "any"})");
    enemyUnit(0).AI = CData::I()->getAIType("any");
    for (const int index : {0, 1}) {
        // The AI stays the same in both rounds, so the icon can depend on nothing but the index.
        enemyUnit(0).index = index;
        CCardStatusView::ChangeStatusSingle(&battle().m_EnemyTeam, &enemyUnit(0));
        EXPECT_EQ(part("LeftStatus/Single/bossicon").isActive(), index == 0) << index;
    }
}

TEST_F(CCardStatusViewTest, ThePopupExplainsTheSkillAtEachPlace) {
    // "blow" alone among these has a name, so a place counted wrongly by one would give another
    // title.
    userUnit(0).passiveSkills = {{"kick", 0, 0, 100}, {"blow", 0, 0, 100}, {"help", 0, 0, 100}};
    auto& popup = *overlay().showTemplateInModal(engine::Template("dialogs/unit_detail"), {}, true, true);
    auto& details = *popup.get<CUnitDetail>();
    details.setStatusAll(userUnit(0));
    details.ShowSKillDesc(4);
    EXPECT_EQ(*dialog()->find("Title")->get<engine::Text>()->text, "打撃");
}

TEST_F(CCardStatusViewTest, ReckonsWithTheGuardAndTheElements) {
    userUnit(0).element = Element::FIRE;
    enemyUnit(0).element = Element::WOOD;
    // Makes the blow a physical one, so that the enemy's physical guard of 50 applies.
    userUnit(0).attack_element = AttackElement::PHYSIC;
    enemyUnit(0).baseStatus.physic_mitig = 50;
    foresee("blow", "none");
    // The advantage doubles 10 to 20. The guard takes half off the lower end, which gives 10,
    // while the upper end stays at one and a half times 20.
    EXPECT_EQ(text("Double/frame/LeftStatus/attack"), "10 ～ 30");
    EXPECT_EQ(part("Double/frame/LeftStatus/icon").get<engine::Image>()->sprite,
        overlay().Header->getBelow<CCardStatusView>()->upIcon);
}

} // namespace
