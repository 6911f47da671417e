/*
 * Drives the battle result window inside a running battle: tables and a save are prepared, the
 * window is opened as a modal, and its labels, bars and cells are read back from the object tree.
 * The fixture's show() fixes the order of calls: old profile taken, new one saved, data handed
 * over, result displayed. A test therefore fills data, tables and units before show(), and calls
 * startAnim afterwards if it needs the animated part. Tests move time on with pass(), so what they
 * expect depends on the seconds passed so far.
 */
#include "battle/view/result/CBattleResultView.h"

#include "battle/RunningBattle.h"
#include "engine/text/Lettering.h"

namespace {

struct CBattleResultViewTest : RunningBattle {
    engine::Ref<CBattleResultView> view;
    CBattleResultData data;

    void SetUp() override {
        RunningBattle::SetUp();
        // Each exp is the step from the rank before, so rank 2 starts at 100 points in total and
        // rank 3 at 200.
        load("playerExp", R"({"id": 1, "exp": 0}, {"id": 2, "exp": 100}, {"id": 3, "exp": 100})");
        load("reward", R"({"id": "item", "type": 3, "num": 3, "iconId": "1"},
            {"id": "gold", "type": 2, "num": 2000000000, "iconId": "2"})");
        profile(1, 50);
        open("battle_inner");
    }

    static void profile(int rank, int exp) {
        CSave::I()->run(
            CSave::I()->ApplySaveData(Vel::C::makeDict("rank", rank, "exp", exp), {engine::nobody, [] {}}));
        pass(1);
    }

    void show() {
        view = overlay()
                   .showTemplateInModal(battle().BattleResultTemplate, {}, true, true)
                   ->get<CBattleResultView>();
        pass(0.1f);
        // Must come before the next profile(): it keeps rank 1 with 50 points, where the display
        // starts, while the save moves on to rank 3.
        view->setOldPlayerData();
        profile(3, 210);
        view->setData(data, battle().m_UserTeam.units);
        view->ShowResult("", "", true, false, false, 1);
    }
    // Paths are relative to result/bg and must exist, because the result of find is dereferenced
    // unchecked.
    engine::Object& part(const std::string& path) { return *view->object().find("result/bg/" + path); }
    std::string text(const std::string& path) { return part(path).get<engine::Lettering>()->text; }
};

TEST_F(CBattleResultViewTest, RunsThroughTheRanksAndCanThenBeClosed) {
    show();
    EXPECT_EQ(text("frame/rank"), "1");
    EXPECT_EQ(text("frame/next_exp"), "50");
    EXPECT_EQ(part("frame/rank_bar").size().x, 94);
    int closable = 0;
    view->startAnim({engine::nobody, [&] { ++closable; }});
    pass(1);
    EXPECT_FALSE(part("close").isActive());
    pass(3);
    EXPECT_EQ(closable, 1);
    // 210 points pass both 100 and 200, so the animation climbs two ranks in one run.
    EXPECT_EQ(text("frame/rank"), "3");
    EXPECT_EQ(text("frame/next_exp"), "0") << "there is no further rank";
    EXPECT_EQ(part("frame/rank_bar").size().x, 0);
    EXPECT_TRUE(part("frame/Star1").isActive());
    EXPECT_FALSE(part("frame/Star2").isActive());

    tap(part("close"));
    EXPECT_FALSE(view);
}

TEST_F(CBattleResultViewTest, ShowsWhatWasWon) {
    using Vel::C::makeDict;
    // The item has num 3, and 150 percent of it is 4.5, shown as 4. Gold doubles from 2000000000
    // to 4000000000, which a signed 32-bit int can't hold, so the count needs a wider type.
    data.rewards = {makeDict("id", "item", "campaign", 150), makeDict("id", "unknown"),
        makeDict("id", "item", "event", 150), makeDict("id", "gold", "event", 200)};
    show();
    const auto cells = part("frame/items/Viewport/Content/parent").children();
    ASSERT_EQ(cells.size(), 3) << "one that the tables lack leaves no gap";
    const char* const counts[] = {"x<color=#F7D358>4</color>", "特効1.5倍\nx4", "特効2倍\nx4000000000"};
    for (size_t i = 0; i < 3; ++i)
        EXPECT_EQ(cells[i]->find("icon/Num")->get<engine::Lettering>()->text.get(), counts[i]);
    EXPECT_EQ(text("frame/add_money"), "+4000000000");
}

TEST_F(CBattleResultViewTest, ExplainsFragmentsWhenOneIsAmongTheRewards) {
    load("item", R"({"id": "potion", "type": 1}, {"id": "fragment", "type": 3})");
    load("reward",
        R"({"id": "1", "type": 3, "param": "potion"}, {"id": "2", "type": 3, "param": "fragment"})");
    // The potion comes first, so the search has to go on past a reward that is no fragment.
    data.rewards = {Vel::C::makeDict("id", "1"), Vel::C::makeDict("id", "2")};
    show();
    view->startAnim({engine::nobody, [] {}});
    pass(4);
    EXPECT_EQ(CSave::I()->GetFunctionalTutorialFlag(), int(FUNCTIONAL_TUTORIAL_FLAG::FRAGMENT_GET));
}

TEST_F(CBattleResultViewTest, AnnouncesOneRewardAfterAnother) {
    using Vel::C::makeDict;
    data.eventStepReward = {
        makeDict("id", "unknown", "message", "one"), makeDict("id", "item", "message", "two")};
    show();
    // Asks dialog() anew on each call, because the second message may stand in another dialog than
    // the first.
    const auto message = [] { return dialog()->find("Message")->get<engine::Lettering>()->text.get(); };
    pass(0.5f);
    EXPECT_EQ(message(), "one");
    EXPECT_FALSE(dialog()->find("icon")->isActive());
    tap(*dialog()->find("close"));
    EXPECT_EQ(message(), "two");
    EXPECT_TRUE(dialog()->find("icon/num")->isActive());
    tap(*dialog()->find("close"));
    EXPECT_EQ(dialog(), nullptr);
}

TEST_F(CBattleResultViewTest, PromisesNoLevelBeyondTheHighest) {
    load("characterExp", R"({"id": 1, "level": 1, "exp": 0}, {"id": 1, "level": 2, "exp": 100})");
    load("character", R"({"id": "10", "exp_table_id": 1, "exp_rate": 100, "max_level": 2},
        {"id": "20", "exp_table_id": 1, "exp_rate": 100, "max_level": 1})");
    // Both cards get the same 40 points; only max_level differs. One lacks 100 - 40 = 60, the
    // other is at its top and shows 0.
    for (const char* card : {"1", "2"}) {
        CSave::I()->getCardData(card)->exp = 40;
        CSave::I()->getCardData(card)->Update();
    }
    show();
    EXPECT_EQ(text("frame/units/1/next_exp"), "60");
    EXPECT_EQ(text("frame/units/2/next_exp"), "0");
}

TEST_F(CBattleResultViewTest, ACampaignRaisesWhatAUnitHasEarned) {
    load("campaign", R"({"id": "1", "type": 2, "magnitude": 150, "param3": "001_001_001_001",
        "start": "2000/01/01 00:00:00", "end": "2037/12/31 00:00:00"})");
    // 150 percent of 20 is the 30 expected below.
    userUnit(0).addExp = 20;
    show();
    EXPECT_EQ(text("frame/units/1/add_exp"), "+30");
}

} // namespace
