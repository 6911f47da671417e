/*
 * Checks the tutorial step that leaves a single button open to touch. The fixture sets the
 * tutorial flag before it opens the scene, clears the modal layer and asks the guide for its next
 * step. The tests then look at which object a press would reach, and at whether the flag moves on.
 */
#include "engine/touch/PointerTarget.h"
#include "engine/ui/Button.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

using engine::Object;

namespace {

struct GuideTest : RunningGame {
    // Past the story, to the step that lights the way to the gacha.
    void SetUp() override {
        RunningGame::SetUp();
        CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::GACHA_DRAW);
        open("main_inner", sceneParams({{"startActiveName", std::string("home")}}));
        overlay().Modal->destroyChildren();
        guide().send("ShowNext");
        pass(0.5f);
    }
    // The guide is the first child of the full-screen layer, so this may be called only after the
    // scene has been opened.
    static Object& guide() { return *overlay().FullScreen->child(0); }
    static bool isLit() { return guide().find("Overlay/OpenButton")->isActive(); }
};

} // namespace

TEST_F(GuideTest, OnlyTheLitButtonCanBeTouched) {
    ASSERT_TRUE(isLit());
    const Object* const lit = guide().find("Overlay/OpenButton");
    const Object* const gacha = overlay().Footer->find("home/gacha");
    // The guide's own button lies over the one in the footer and takes the press in its place.
    EXPECT_EQ(pressTargetOver(*gacha), lit);
    int others = 0;
    for (const auto* button : overlay().object().allBelow<engine::Button>()) {
        const Object& other = button->object();
        if (!other.isActive() || &other == lit || &other == gacha) continue;
        const Object* const touched = pressTargetOver(other);
        EXPECT_TRUE(!touched || touched == lit) << other.path() << " leads to " << touched->path();
        ++others;
    }
    // Makes sure that the loop has really compared buttons; with none found it would pass without
    // checking anything.
    EXPECT_GT(others, 10);
}

TEST_F(GuideTest, StaysAtTheStepWhenTheWayIsRefused) {
    // With the footer disabled the way cannot be taken. The flag must then stay, or the player
    // would skip the step without having done it.
    overlay().SetFooterDisabled();
    guide().send("Tap");
    pass(0.5f);
    EXPECT_EQ(CSave::I()->GetTutorialFlag(), TUTORIAL_FLAG::GACHA_DRAW);
    EXPECT_TRUE(isLit());

    overlay().SetFooterEnabled();
    guide().send("Tap");
    EXPECT_EQ(CSave::I()->GetTutorialFlag(), TUTORIAL_FLAG::GACHA_DRAW2);
}

TEST_F(GuideTest, AnUnknownStageLeadsToTheTitle) {
    CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG(50));
    open("tutorial");
    pass(2);
    EXPECT_EQ(activeScene(), "title");
}
