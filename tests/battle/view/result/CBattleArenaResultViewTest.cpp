/*
 * Checks the result page of an arena battle, which counts from the old floor and points up to
 * those in the server's reply. Each test stores the old state in the save data, shows the page,
 * and looks at it once at the start and once after the count. The old values must be stored before
 * the page becomes active, and the reply is handed over after that.
 */
#include "battle/view/result/CBattleArenaResultView.h"

#include "battle/RunningBattle.h"
#include "engine/text/Lettering.h"

namespace {

struct CBattleArenaResultViewTest : RunningBattle {
    engine::Ref<CBattleArenaResultView> view;

    // The floors begin at 0, 100 and 300 points; the third one is the highest.
    void show(int oldFloor, int oldPoints, const Vel::DataRef& reply, bool isLost = false) {
        load("arena", R"({"id": "a", "type": 1, "max_height": 3})");
        // Each value is what the floor adds to the one before: 0, then 100, then 100 + 200 = 300.
        load("arena_floor_exp",
            R"({"id": 1, "level": 1, "exp": 0}, {"id": 1, "level": 2, "exp": 100}, {"id": 1, "level": 3, "exp": 200})");
        CSave::I()->run(CSave::I()->ApplySaveData(
            Vel::C::makeDict("arena_detail", R"({"arena_detail": [{"arenaId": "a", "step": )" +
                                                 std::to_string(oldFloor) + R"(, "point_all": )" +
                                                 std::to_string(oldPoints) + "}]}"),
            {engine::nobody, [] {}}));
        // Saving is an action, so it needs time before the page can read the old state.
        pass(1);
        open("battle_inner");
        engine::Object* const made =
            overlay().showTemplateInModal(battle().BattleArenaResultTemplate, {}, false, true);
        view = made->get<CBattleArenaResultView>();
        // Set while the page is not yet active, so that it starts out knowing who won.
        view->loseFlag = isLost;
        view->storeOldData("a");
        made->setActive(true);
        view->setData(reply, {});
        // Just long enough for the first frames, so the tests see the page before it has counted.
        pass(0.04f);
    }
    engine::Object& part(const std::string& path) { return *view->object().find(path); }
    std::string text(const std::string& path) { return part("frame/" + path).get<engine::Lettering>()->text; }
    float bar() { return part("frame/total_point/bar").size().x; }
};

TEST_F(CBattleArenaResultViewTest, RisesToAnotherFloor) {
    show(1, 50, Vel::C::makeDict("floor", 2, "allPoint", 150, "sequence", 2, "arenaTicketBonus", 100));
    // From 50 points it is 50 more to the second floor at 100, and the bar stands at half of its
    // full 452.
    EXPECT_EQ(text("next_point"), "50");
    EXPECT_EQ(bar(), 226);
    EXPECT_EQ(text("consecutive_victories"), "2連勝中");
    EXPECT_FALSE(part("frame/nowPoint/ticket").isActive());
    EXPECT_FALSE(part("frame/rule_label").isActive()); // a heading of nothing
    pass(2);
    EXPECT_EQ(text("floor"), "2");
    // 150 points are 150 short of the third floor at 300. They are 50 into a floor of 200, a
    // quarter of the bar: 113.
    EXPECT_EQ(text("next_point"), "150");
    EXPECT_EQ(bar(), 113);
    tap(part("next_button"));
    // The reference turns empty when the page is destroyed, so this shows that the button closes
    // it.
    EXPECT_FALSE(view);
}

TEST_F(CBattleArenaResultViewTest, StaysFullOnTheHighestFloor) {
    show(3, 1000, Vel::C::makeDict("floor", 3, "allPoint", 900, "arenaLoseTicketBonus", 5), true);
    // Above the highest floor there is nothing left to reach: the bar stays full, even as the
    // points fall from 1000 to 900.
    EXPECT_EQ(text("next_point"), "0");
    EXPECT_EQ(bar(), 452);
    EXPECT_TRUE(part("lose2").isActive());
    EXPECT_TRUE(part("frame/nowPoint/ticket2").isActive());
    EXPECT_FALSE(part("frame/nowPoint/victory").isActive());
    pass(2);
    EXPECT_EQ(bar(), 452);
    EXPECT_EQ(text("total_point/num"), "900");
}

} // namespace
