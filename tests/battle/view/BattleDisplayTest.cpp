// The footer of a running battle, and the deck check over it.
#include "battle/RunningBattle.h"
#include "battle/view/CBattleFooter.h"
#include "engine/text/Lettering.h"
#include "toolkit/action/Steps.h"

namespace {

struct BattleDisplayTest : RunningBattle {
    // The result of the search is dereferenced at once, so the path must exist.
    static engine::Object& footer(const std::string& path) {
        return *overlay().Footer->find("battle/" + path);
    }
    static std::string text(const engine::Object& object) { return object.get<engine::Lettering>()->text; }
};

TEST_F(BattleDisplayTest, FillsTheGaugeOfTheAllMystery) {
    // The count of 8 is what fills the gauge; the tests below reckon in eighths of it.
    load("skill", R"({"id": "all", "type": 20, "count": 8})");
    load("character", R"({"id": "10", "move": 1, "hp": 100, "hp_growth": 1, "all_mystery": "all"},
        {"id": "20", "move": 1, "hp": 100, "hp_growth": 1})");
    open("battle_inner");
    // Lets the opening of the battle run out before anything is measured.
    pass(8);
    const auto height = [] { return footer("mystery/AllMystery/Mask").size().y; };
    battle().m_UserTeam.allMysteryCount = 2;
    // The change is an action that takes time: after 0.16 seconds the gauge is still on its way,
    // after half a second more it has arrived.
    battle().runAction(CBattleFooter::I()->changeAllmysteryCount());
    pass(0.16f);
    EXPECT_GT(height(), 0);
    EXPECT_LT(height(), 36);
    pass(0.5f);
    // 2 of 8 is a quarter, and a quarter of the full height of 146 is 36.5.
    EXPECT_EQ(height(), 36.5f);
    EXPECT_EQ(text(footer("mystery/AllMystery/Text")), "25%");

    // One more than needed must not overfill the gauge. The reset works at once, so no time passes
    // before the check.
    battle().m_UserTeam.allMysteryCount = 9;
    CBattleFooter::I()->resetAllMysteryGauge();
    EXPECT_EQ(height(), 146);
}

TEST_F(BattleDisplayTest, ShowsBothSidesAtAGlance) {
    load("skill", R"({"id": "a", "name": "先頭"}, {"id": "b", "name": "助太刀"})");
    load("character", R"({"id": "10", "move": 1, "hp": 100, "hp_growth": 1, "leader": "a"},
        {"id": "20", "move": 1, "hp": 100, "hp_growth": 1, "leader": "b"})");
    open("battle_inner");
    pass(8);
    enemyUnit(0).hp = 15;
    const engine::Object& panel =
        *overlay().showTemplateInModal(battle().BattleDeckCheckTemplate, {}, true, true);
    // Gives the panel a few frames to fill itself in.
    pass(0.1f);
    // The first pair fixes the type of the list, so the others can be written as bare braces.
    // Places without a unit have to be switched off.
    for (const auto& [unit, isThere] : {std::pair(1, true), {2, true}, {3, false}, {4, false}, {5, true}})
        EXPECT_EQ(panel.find("frame/deck/unit" + std::to_string(unit))->isActive(), isThere) << unit;
    EXPECT_EQ(text(*panel.find("frame/deck/leaderskill")->find("skillname")), "先頭");
    EXPECT_EQ(text(*panel.find("frame/deck/friendskill")->find("skillname")), "助太刀");
    const auto enemies = panel.find("frame/enemys/Scroll View/Viewport/Content/ContentParent")->children();
    // Stops the test here if the list is empty, because the next lines use its first entry.
    ASSERT_EQ(enemies.size(), 1);
    // 15 is half of the enemy's 30 hit points, and 43.5 half of a full gauge of 87.
    EXPECT_EQ(enemies[0]->find("gauge")->size().x, 43.5f);
    EXPECT_EQ(text(*enemies[0]->find("hp")), "15");
}

} // namespace
