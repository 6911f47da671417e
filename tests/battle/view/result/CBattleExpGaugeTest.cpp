/*
 * Checks the experience gauge after a battle and the page on a level gained. The gauge is made
 * from a small template, fills its bar through one level after another, adds a mark for each, then
 * calls back and destroys itself. The page takes a character's values before and after and shows
 * the differences.
 */
#include "battle/view/result/CBattleExpGauge.h"

#include "battle/RunningBattle.h"
#include "battle/view/result/CBattleLevelUp.h"
#include "engine/Json.h"
#include "engine/text/Lettering.h"

namespace {

using CBattleExpGaugeTest = RunningBattle;

TEST_F(CBattleExpGaugeTest, RunsThroughTheLevelsAndGoes) {
    // Each value is the step from the level before, so the levels begin at 0, 100, 200 and 400.
    load("characterExp", R"({"id": 1, "level": 1, "exp": 0}, {"id": 1, "level": 2, "exp": 100},
        {"id": 1, "level": 3, "exp": 100}, {"id": 1, "level": 4, "exp": 200})");
    load("character", R"({"id": "10", "exp_table_id": 1, "exp_rate": 100})");
    open("battle_inner");
    // The component names its parts by their paths among the children, so both have to agree.
    engine::Object& made = *engine::Template::fromJson(engine::Json::parse(R"({
        "CBattleExpGauge": { "expBar": "bar", "expRemain": "toGo", "levelUp": "marks/up" }, "children": [
            { "name": "bar", "size": [100, 10] }, { "name": "toGo", "Text": {} },
            { "name": "marks", "children": [ { "name": "up", "active": false } ] } ] })"),
        "test")
                                .make(overlay().Modal.get());
    // Tells whether the gauge still exists; the plain reference must not be used once it is gone.
    const engine::Ref<engine::Object> gauge = &made;
    int calls = 0;
    // 50 points owned and 250 gained make 300. That passes levels 2 and 3 and ends halfway between
    // 200 and 400.
    made.get<CBattleExpGauge>()->setData(50, 250, "10", {engine::nobody, [&] { ++calls; }});
    pass(0.04f);
    EXPECT_EQ(made.find("toGo")->get<engine::Lettering>()->text.get(), "50");
    EXPECT_EQ(made.find("bar")->scale().x, 0.5f);
    // Polls in small steps, because the moment of the second level is not fixed. It gives up after
    // 1.2 seconds.
    for (int i = 0; i < 60 && made.find("marks")->childCount() < 3; ++i) pass(0.02f);
    // The hidden pattern counts as a child too: 1 + 2 levels.
    EXPECT_EQ(made.find("marks")->childCount(), 3) << "one mark for each level";
    pass(0.3f);
    EXPECT_EQ(made.find("bar")->scale().x, 0.5f);
    pass(1);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(gauge);
}

TEST_F(CBattleExpGaugeTest, ThePageAfterItTellsByHowMuchEachValueRose) {
    const engine::Object& page = *engine::Template("battle/result/level_up").make(overlay().Modal.get());
    // Values not named here are 0 on both sides, so defence shows "+0" and not an empty label.
    page.get<CBattleLevelUp>()->setCharacter(
        1, 2, CTCharacter{.hp = 100, .atk = 20}, CTCharacter{.hp = 110, .atk = 23}, {});
    pass(0.1f);
    const auto rise = [&](const char* stat) {
        return std::string(page.find("status")->find(stat)->get<engine::Lettering>()->text);
    };
    EXPECT_EQ(rise("hp_add") + rise("atk_add") + rise("def_add"), "+10+3+0");
}

} // namespace
