/*
 * Pins down on which tick action nodes start, take effect and end, and what they do to their
 * objects. The fixture adds a runner to an object, and tests hand it nodes, advance the world
 * frame by frame and compare positions, texts or the ticks on which a callback noted itself. With
 * the usual quarter of a second a frame, values come out at simple fractions. Game timing rests on
 * these counts, so a changed number here means that sequences last longer or shorter.
 */
#include "toolkit/action/Action.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "toolkit/Maths.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <gtest/gtest.h>

using namespace Vel;
using engine::Arrivals;
using engine::nobody;
using engine::Object;
using engine::Vec3;
using engine::World;

namespace {

// Note is listed in REFLECT so that SendMessage can reach it by its name; the value it was sent is
// kept for the test.
class Runner : public Action {
public:
    int sent = 0;
    void Note(int value) { sent = value; }
    REFLECT(Runner, Note)
};

// A started runner, whose ticks are counted from 1 on.
class ActionTest : public ::testing::Test {
protected:
    ActionTest() : object(Object::create("runner")), runner(object.add<Runner>()) { World::frame(0); }
    ~ActionTest() override { World::clear(); }

    // Counts before the frame runs, so a callback inside it sees the number of its own tick,
    // beginning with 1.
    void tick(float seconds = 0.25f) {
        ++now;
        World::frame(seconds);
    }
    void ticks(int count) {
        while (count-- > 0) tick();
    }
    // The tick on which the node ends.
    int endOf(const NodeRef& node) {
        runner.runAction(node);
        // Counting begins anew with the node, so noted ticks are relative to its start. A node
        // that never ends gives 100 instead of hanging the test.
        for (now = 0; !node->isEnd() && now < 100;) tick();
        return now;
    }
    NodeRef note() {
        return Callback::create(nobody, [this] { noted.push_back(now); });
    }

    // Declared before runner, because members are initialised in this order and the runner is
    // added to this object. Both belong to the world.
    Object& object;
    Runner& runner;
    int now = 0;
    std::vector<int> noted; // ticks on which a note ran
    using Ticks = std::vector<int>;
};

} // namespace

TEST_F(ActionTest, TweenKeepsItsTicks) {
    const NodeRef move = MoveTo::create(&object, {100, 0}, 0.5f);
    runner.runAction(move);
    object.setPosition({20, 0}); // it starts from where the object is then
    // The first tick only takes the start, 20. The next two cover a quarter of a second each, half
    // of the 80 to go, and the fourth ends the node.
    const float expected[] = {20, 60, 100, 100};
    for (const float x : expected) {
        EXPECT_FALSE(move->isEnd());
        tick();
        EXPECT_EQ(object.position().x, x);
    }
    EXPECT_TRUE(move->isEnd());
    // One reference is held here and one by the runner, which lets go of an ended node only on the
    // following tick.
    EXPECT_EQ(move.use_count(), 2);
    tick();
    EXPECT_EQ(move.use_count(), 1);
}

// The counts fit one rule: each child costs its own ticks plus one, and the sequence or repeat one
// more to end. Two waits of 2 ticks make 3 + 3 + 1 = 7, two notes of 1 tick make 2 + 2 + 1 = 5. A
// null child costs nothing.
TEST_F(ActionTest, CompositesEndOnTheirTicks) {
    EXPECT_EQ(endOf(Wait::create(0)), 2);
    EXPECT_EQ(endOf(Sequence::create()), 1);
    EXPECT_EQ(endOf(Sequence::create({Wait::create(0), nullptr, Wait::create(0)})), 7);
    EXPECT_EQ(endOf(Spawn::create({Wait::create(0), Wait::create(1)})), endOf(Wait::create(1)) + 1);
    EXPECT_EQ(endOf(Sequence::create({note(), note()})), 5);
    EXPECT_EQ(noted, (Ticks{1, 3}));
    noted.clear();
    EXPECT_EQ(endOf(Repeat::create(note(), 2)), 5);
    EXPECT_EQ(noted, (Ticks{1, 3}));
    noted.clear();

    // Restarted by its sequence, a finished repeat does not run again.
    EXPECT_EQ(endOf(Repeat::create(Sequence::create({Repeat::create(note(), 1), Wait::create(0)}), 2)), 17);
    // The 17 ticks show it as well. The first round takes 4 for the inner repeat, 3 for the wait
    // and 1 to end, so 8; in the second the finished repeat takes only 2, so 6. With one tick
    // after each round and one at the end that is 9 + 7 + 1.
    EXPECT_EQ(noted, (Ticks{1}));
}

TEST_F(ActionTest, LastsAsLongOnAFasterDisplay) {
    const auto play = [&](int framesATick) {
        object.setPosition({});
        const auto step = [&] { return MoveBy::create(&object, {10, 0}, 0.05f); };
        const NodeRef steps = Sequence::create(
            {step(), note(), Repeat::create(Spawn::create({step(), Wait::create(0.1f)}), 2)});
        runner.runAction(steps);
        noted.clear();
        std::vector<float> places; // after each tick
        // The place is stored in the loop's last part, after all frames of the tick, so both runs
        // are compared at the same moments.
        for (now = 0; !steps->isEnd() && now < 100; places.push_back(object.position().x)) {
            ++now;
            for (int i = 0; i < framesATick; ++i) World::frame(1 / 60.f / float(framesATick));
        }
        return std::pair(noted, places);
    };
    const auto [notes, places] = play(1);
    const auto [sameNotes, samePlaces] = play(2);
    EXPECT_EQ(sameNotes, notes);
    // Has to hold before the loop below, which uses the same index for both lists.
    ASSERT_EQ(samePlaces.size(), places.size());
    for (size_t i = 0; i < places.size(); ++i) EXPECT_NEAR(samePlaces[i], places[i], 0.001f) << i;

    object.setPosition({});
    runner.runAction(Sequence::create({MoveBy::create(&object, {12, 0}, 0.1f)}));
    // 12 in 0.1 seconds is 1 for each frame of 1/120 second. The first two frames make up the
    // starting tick, in which nothing moves yet.
    for (const float x : {0, 0, 1, 2, 3}) { // between the ticks, too
        World::frame(1 / 120.f);
        EXPECT_NEAR(object.position().x, x, 0.001f);
    }
}

// Of the three ticks the first takes the start and two move by 25 each. The id stops the endless
// repeat along with the tween inside it.
TEST_F(ActionTest, StoppedTweenStaysHalfWay) {
    const int id = runner.runAction(Repeat::create(MoveBy::create(&object, {100, 0}, 1)));
    ticks(3);
    runner.stopAction(id);
    ticks(3);
    EXPECT_EQ(object.position().x, 50);
}

TEST_F(ActionTest, ATweenWaitsUntilItsObjectIsSeen) {
    Arrivals::note(object, true);
    Arrivals::miss(object);
    Arrivals::endFrame();
    runner.runAction(MoveTo::create(&object, {100, 0}, 0.5f));
    ticks(5);
    EXPECT_EQ(object.position().x, 0);
    Arrivals::endFrame();
    tick();
    // 50 and not 0: the start was already taken while the tween waited, so the first tick after
    // the arrival moves it at once.
    EXPECT_EQ(object.position().x, 50);
}

TEST_F(ActionTest, NodesAddedInATickWaitForTheNext) {
    runner.runAction(Callback::create(nobody, [this] { runner.runAction(note()); }));
    ticks(3);
    EXPECT_EQ(noted, (Ticks{2}));

    std::vector<int> ids{7};
    runner.runActions({note(), nullptr, note()}, ids);
    // The 7 stays in front, the two notes append their ids and the null adds none. Both notes then
    // run side by side on tick 4.
    EXPECT_EQ(ids.size(), 3u);
    EXPECT_EQ(runner.runAction(nullptr), 0);
    ticks(3);
    EXPECT_EQ(noted, (Ticks{2, 4, 4}));
}

// A second runner is added because the fixture's own has already had its first frame. Its note
// runs on tick 4, the first one with the object active.
TEST_F(ActionTest, NodesWaitForTheFirstFrame) {
    object.setActive(false);
    object.add<Runner>().runAction(note());
    ticks(3);
    object.setActive(true);
    ticks(2);
    EXPECT_EQ(noted, (Ticks{4}));
}

TEST_F(ActionTest, FailingNodeIsTriedAgainAndLoggedOnce) {
    std::vector<std::string> lines;
    const auto before =
        engine::setLogSink([&](engine::LogLevel, std::string_view line) { lines.emplace_back(line); });
    runner.runAction(note());
    runner.runAction(Callback::create(nobody, [this] {
        if (now < 3) throw std::runtime_error("too early");
        noted.push_back(now);
    }));
    ticks(5);
    // The sink writes to the local list, so it must be replaced before an ASSERT can leave the
    // test.
    engine::setLogSink(before);
    EXPECT_EQ(noted, (Ticks{1, 3}));
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("too early"), std::string::npos);
}

// The first four nodes lose their target before their first tick. The callback then destroys the
// runner's own object while the runner is ticking, so object and runner must not be touched after
// that.
TEST_F(ActionTest, SurvivesWhatItsNodesDestroy) {
    Object& other = Object::create("other");
    runner.runAction(Spawn::create({MoveTo::create(&other, {1, 1}, 1), FadeTo::create(&other, 0, 1),
        SetActive::create(&other, false), SendMessage::create(&other, "Note")}));
    other.destroy();
    runner.runAction(Callback::create(&runner, [this] {
        noted.push_back(now);
        object.destroy();
    }));
    ticks(3);
    EXPECT_EQ(noted, (Ticks{1}));
    EXPECT_EQ(engine::Living::deadCount(), 0u);
}

TEST_F(ActionTest, StepsReachTheirObjects) {
    runner.runAction(SendMessage::create(&object, "Note", 5));
    const NodeRef off = SetActive::create(&object, false);
    off->setLateTick(true);
    runner.runAction(off);
    tick();
    EXPECT_EQ(runner.sent, 5);
    EXPECT_FALSE(object.isActive());
}

// Both moves add their share to the position instead of setting it, so they end at the sum even
// with eases that overshoot. The turn changes z alone.
TEST_F(ActionTest, ByNodesComposeAndTurnsKeepOtherAxes) {
    object.setRotation({10, 20, 30});
    runner.runAction(MoveBy::create(&object, {100, 0}, 0.5f, Ease::BACK_OUT));
    runner.runAction(MoveBy::create(&object, {0, 50}, 1, Ease::ELASTIC_OUT));
    runner.runAction(RotateTo::create(&object, 90, 0.5f));
    ticks(8);
    EXPECT_NEAR(object.position().x, 100, 1e-3);
    EXPECT_NEAR(object.position().y, 50, 1e-3);
    EXPECT_EQ(object.rotation(), (Vec3{10, 20, 90}));
}

TEST_F(ActionTest, FadesTheFirstThingItFinds) {
    auto& sprite = object.add<engine::SpriteRenderer>();
    sprite.color = engine::Color{1, 0.5f, 0, 1};
    runner.runAction(FadeTo::create(&object, 0, 0.5f));
    ticks(2);
    EXPECT_EQ(*sprite.color, (engine::Color{1, 0.5f, 0, 0.5f}));
    // Lets the first fade finish before the group is added. From then on the group is what fades,
    // and the sprite keeps its 0.
    ticks(3);

    auto& group = object.add<engine::CanvasGroup>();
    runner.runAction(FadeTo::create(&object, 0.25f, 0));
    ticks(2);
    EXPECT_EQ(group.alpha, 0.25f);
    EXPECT_EQ(sprite.color->a, 0);
}

TEST_F(ActionTest, CountsInATextAndShakesInPlace) {
    auto& text = object.add<engine::Text>();
    runner.runAction(NumberTo::create(&object, 0, 2000, 0.5f, "#,0"));
    runner.runAction(Quake::create(&object, Quake::PATTERN::HORIZON, 10, 10, 0.3f));
    tick();
    EXPECT_EQ(*text.text, "0");
    tick();
    EXPECT_EQ(*text.text, "1,000");
    EXPECT_NE(object.position().x, 0);
    EXPECT_EQ(object.position().y, 0);
    ticks(3);
    EXPECT_EQ(*text.text, "2,000");
    EXPECT_EQ(object.position(), Vec3());

    // A float can't hold 123,456,789 exactly, so this fails if the end value passes through one.
    runner.runAction(NumberTo::create(&object, 2000, 123'456'789, 0.5f, "#,0"));
    ticks(5);
    EXPECT_EQ(*text.text, "123,456,789");
}

// A value without the attribute asked for gives an empty text. Playing a sound ends on its first
// tick and doesn't hold up a sequence for the sound's length.
TEST_F(ActionTest, SoundsHaveTheirFiles) {
    EXPECT_EQ(EnumExtend::GetAttributeString<FileNameAttribute>(Audio::SE::MONEY), "SE006");
    EXPECT_EQ(EnumExtend::GetAttributeString<FileNameAttribute>(Audio::SE::SE_NUM), "");
    EXPECT_EQ(EnumExtend::GetAttributeString<EnumValueAttribute>(Audio::SE::MONEY), "");
    EXPECT_EQ(endOf(PlaySE::create(Audio::SE::OK)), 1);
}
