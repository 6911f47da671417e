/*
 * Checks the forecast that the fight header shows before an attack or a heal. The header is made
 * from its template beside a running battle, is handed two units and a flag for healing, and its
 * labels and gauges are read straight afterwards. The forecast changes neither unit, so a test can
 * ask for several in a row.
 */
#include "battle/view/CSingleBattleHeader.h"

#include "battle/RunningBattle.h"
#include "engine/text/Lettering.h"

namespace {

struct CSingleBattleHeaderTest : RunningBattle {
    engine::Object* view = nullptr;
    // A copy of the user's skill, which a test can alter without touching the loaded table.
    CTSkillData blow;

    void SetUp() override {
        RunningBattle::SetUp();
        open("battle_inner");
        pass(8);
        view = engine::Template("battle/fight_header").make();
        blow = *userUnit(0).attackSkill();
        // The unit now points into the fixture. The copy has to be made first, as it is read
        // through the same unit.
        userUnit(0).attackSkills[0].data = &blow;
    }
    CSingleBattleHeader& header() const { return *view->get<CSingleBattleHeader>(); }
    std::string text(const char* part) const { return view->find(part)->get<engine::Lettering>()->text; }
    float width(const char* part) const { return view->find(part)->size().x; }
    bool isShown(const char* part) const { return view->find(part)->isActive(); }
};

TEST_F(CSingleBattleHeaderTest, ForeseesTheHitAndTheCounter) {
    header().UpdateCharaStatusPredict(userUnit(0), enemyUnit(0), false);
    EXPECT_EQ(text("right/hpBefore") + " " + text("right/hp"), "30 20");
    EXPECT_EQ(text("left/hp"), "90");
    // 20 of 30 hit points remain, two thirds of the full 146. The damage gauge keeps the length
    // from before the hit, so the loss shows between them.
    EXPECT_FLOAT_EQ(width("right/hpGauge"), 146 * 2 / 3.0f);
    EXPECT_EQ(width("right/hpGaugeDamage"), 146);

    blow.range = 2;
    header().UpdateCharaStatusPredict(userUnit(0), enemyUnit(0), false);
    // Back to 100 instead of 90: without a counter the user loses nothing.
    EXPECT_EQ(text("left/hp") + " " + text("right/atk"), "100 0") << "it cannot strike back";
    EXPECT_FALSE(isShown("left/hpGaugeDamage"));
}

TEST_F(CSingleBattleHeaderTest, ForeseesNoHealBeyondAllHitPoints) {
    CTSkillData cure;
    cure.type = SKILL_TYPE::SUPPORT;
    cure.power = 50;
    userUnit(0).supportSkills.emplace_back("", 0, 0, 100).data = &cure;
    userUnit(1).hp = 90;
    header().UpdateCharaStatusPredict(userUnit(0), userUnit(1), true);
    // 90 + 50 would be 140, but a unit has no more than 100. The label below still names the full
    // strength of 50.
    EXPECT_EQ(text("right/hpBefore") + " " + text("right/hp"), "90 100");
    EXPECT_EQ(text("left/atk"), "50");
    EXPECT_TRUE(isShown("right/hpGaugeHeal"));
}

} // namespace
