/*
 * Drives the download scene in a running game: one test flicks its row of cards by touch and lets
 * it go on by itself, the others open the scene with nothing to fetch and check where the player
 * ends up. Touches and pass() steer the game; positions, texts and the active scene tell the
 * result.
 */
#include "support/LocalServer.h"
#include "support/RunningGame.h"

#include "download/CDownloadManager.h"
#include "engine/scene/Written.h"
#include "toolkit/DataStore.h"

using namespace engine;

namespace {

using DownloadTest = RunningGame;

TEST_F(DownloadTest, TheCardsFollowAFlickSideways) {
    LocalServer server(folder / "server");
    server.order("delay 60000"); // the download lasts as long as the test
    const std::vector<Vel::DataRef> versions{Vel::C::makeDict("id", "1", "hash", "list")};
    open("download", sceneParams({{"AssetDownload", versions}}));
    const Object& card = *Scenes::active()->find("Canvas/info/Mask/chara3");

    const Vec2 from = screenPoint(card);
    const auto flick = [&](Vec2 way) {
        Hand::press(1, from);
        pass(0.1f);
        Hand::move(1, from + way);
        pass(0.1f);
        Hand::lift(1, from + way);
        pass(0.5f);
        return card.position().x;
    };
    EXPECT_EQ(flick({0, 100}), 0);
    EXPECT_EQ(flick({-100, 0}), -1024);

    // By themselves they go on twenty seconds later.
    const auto& shown = *Scenes::active()->getBelow<CDownloadManager>();
    size_t dots = 0;
    for (int second = 0; second < 15; ++second) {
        pass(1);
        dots = std::max(dots, shown.point->text->size());
    }
    EXPECT_EQ(dots, 3u);
    EXPECT_EQ(*shown.dlnum->text, "1/1");
    EXPECT_EQ(flick({100, 0}), 0);
    pass(15);
    // The flick has also begun the wait anew: 15 seconds had already gone by in the loop. With the
    // half second after the lift this is 15.5 seconds, still short of twenty; six more make 21.5,
    // and the card has moved on.
    EXPECT_EQ(card.position().x, 0);
    pass(6);
    EXPECT_EQ(card.position().x, 1024);
}

TEST_F(DownloadTest, LeadsBackToTheTitleWhenTheNextSceneCannotBeOpened) {
    addWritten(scenePath("main_inner"), "broken");
    open("download"); // with nothing to fetch
    ASSERT_TRUE(dialog());
    EXPECT_TRUE(dialog()->find("Message")->get<Text>()->text->ends_with("タイトルへ戻ります"));
    press("OK");
    pass(1.5f);
    EXPECT_EQ(activeScene(), "title");
    forgetWritten();
}

TEST_F(DownloadTest, LeadsToTheTitleWhichOffersAnInterruptedBattle) {
    CSave::I()->setPauseLog(Vel::C::makeDict("turn", 1));
    open("download"); // with nothing to fetch
    pass(3);
    EXPECT_EQ(activeScene(), "title");
}

} // namespace
