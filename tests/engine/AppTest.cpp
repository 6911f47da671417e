/*
 * Runs the real application loop with small components that end it themselves, and checks the pace
 * of loading, the steps after a long frame, and requests still open when the window closes.
 */
#include "engine/App.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/net/Http.h"
#include "support/Host.h"

#include <SDL_events.h>
#include <SDL_timer.h>
#include <gtest/gtest.h>
#include <semaphore>

using namespace engine;

namespace {

void tellApp(SDL_EventType what) {
    SDL_Event event{};
    event.type = what;
    App::handle(event);
}

struct AppTest : testing::Test {
    Object& object = Object::create("object");
    AppTest() { tellApp(SDL_APP_DIDENTERFOREGROUND); } // the test before has closed it
    ~AppTest() override { World::clear(); }
};

struct Loader : Component {
    Routine load(int steps) {
        // As a local of the coroutine it lives across each co_await and ends with the routine, so
        // it covers all the steps.
        const App::Hurry hurry;
        while (steps-- > 0) co_await nextFrame();
        App::quit();
    }
};

struct Slow : Component {
    int frames = 0;
    float longest = 0;
    void frame() override {
        longest = std::max(longest, Time::frameStep());
        if (++frames == 5) SDL_Delay(100);
        if (frames == 20) App::quit();
    }
};

struct Keeper : Component {
    std::string url;
    bool isKept = false;
    void frame() override { tellApp(SDL_QUIT); }
    void paused(bool isPaused) override {
        const auto answered = [this](const HttpReply& reply) { isKept = reply.isOk(); };
        if (isPaused) Http::send({.url = url, .form = {{"deck", "1"}}}, then(answered));
    }
};

} // namespace

TEST_F(AppTest, LoadingTakesAStepAFrameButDoesNotWaitForTheScreen) {
    auto& loader = object.add<Loader>();
    const double begin = Time::sinceStart();
    loader.run(loader.load(600));
    App::run();
    EXPECT_LT(Time::sinceStart() - begin, 5) << "at 60 frames a second they take ten";
}

TEST_F(AppTest, TakesSeveralFramesForAPictureThatTookLong) {
    const auto& slow = object.add<Slow>();
    App::run();
    // Handed on in one step, the pause of 100 ms would make longest 0.1; the limit is about 0.026.
    EXPECT_LT(slow.longest, 1 / 39.f);
}

TEST_F(AppTest, WhatIsSentWhenTheWindowClosesArrivesAndNoDownloadHoldsItUp) {
    // Holds the answer to /pack back for up to two seconds, so the download is still open when the
    // loop ends. It stands before the server because the handler refers to it and must not outlive
    // it.
    std::counting_semaphore mayEnd(0);
    Host server;
    server.Get(
        "/pack", [&](const auto&, auto&) { std::ignore = mayEnd.try_acquire_for(std::chrono::seconds(2)); });
    server.Post(
        "/keep", [](const auto&, auto&) { std::this_thread::sleep_for(std::chrono::milliseconds(50)); });
    const std::string url = server.open();
    const auto download = Http::send({.url = url + "pack"}, nullptr);
    auto& keeper = object.add<Keeper>();
    keeper.url = url + "keep";
    App::run();
    EXPECT_TRUE(keeper.isKept);
    EXPECT_FALSE(download->isDone());
    mayEnd.release();
}
