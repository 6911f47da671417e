/*
 * Checks how a web page shown inside the game is placed on the screen, how its text messages
 * become actions, and when it may send them. The first two tests call the code directly. The last
 * one opens a page in a running game and takes a logged error as the sign that a message got
 * through.
 */
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/scene/Written.h"
#include "shell/dialogs/LWebViewObject.h"
#include "shell/scenes/CSceneManager.h"
#include "support/RunningGame.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(WebViewObjectTest, FillsItsRectangleOnScreensOfAnyShape) {
    using Margins = LWebViewObject::Margins;
    // The area is centred on the screen with y upwards, in units of which 750 by 1334 must fit;
    // the margins are left, top, right and bottom in device pixels. For 1125 by 2436 the scale is
    // the smaller of 1.5 and 1.83, so the left margin is 562.5 - 350 * 1.5 = 37.5, rounded to 38.
    const auto fit = [](Rect area, Vec2 device) { return LWebViewObject::fit(area, device); };
    EXPECT_EQ(fit({-350, -500, 700, 1000}, {750, 1334}), (Margins{25, 167, 25, 167}));
    EXPECT_EQ(fit({-350, -500, 700, 1000}, {1125, 2436}), (Margins{38, 468, 38, 468}));
    // In the upper half: near the top, far from the bottom.
    EXPECT_EQ(fit({-375, 0, 750, 600}, {750, 1334}), (Margins{0, 67, 0, 667}));
    EXPECT_EQ(fit({-375, -667, 750, 1334}, {1334, 1334}), (Margins{292, 0, 292, 0}));
}

// A page's messages, and what the browser then opens.
TEST(GlobalActionTest, ReadsWhatPagesAskFor) {
    addWritten("scenes/overlay.json", "{}");
    auto& scenes = Object::create("scenes").add<CSceneManager>();
    std::string opened;
    setLogSink([&](LogLevel, std::string_view line) { opened += line; });
    // One action in three spellings: its name, the name in lower case with blanks around it, and
    // its number.
    for (const char* message :
        {"WEB:https://a.invalid:8080/x", " web :https://a.invalid:8080/x", "7:https://a.invalid:8080/x"}) {
        opened.clear();
        const auto asked = CSceneManager::readAction(message);
        ASSERT_TRUE(asked) << message;
        scenes.GlobalAction(asked->first, asked->second);
        EXPECT_NE(opened.find("https://a.invalid:8080/x"), std::string::npos) << message;
    }
    opened.clear();
    for (const char* message : {"", "WEB", "BEW:https://a.invalid", "SHOP:1000", "MISSION:1", "99:1"})
        if (const auto asked = CSceneManager::readAction(message))
            scenes.GlobalAction(asked->first, asked->second);
    EXPECT_EQ(opened, "");
    // The sink refers to the local string, so it is taken out before that string ends.
    setLogSink({});
    World::clear();
    forgetWritten();
}

struct WebPopupTest : RunningGame {};

TEST_F(WebPopupTest, APageOpensOneThingForEachTouch) {
    scenes().ShowWebviewDialog("about:blank", "");
    auto& page = *overlay().Modal->getBelow<LWebViewObject>();
    const auto ask = [&] {
        errors.clear();
        page.message("WEB:nowhere");
        return !errors.empty(); // the browser refuses it
    };
    EXPECT_FALSE(ask());
    for (int i = 0; i < 2; ++i) {
        // A touch pays for one message: the first ask() after it gets through and the second does
        // not.
        page.pointerDown({});
        EXPECT_TRUE(ask());
        EXPECT_FALSE(ask());
    }
}
