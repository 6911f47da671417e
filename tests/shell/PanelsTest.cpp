/*
 * Drives panels, tabs, a scroll view with a button in it and a row of pager dots through simulated
 * frames. The tests build small object trees by hand or from a template, start a movement, let
 * time pass and compare positions or callback counts. All objects live in the shared World, which
 * is emptied after each test.
 */
#include "engine/App.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Image.h"
#include "shell/lists/CDotNavigator.h"
#include "shell/lists/CScrollRectEx.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/CTabUI.h"
#include "toolkit/touch/LButton.h"

#include <gtest/gtest.h>

using engine::Object;
using engine::Vec3;
using engine::World;

namespace {

class PanelsTest : public ::testing::Test {
protected:
    void TearDown() override { World::clear(); }
    // Time goes by in steps of 0.02 s, since slides and long presses advance with the frames.
    static void pass(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) engine::App::frame(0.02f);
    }
};

TEST_F(PanelsTest, PanelsSlideInFromTheirSideAndGoInactiveOutside) {
    Object& panel = Object::create("panel");
    auto& action = panel.add<CCommonAction>();
    World::frame(0.02f);
    action.SetDestination({0, -60});
    std::string heard;
    action.Show(CCommonAction::RIGHT, {engine::nobody, [&] { heard += "shown "; }});
    // Show puts the panel at its starting place at once, 900 to the right and already at the
    // height of its destination; the slide itself ends within 0.4 s.
    EXPECT_EQ(panel.position(), (Vec3{900, -60}));
    pass(0.4f);
    EXPECT_EQ(panel.position(), (Vec3{0, -60}));
    // The callback looks at the panel itself, so "hidden" proves that it was inactive before the
    // caller was told.
    action.Hide(
        CCommonAction::LEFT, {engine::nobody, [&] { heard += panel.isActive() ? "early" : "hidden"; }});
    pass(0.4f);
    EXPECT_EQ(panel.position(), (Vec3{-900, -60}));
    EXPECT_EQ(heard, "shown hidden");
}

TEST_F(PanelsTest, APanelThatNeverRanCanBeShown) {
    Object& panel = Object::create("panel");
    panel.setActive(false);
    auto& action = panel.add<CCommonAction>();
    action.Show(CCommonAction::TOP);
    // No frame has run and no destination was set, so the panel starts 1200 above the origin and
    // ends on it.
    EXPECT_EQ(panel.position(), (Vec3{0, 1200}));
    pass(0.4f);
    EXPECT_EQ(panel.position(), Vec3());
}

TEST_F(PanelsTest, TabsBringTheirPageToTheMiddle) {
    Object& tabs = Object::create("tabs");
    auto& ui = tabs.add<CTabUI>();
    ui.TabPositionOn = 10;
    for (int i = 0; i < 3; ++i) {
        for (auto* list : {&ui.TabList, &ui.MenuList}) {
            Object& each = Object::create("each", &tabs);
            each.add<CCommonAction>();
            list->emplace_back(&each);
        }
    }
    World::frame(0.02f);
    // Pages stand 1334 apart, so the third one waits at 2 * 1334 = 2668. After the switch the
    // first one is as far away on the other side.
    EXPECT_EQ(ui.MenuList[2]->position().x, 2668);
    ui.SwitchBookmark(2);
    pass(0.4f);
    EXPECT_EQ(ui.getCurrentIndex(), 2);
    EXPECT_EQ(ui.MenuList[2]->position().x, 0);
    EXPECT_EQ(ui.MenuList[0]->position().x, -2668);
    EXPECT_EQ(ui.TabList[2]->position().y, 10);
    EXPECT_EQ(ui.TabList[0]->position().y, 0);
}

TEST_F(PanelsTest, AButtonInAScrollViewCanBeHeldWhileTheFingerRests) {
    Object& list = Object::create("list");
    auto& scroll = list.add<CScrollRectEx>();
    Object& row = Object::create("row", &list);
    int held = 0;
    row.add<Vel::LButton>().OnLongPress.add(engine::nobody, [&] { ++held; });
    pass(1);
    // A long press is due about one second after pressTime. With 29 of movement it is still
    // missing at 0.4 + 0.5 = 0.9 s and there at 1.4 s. With 31 the finger has passed the limit of
    // 30 and is scrolling, so the count stays at 1.
    for (const float way : {29.f, 31.f}) {
        engine::PointerEvent event{.pressTime = engine::Time::sinceStart() - 0.4, .pressed = &row};
        scroll.dragBegin(event);
        event.position.x += way;
        scroll.drag(event);
        pass(0.5f);
        EXPECT_EQ(held, way < 30 ? 0 : 1);
        pass(0.5f);
        EXPECT_EQ(held, 1);
        scroll.dragEnd(event);
    }
    // The finger trembles only when the button has told of the long press.
    scroll.dragBegin({.pressTime = engine::Time::sinceStart() - 1.1, .pressed = &row});
    pass(0.5f);
    EXPECT_EQ(held, 1);
    // A finger may have been lifted while a slow picture was drawn.
    scroll.dragBegin({.pressTime = engine::Time::sinceStart() - 0.9, .pressed = &row});
    // Together the three frames go beyond the second, 0.9 + 0.3 = 1.2 s, but none of them has a
    // count of 0 as its second argument, and no press is reported.
    for (const int left : {3, 2, 1}) engine::App::frame(0.1f, left);
    EXPECT_EQ(held, 1);
}

TEST_F(PanelsTest, DotsFollowThePagerAround) {
    Object* const row = engine::Template("lists/dot_navigator").make();
    auto& dots = *row->get<CDotNavigator>();
    dots.InitializeNavigation(0, 4, true);
    // Gives -1 when no dot is lit and 99 when several are, so comparing with an index also proves
    // that exactly one is.
    const auto lit = [&] {
        int at = -1;
        for (int i = 0; i < 4; ++i)
            if (row->find("Container")->child(i)->get<engine::Image>()->sprite.get() == dots.dotOn)
                at = at < 0 ? i : 99;
        return at;
    };
    EXPECT_EQ(row->find("Container")->position(), (Vec3{-37.5f, 0}));
    EXPECT_EQ(lit(), 0);
    dots.slide(CDotNavigator::LEFT);
    // From the first of four dots a step to the left wraps around to the last, and the step back
    // wraps again.
    EXPECT_EQ(lit(), 3);
    dots.slide(CDotNavigator::RIGHT);
    EXPECT_EQ(lit(), 0);
}

} // namespace
