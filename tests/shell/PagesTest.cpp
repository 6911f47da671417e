#include "engine/Log.h"
#include "engine/World.h"
#include "engine/scene/Written.h"
#include "shell/dialogs/LWebViewObject.h"
#include "shell/scenes/CSceneManager.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(WebViewObjectTest, FillsItsRectangleOnScreensOfAnyShape) {
    using Margins = LWebViewObject::Margins;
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
    for (const char* message :
        {"WEB:https://a.invalid:8080/x", " web :https://a.invalid:8080/x", "7:https://a.invalid:8080/x"}) {
        opened.clear();
        scenes.GlobalAction(message);
        EXPECT_NE(opened.find("https://a.invalid:8080/x"), std::string::npos) << message;
    }
    opened.clear();
    for (const char* message : {"", "WEB", "BEW:https://a.invalid", "SHOP:1000", "MISSION:1", "99:1"})
        scenes.GlobalAction(message);
    EXPECT_EQ(opened, "");
    setLogSink({});
    World::clear();
    forgetWritten();
}
