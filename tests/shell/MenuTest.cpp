/*
 * Drives the main menu of a running game: switching inner screens, going back, panels, bars,
 * loading covers and the clearing of templates. SetUp() finishes the tutorial, opens the menu and
 * moves to the home screen, where the tests begin. Most of them start a transition, let pass() run
 * it partly or fully, and check what is on screen at that moment. Calls that arrive in the middle
 * of a transition matter most here, since a late end of the old one must not undo the new one.
 */
#include "support/InstallBundle.h"
#include "support/RunningGame.h"
#include "support/Wave.h"

#include "engine/draw/Image.h"
#include "engine/ui/Button.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"

using namespace engine;

namespace {

// Writes down what its screen hears.
struct Listener : Component, IInnerManagerReciever {
    // Shared by all listeners, so that calls to different screens end up in one string and their
    // order can be compared.
    static inline std::string heard;
    void note(const char* hook) { heard += object().name() + hook; }
    void onSceneActiveBefore() override { note(" enters, "); }
    void onSceneActiveAfter() override { note(" is there, "); }
    void onSceneDeactiveBefore() override { note(" leaves, "); }
    void onSceneDeactiveAfter() override { note(" is gone, "); }
};

struct MenuTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
        open("main_inner"); // at the quests, since none has been played
        menu().FlickInnerScene("home", nullptr);
        // Only one switch runs at a time, so this one has to finish before a test may start its
        // own.
        pass(1);
    }
    static CInnerManager& menu() { return *CInnerManager::I(); }
    static CGlobalNavigation& navigation() { return *CGlobalNavigation::I(); }
    // Puts a Listener in the place of the screen's own receiver, so the screen's usual reactions
    // to a switch don't happen. The screen must have a receiver that is a Component, as neither
    // the lookup nor the cast is checked.
    static void listen(Object& screen) {
        dynamic_cast<Component*>(screen.get<IInnerManagerReciever>())->destroy();
        screen.add<Listener>();
        Listener::heard.clear();
    }
};

TEST_F(MenuTest, TheOldScreenHearsOfASwitchBeforeTheNewOne) {
    menu().Home->setActive(true);
    listen(*menu().Home);
    listen(*menu().Shop);
    const auto params = sceneParams({{"shopId", std::string("1000")}});
    installBundle("sound/bgm/bgm_2", "sound/bgm/BGM_2.wav", "sound", wave(1));
    load("bgm", R"({"id": "shop", "bgm": "BGM_2.wav"})");
    CData::USE_SERVER = true; // music is looked for among what is installed
    EXPECT_TRUE(menu().FlickInnerScene("shop", params));
    CData::USE_SERVER = false;
    EXPECT_FALSE(menu().FlickInnerScene("deck", nullptr)); // one at a time
    pass(1);
    EXPECT_EQ(Listener::heard, "home leaves, shop enters, home is gone, shop is there, ");
    ASSERT_TRUE(CAudio::I()->bgm->clip());
    // The name comes from the "shop" row of the bgm table, so the switch has looked up music by
    // the name of the screen.
    EXPECT_NE(CAudio::I()->bgm->clip()->name().find("BGM_2"), std::string::npos);
    EXPECT_FALSE(menu().Home->isActive());
    EXPECT_EQ(menu().Shop->position(), Vec3());
    EXPECT_EQ(menu().GetSceneParams(), params);

    // Refused switches, whether to the current screen, to an unknown one or with the footer
    // disabled, must leave the parameters of the last accepted one in place.
    EXPECT_FALSE(menu().FlickInnerScene("shop", nullptr));
    EXPECT_FALSE(menu().FlickInnerScene("chat", nullptr));
    EXPECT_NE(errors.find("no inner screen \"chat\""), std::string::npos) << errors;
    overlay().SetFooterDisabled();
    EXPECT_FALSE(menu().FlickInnerScene("home", nullptr));
    overlay().SetFooterEnabled();
    EXPECT_EQ(menu().GetSceneParams(), params);

    // The same screen again, where that is allowed, leaves and comes back.
    Listener::heard.clear();
    EXPECT_TRUE(menu().FlickInnerScene("shop", nullptr, true));
    pass(1);
    EXPECT_EQ(Listener::heard, "shop leaves, shop enters, shop is gone, shop is there, ");
    EXPECT_TRUE(menu().Shop->isActive());
    EXPECT_EQ(menu().Shop->position(), Vec3());
    // Leaving and entering both act on the same object here. It must end up opaque, active and in
    // place, as the entering leaves it.
    EXPECT_EQ(menu().Shop->get<SpriteRenderer>()->color->a, 1);
}

TEST_F(MenuTest, LeavesTheMusicOfAQuestMapToTheMap) {
    installBundle("sound/bgm/bgm_2", "sound/bgm/BGM_2.wav", "sound", wave(1));
    // The row is there and its music is installed, so the unchanged clip comes from the switch
    // itself and not from a missing file.
    load("bgm", R"({"id": "quest", "bgm": "BGM_2.wav"})");
    const SoundClipPtr before = CAudio::I()->bgm->clip();
    CData::USE_SERVER = true;
    EXPECT_TRUE(menu().FlickInnerScene("quest", nullptr));
    CData::USE_SERVER = false;
    pass(1);
    EXPECT_EQ(CAudio::I()->bgm->clip(), before);
}

TEST_F(MenuTest, AScreenIsLeftForALoginBonusToo) {
    listen(*menu().Home);
    CSave::I()->m_save.loginBonusList.list = {std::make_shared<CSavePlayerLoginBonus>()};
    // The switch is refused in favour of the bonus, but the old screen still gets both of its
    // leaving calls and no screen gets an entering one.
    EXPECT_FALSE(menu().FlickInnerScene("shop", nullptr));
    EXPECT_EQ(Listener::heard, "home leaves, home is gone, "); // where screens send what was changed
    EXPECT_TRUE(scenes().getShowingLoad());
}

TEST_F(MenuTest, BackLeadsThroughTheScreensThatWereEntered) {
    navigation().ResetStackCallback();
    std::string way;
    // Stacks a callback that adds its letter to way, so the string shows which levels were
    // returned to and in what order.
    const auto enter = [&](const char* name, CGlobalNavigation::TITLE title) {
        navigation().StackCallback({nobody, [&way, name] { way += name; }}, title);
    };
    enter("a", CGlobalNavigation::deck);
    enter("b", CGlobalNavigation::unit);
    enter("c", CGlobalNavigation::shop);
    enter("x", CGlobalNavigation::gacha); // has a bar of its own
    navigation().Pop();
    pass(0.7f);
    EXPECT_TRUE(navigation().BackButton->isActive());
    EXPECT_EQ(navigation().TitleObject->position(), Vec3());
    // After the pop the title is that of "b". The three steps back then call b, a and nothing
    // more, so neither c nor x is ever called.
    EXPECT_EQ(navigation().TitleObject->get<Image>()->sprite, navigation().titles[CGlobalNavigation::unit]);
    Screen::setResolution(1334, 1334); // a wider window
    // The button follows the new width within these frames, without any call to the navigation.
    pass(0.2f);
    EXPECT_EQ(navigation().BackButton->position(), (Vec3{-612, -950}));
    Screen::setResolution(0, 0);
    for (int i = 0; i < 3; ++i) navigation().Back();
    EXPECT_EQ(way, "ba");
    pass(0.7f);
    EXPECT_FALSE(navigation().BackButton->isActive());
    // With nothing left to go back to, the title has moved out of its place and the button is off.
    EXPECT_EQ(navigation().TitleObject->position(), (Vec3{0, 300}));

    // What a screen has stacked goes with it.
    enter("d", CGlobalNavigation::deck);
    menu().FlickInnerScene("gacha", nullptr);
    pass(1);
    // The switch to another screen has emptied the stack, so "d" is not called.
    navigation().Back();
    EXPECT_EQ(way, "ba");
}

TEST_F(MenuTest, APanelOverTheScreenGoesWithItsLevel) {
    const Template any = Template::fromJson(Json::parse("{}"), "any");
    Object* panel = overlay().showTemplateInMain(any, {}, false, true);
    // Turns false once the panel is destroyed, which a plain pointer could not tell.
    const Ref placed(panel);
    navigation().ResetStackCallback();
    int gone = 0;
    navigation().OpenPanel(
        panel->add<CCommonAction>(), CGlobalNavigation::mission, {nobody, [&] { ++gone; }});
    pass(0.3f);
    EXPECT_EQ(placed->position(), Vec3());
    // The second call comes while the panel is still leaving. It must not close anything twice:
    // the callback runs once, and only when the panel is gone.
    navigation().Back();
    navigation().Back();
    EXPECT_EQ(gone, 0);
    pass(0.3f);
    EXPECT_FALSE(placed);
    EXPECT_EQ(gone, 1);
}

TEST_F(MenuTest, ABarThatIsShownAgainWhileItLeavesStays) {
    Object& header = *overlay().Header->find("home");
    ASSERT_TRUE(header.isActive());
    overlay().hideHeader(true);
    pass(0.1f);
    // Comes 0.1 s into the hiding. The end of that hiding must no longer switch the header off,
    // nor leave it out of place.
    overlay().showHeader(COverlayManager::HOME, true);
    pass(0.5f);
    EXPECT_TRUE(header.isActive());
    EXPECT_EQ(header.position(), (Vec3{375, 1274}));
    overlay().hideHeader(true);
    pass(0.5f);
    EXPECT_FALSE(header.isActive());
}

TEST_F(MenuTest, AJumpToNoPageOpensTheNotices) {
    scenes().GlobalAction(GLOBAL_ACTION::NOTICE, "");
    pass(1.5f);
    EXPECT_EQ(menu().GetCurrentSceneName(), "notice");
    EXPECT_TRUE(overlay().Main->find("panel")->isActive());
    // The panel was opened from another screen, so going back leads home and not just to a closed
    // panel.
    navigation().Back();
    pass(1.5f);
    EXPECT_EQ(menu().GetCurrentSceneName(), "home");
}

TEST_F(MenuTest, ALoadingViewThatIsShownAgainWhileItFadesStays) {
    // Both loading views have to behave alike, so they go through the same steps.
    for (const bool all : {true, false}) {
        LoadingView& view = all ? *overlay().allLoading : *overlay().miniLoading;
        const auto show = [&] { all ? overlay().showAllLoading(false) : overlay().showMiniLoading(); };
        const auto hide = [&] { all ? overlay().hideAllLoading() : overlay().hideMiniLoading(); };
        show();
        show(); // two wait for answers
        pass(0.2f);
        const float before = cover(view);
        // One hide for each show, as both requests have been answered.
        hide();
        hide();
        pass(0.1f);
        const float faded = cover(view);
        EXPECT_LT(faded, before); // not held up by its own coming
        show();
        // Shown again in the middle of its fade, the view goes on from the cover it has, while its
        // bar starts again from zero.
        EXPECT_GE(cover(view), faded); // without a flash
        EXPECT_EQ(view.loadingBar->object().size().x, 0);
        pass(1);
        EXPECT_EQ(cover(view), 1);
        hide();
        pass(0.5f);
        EXPECT_EQ(cover(view), 0);
    }
}

TEST_F(MenuTest, TheCoverLiftsWhenTheScreenIsWhole) {
    // Stands for a texture that has been announced but not written yet; it counts as unfinished
    // until fill() is called.
    const TexturePtr late = Texture::create(10, 10);
    late->awaitWriting();
    overlay().showAllLoading(false);
    Stage::update();
    pass(0.1f); // until it is whole itself
    Object::create("picture", overlay().Main.get()).add<Image>().texture = late;
    overlay().hideAllLoading();
    // Ten pictures of three 0.02 s frames make 0.6 s, longer than the 0.5 s in which the cover
    // lifts at the end. It is still whole here because it waits for the texture, not for want of
    // time.
    for (int picture = 0; picture < 10; ++picture) {
        for (int left = 3; left > 0; --left) App::frame(0.02f, left); // as on a slow machine
        Stage::update();
    }
    EXPECT_EQ(cover(*overlay().allLoading), 1);
    late->fill({});
    pass(0.5f);
    EXPECT_EQ(cover(*overlay().allLoading), 0);
}

TEST_F(MenuTest, VolatileObjectsGoAndTheDeckMenuStays) {
    const Template any = Template::fromJson(Json::parse("{}"), "any");
    const auto place = [&](Object* placed, const char* name) {
        placed->setName(name);
        return Ref(placed);
    };
    const auto panel = place(overlay().showTemplateInMain(any, {}, true, false), "panel");
    // Made exactly like the panel above and told apart only by its name, which alone spares it
    // from the clearing.
    const auto deckMenu = place(overlay().showTemplateInMain(any, {}, true, false), "DeckMenu");
    const auto popup = place(overlay().showTemplateInModal(any, {}, true, true), "popup");
    // Differs from the popup only in the last flag. With false it survives both the direct
    // DestroyTemplate() and the clearing of all.
    const auto kept = place(overlay().showTemplateInModal(any, {}, true, false), "kept");
    overlay().DestroyTemplate(kept.get());
    overlay().DestroyAllTemplate();
    EXPECT_FALSE(panel);
    EXPECT_FALSE(popup);
    EXPECT_TRUE(deckMenu);
    EXPECT_TRUE(kept);
}

TEST_F(MenuTest, EachCallMakesAPanelOfItsOwnThatGoesWithTheScreen) {
    constexpr Panel GetHomeUI{"home/panel", Panel::MAIN, Panel::ACTIVE};
    // Calling the Panel builds an object each time, so a caller that wants the same panel again
    // must keep the one it got.
    const Ref first = GetHomeUI(), second = GetHomeUI();
    ASSERT_TRUE(first && second && first != second);
    EXPECT_EQ(second->parent(), overlay().Main.get());
    EXPECT_TRUE(second->isActive());
    EXPECT_TRUE(second->find("quest"));
    overlay().DestroyAllTemplate();
    EXPECT_FALSE(first || second);
}

} // namespace
