/*
 * Plays scene changes and dialogs through in a running game, by calls to the scene manager and
 * simulated presses. The scene tests look at which scenes are loaded, which parameters arrive and
 * whether the screen stays covered. The dialog tests look at who closes a dialog, when its
 * callbacks come and how dark the game behind it is. Changes and fades need frames to finish, so
 * most steps are followed by a stretch of simulated time. Dialog ids count up from 0 within a
 * test, and several expectations rest on that.
 */
#include "support/RunningGame.h"

#include "engine/draw/Image.h"
#include "engine/ui/InputField.h"
#include "shell/dialogs/Shade.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"

using namespace engine;

namespace {

struct ScenesTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // With the tutorial finished, main_inner opens without being led elsewhere; a test that
        // wants the other state sets it after this.
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
    }
};

TEST_F(ScenesTest, AChangeIsCoveredAndHandsItsParametersOver) {
    CSave::I()->m_save.tutorial = TUTORIAL_FLAG{}; // afterwards the first way leads to the quests
    scenes().showScene("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    const auto isCovered = [] {
        for (const LoadingView* view : World::root().allBelow<LoadingView>())
            if (cover(*view) == 1) return true;
        return false;
    };
    // The cover is checked in each frame until the new scene's manager exists, as a single open
    // frame would show the change. The assertion also ends the loop at the first such frame.
    while (!CInnerManager::I()) {
        World::frame(0.02f);
        ASSERT_TRUE(isCovered());
    }
    pass(1);
    EXPECT_FALSE(isCovered());
    EXPECT_EQ(Scenes::names(), (std::vector<std::string>{"overlay", "main_inner"}));
    EXPECT_EQ(activeScene(), "main_inner");
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "shop");
    EXPECT_EQ(scenes().getSceneParams()->text("startActiveName"), "shop");

    // Going back without parameters leaves an empty set in place of the old one, so the shop's
    // name does not linger and the pointer can still be used.
    scenes().showPrevScene(nullptr);
    EXPECT_TRUE(scenes().getSceneParams()->empty());
}

TEST_F(ScenesTest, AnUnknownSceneIsRefusedAndNothingIsTornDown) {
    open("main_inner", sceneParams({{"kept", 1}}));
    scenes().showSingleDialog("", "", nullptr);
    EXPECT_FALSE(scenes().showScene("salon", nullptr));
    // Long enough for a change to have run its course, had one been started in spite of the
    // refusal.
    pass(1.5f);
    EXPECT_NE(errors.find("salon"), errors.npos);
    EXPECT_EQ(activeScene(), "main_inner");
    EXPECT_EQ(scenes().getSceneParams()->number("kept"), 1);
    EXPECT_TRUE(dialog());
}

TEST_F(ScenesTest, TheLastOfSeveralChangesCounts) {
    scenes().showScene("main_inner", nullptr);
    scenes().showScene("gallery", nullptr);
    pass(0.36f); // the old overlay is gone
    // Between the old overlay and the end of the change there is nothing fit to carry a dialog,
    // and the manager says so.
    EXPECT_FALSE(CSceneManager::canShowDialogs());
    open("main_inner");
    EXPECT_EQ(Scenes::names(), (std::vector<std::string>{"overlay", "main_inner"}));
}

TEST_F(ScenesTest, AChangeMayOvertakeAnother) {
    for (int frames = 0; frames < 4; ++frames) { // in which the new overlay has run
        // The Ref turns false when the old overlay is destroyed. The loop below waits for that and
        // for a successor, then lets it live for 0 to 3 frames before the next change cuts in.
        const Ref<COverlayManager> old(&overlay());
        scenes().showScene("gallery", nullptr);
        while (old || !COverlayManager::I()) World::frame(0.02f);
        for (int i = 0; i < frames; ++i) World::frame(0.02f);
        open("main_inner");
        EXPECT_EQ(Scenes::names(), (std::vector<std::string>{"overlay", "main_inner"})) << frames;
    }
}

TEST_F(ScenesTest, AssetsThatCannotBeHadLeadBackToTheTitle) {
    // Names without a version are on no host.
    using Names = std::vector<std::string>;
    open("gallery", sceneParams({{"needAsset", Names{"nameless"}}}));
    ASSERT_TRUE(dialog());
    // The loading display has to go when the download fails, or it would stay on beside the
    // dialog.
    EXPECT_FALSE(overlay().allLoading->object().isActive());
    press("OK");
    pass(1.5f);
    EXPECT_EQ(activeScene(), "title");

    // An empty list needs no download, so the scene opens without a dialog.
    open("gallery", sceneParams({{"needAsset", Names{}}}));
    EXPECT_FALSE(dialog());
    EXPECT_FALSE(overlay().allLoading->object().isActive());
}

using DialogsTest = RunningGame;

TEST_F(DialogsTest, ASingleDialogClosesItself) {
    std::vector<int> ids;
    const CSceneManager::onDialogCallback note{nobody, [&](int id) { ids.push_back(id); }};
    for (int i = 0; i < 2; ++i) {
        // Nothing here asks for the dialog to be hidden: its own OK button closes it, and the
        // callback gets the id.
        scenes().showSingleDialog("題", "文", note);
        press("OK");
        EXPECT_FALSE(dialog());
    }
    EXPECT_EQ(ids, (std::vector<int>{0, 1}));
    EXPECT_EQ(errors, "");
}

TEST_F(DialogsTest, TheGameIsNoDarkerBehindSeveralOfThem) {
    // Gives the share of light that gets through all running shades, by multiplying what each lets
    // pass. Two shades of alpha 0.5 would leave 0.5 * 0.5 = 0.25, so a second full shade would
    // show up at once. A fading group weakens its shade.
    const auto light = [] {
        float through = 1;
        for (const Shade* shade : World::root().allBelow<Shade>()) {
            const auto* group = shade->object().getAbove<CanvasGroup>();
            const Color color = shade->object().get<Image>()->color;
            if (shade->isRunning()) through *= 1 - color.a * (group ? group->alpha : 1.0f);
        }
        return through;
    };
    scenes().showSingleDialog("", "", {});
    pass(0.5f);
    const float behindOne = light();
    EXPECT_LT(behindOne, 0.5f);
    const auto expectTheSame = [&](const char* when) {
        // Each of the 25 frames is checked, not just the last, because a flicker during the
        // handover from one shade to another is what must not happen.
        for (int frame = 0; frame < 25; ++frame) {
            World::frame(0.02f);
            EXPECT_NEAR(light(), behindOne, 0.05f) << when << frame;
        }
    };
    scenes().showSelectDialog("", "", {}, {});
    expectTheSame("a second one opens ");
    overlay().showMiniLoading();
    expectTheSame("something loads ");
    overlay().hideMiniLoading();
    expectTheSame("it has loaded ");
    press("No");
    expectTheSame("the second one closes ");
    scenes().showSelectDialog("", "", {}, {});
    World::frame(0.02f);
    // This skips the closing animation, so another shade has to take over without any warning.
    dialog()->parent()->destroyLater();
    expectTheSame("another one goes at the end of a frame ");
    press("OK");

    // From an answer to what follows it; and where nothing does, it goes gently.
    const CSceneManager::Hidden load{nobody, [] { overlay().showMiniLoading(); }};
    scenes().showSelectDialog("", "", {nobody, [&](int id) { scenes().hideSelectDialog(id, load); }}, {});
    pass(0.5f);
    tapOnly(*dialog()->find("Yes"));
    expectTheSame("its answer loads ");
    overlay().hideMiniLoading();
    float before = behindOne;
    for (int frame = 0; frame < 25; ++frame) {
        World::frame(0.02f);
        // The light starts below 0.5 and must end at 1, and with less than 0.1 gained in a frame
        // that takes at least six frames.
        EXPECT_LT(light() - before, 0.1f) << "no longer loading " << frame;
        before = light();
    }
    EXPECT_EQ(before, 1);
}

TEST_F(DialogsTest, WhatCoversAWindowCoversTheDarknessThatItLeaves) {
    const Object& last = *overlay().Modal->find("lastShade");
    scenes().showSingleDialog("", "", {});
    Object& below = *dialog()->parent();
    scenes().showSingleDialog("", "", {});
    Object& above = *dialog()->parent();
    // The lower dialog goes while the upper one stays, so the shade left behind must lie under the
    // upper one. Once both are gone it is the last child.
    below.destroy();
    EXPECT_LT(last.siblingIndex(), above.siblingIndex());
    above.destroy();
    EXPECT_EQ(last.siblingIndex(), overlay().Modal->childCount() - 1);
}

TEST_F(DialogsTest, ASelectDialogIsClosedByWhoeverAsked) {
    int chosen = -1, hidden = 0;
    const CSceneManager::onDialogCallback choose{nobody, [&](int id) { chosen = id; }};
    // Counts only calls made while the dialog still exists.
    const CSceneManager::Hidden hide{nobody, [&] { hidden += dialog() != nullptr; }};
    scenes().showSelectDialog("", "", choose, nullptr);
    press("Yes");
    pass(0.5f);
    EXPECT_EQ(chosen, 0);
    ASSERT_TRUE(dialog());
    scenes().hideSelectDialog(chosen, hide);
    // The second request finds no dialog with this id any more: it logs an error and its callback
    // is not called.
    scenes().hideSelectDialog(chosen, hide);
    EXPECT_NE(errors.find("not found SelectButtonDialog"), errors.npos);
    pass(0.5f);
    EXPECT_EQ(hidden, 1); // before the dialog is gone
    EXPECT_FALSE(dialog());

    // "No" closes it when nobody wants to hear of it.
    scenes().showSelectDialog("", "", choose, nullptr, false);
    // This dialog has id 1, so chosen would become 1 if Yes answered. With false as the last
    // argument it does not.
    press("Yes");
    EXPECT_EQ(chosen, 0);
    press("No");
    pass(0.5f);
    EXPECT_FALSE(dialog());

    // Enter confirms nothing while it shrinks to a point, in which all buttons lie.
    scenes().showSelectDialog("", "", choose, nullptr);
    pass(0.5f);
    const Vec2 no = screenPoint(*dialog()->find("No"));
    Hand::press(1, no);
    pass(0.1f);
    Hand::lift(1, no);
    // Enter is pressed in each frame of the shrinking; one that got through would set chosen to 2.
    for (int i = 0; i < 20; ++i) {
        Hand::key(SDLK_RETURN);
        pass(0.02f);
    }
    EXPECT_EQ(chosen, 0);

    scenes().showSelectDialog("", "", choose, choose);
    press("No");
    pass(0.5f);
    EXPECT_EQ(chosen, 3);
    // With a callback for No the dialog stays open after it, and closing it is left to the caller.
    EXPECT_TRUE(dialog());
}

TEST_F(DialogsTest, ATextIsHandedOverAsItStands) {
    std::string text;
    scenes().ShowTextInputDialog("", "", "", "なまえ", 4, false,
        {nobody, [&](int, const std::string& entered) { text = entered; }}, nullptr, "リュカ");
    // Selecting all first makes the typed text replace the old one. Of its six characters the
    // limit of 4 keeps the blank and three more, and the leading blank is not trimmed.
    Hand::key(SDLK_a, KMOD_CTRL);
    Hand::type(" ルチカです");
    pass(0.1f);
    press("Yes");
    EXPECT_EQ(text, " ルチカ");
    EXPECT_EQ(dialog()->find("Yes")->position(), (Vec3{0, -162}));
    EXPECT_FALSE(dialog()->find("No")->isActive());
}

TEST_F(DialogsTest, ASceneChangeTakesTheDialogsAlong) {
    scenes().showSelectDialog("", "", {nobody, [](int) {}}, nullptr);
    open("main_inner");
    EXPECT_FALSE(dialog());
    bool isHidden = false;
    // The dialog went with its scene, so there is nothing to hide and the callback stays silent.
    scenes().hideSelectDialog(0, {nobody, [&] { isHidden = true; }});
    pass(0.5f);
    EXPECT_FALSE(isHidden);
}

} // namespace
