#include "engine/App.h"
#include "engine/Time.h"
#include "engine/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Loader : Component {
    Routine load(int steps) {
        const App::Hurry hurry;
        while (steps-- > 0) co_await nextFrame();
        App::quit();
    }
};

} // namespace

TEST(AppTest, LoadingTakesAStepAFrameButDoesNotWaitForTheScreen) {
    Loader& loader = Object::create("loader").add<Loader>();
    const double begin = Time::sinceStart();
    loader.run(loader.load(600));
    App::run();
    EXPECT_LT(Time::sinceStart() - begin, 5) << "at 60 frames a second they take ten";
    World::clear();
}
