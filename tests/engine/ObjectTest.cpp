/*
 * Takes objects and components through their lives and checks the order of hooks, references to
 * destroyed things, coroutines, calls by name and layout, then JSON errors and enumeration names.
 * Witness writes its hooks and operations into the shared list calls, and take() empties it, so a
 * check sees what happened since the last take(). World::frame() drives both hooks and routines,
 * and the world is cleared after each test of the fixture.
 */
#include "engine/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::vector<std::string> calls;

class Witness : public Component {
public:
    std::string label;
    Event<int> picked;
    Ref<Object> friendly;

    void created() override { note("created"); }
    void shown() override { note("shown"); }
    void start() override { note("start"); }
    void frame() override { note("frame"); }
    void lateFrame() override { note("late"); }
    void hidden() override { note("hidden"); }
    void destroyed() override { note("destroyed"); }
    void Pick(int number) { note("pick" + std::to_string(number)); }
    void Close() { note("close"); }
    void Keep(const Value& any) { note(any.type() == typeid(Vec2) ? "keep a point" : "keep"); }
    void note(const std::string& what) { calls.push_back(object().name() + "." + what); }

    REFLECT(Witness, label, picked, friendly, Pick, Close, Keep)
};

class Faulty : public Component {
public:
    void frame() override { throw std::runtime_error("broken"); }
    REFLECT(Faulty)
};

class ObjectTest : public ::testing::Test {
protected:
    void SetUp() override { calls.clear(); }
    void TearDown() override { World::clear(); }
    std::vector<std::string> take() { return std::exchange(calls, {}); }
    using Calls = std::vector<std::string>;
};

TEST_F(ObjectTest, HooksComeInOrderAndOnlyToActiveObjects) {
    Object& parent = Object::create("a");
    parent.setActive(false);
    Object& child = Object::create("b", &parent);
    parent.add<Witness>();
    child.add<Witness>();
    World::frame(0.1f);
    // Nothing has been active yet, so not even created has come; it waits for the first
    // activation.
    EXPECT_EQ(take(), Calls{});

    parent.setActive(true);
    EXPECT_EQ(take(), (Calls{"a.created", "a.shown", "b.created", "b.shown"}));
    World::frame(0.1f);
    // The frame goes hook by hook through the tree, not object by object: both starts, then both
    // frames, then both late ones.
    EXPECT_EQ(take(), (Calls{"a.start", "b.start", "a.frame", "b.frame", "a.late", "b.late"}));

    EXPECT_EQ(Object::findAnywhere("a/b"), &child);
    child.setActive(false);
    EXPECT_FALSE(Object::findAnywhere("a/b"));
    World::frame(0.1f);
    EXPECT_EQ(take(), (Calls{"b.hidden", "a.frame", "a.late"}));
    parent.destroy();
    // Children go first. The child gets no second hidden because it was switched off before, while
    // the parent was still shown and gets both.
    EXPECT_EQ(take(), (Calls{"b.destroyed", "a.hidden", "a.destroyed"}));
}

TEST_F(ObjectTest, ReferencesToTheDestroyedReadNoneWhileCallbacksKeepTheirOwner) {
    Object& object = Object::create("a");
    auto& witness = object.add<Witness>();
    const Ref<Witness> ref(&witness);
    int result = 0;
    Callback<void(int)> callback(&witness, [&result, self = &witness](int code) {
        result = code;
        self->note("answered"); // its memory is still there
        // This must do nothing on a destroyed object: the list below has a.answered but no
        // a.shown.
        self->object().setActive(true);
    });
    object.destroy();
    EXPECT_FALSE(ref);
    World::frame(0.1f);
    take();
    callback(7);
    EXPECT_EQ(result, 7);
    EXPECT_EQ(take(), (Calls{"a.answered"}));
    // The callback was what kept the component's memory. Once it lets go, the next frame can free
    // it and the count falls to zero.
    callback = nullptr;
    World::frame(0.1f);
    EXPECT_EQ(Living::deadCount(), 0u);
}

TEST_F(ObjectTest, OneFailureDoesNotStopTheFrame) {
    std::string logged;
    setLogSink([&](LogLevel, std::string_view line) { logged += line; });
    Object::create("bad").add<Faulty>();
    Object::create("good").add<Witness>();
    World::frame(0.1f);
    setLogSink(nullptr);
    EXPECT_EQ(logged, "bad, Faulty.frame: broken");
    // The good object was made after the bad one, so its late hook shows that the frame went on
    // past the exception.
    EXPECT_EQ(take().back(), "good.late");
}

Routine countFrames(int* count) {
    ++*count;
    co_await nextFrame();
    ++*count;
    co_await seconds(0.25f);
    ++*count;
}

Routine countTwice(int* count) {
    Routine counting = countFrames(count);
    co_await counting;
    *count += 10;
}

TEST_F(ObjectTest, RoutinesGoOnWithTheFramesAndEndWithTheirObject) {
    Object& object = Object::create("a");
    auto& witness = object.add<Witness>();
    int count = 0;
    witness.run(countTwice(&count));
    // A routine runs up to its first co_await within run(), before any frame.
    EXPECT_EQ(count, 1);
    World::frame(0.1f);
    EXPECT_EQ(count, 2);
    World::frame(0.1f);
    World::frame(0.1f);
    EXPECT_EQ(count, 2);
    World::frame(0.1f);
    // The wait of 0.25 seconds began in the first frame. Two more frames make 0.2, the fourth
    // brings 0.3 and ends it: count becomes 3, and the outer routine adds its 10 in the same
    // frame.
    EXPECT_EQ(count, 13);

    witness.run(countFrames(&count));
    object.setActive(false);
    object.setActive(true);
    World::frame(0.1f);
    // run() made it 14 at once. Switching the object off ended the routine, so switching it on
    // again does not bring it back and the frame adds nothing.
    EXPECT_EQ(count, 14);
}

Routine failLater(int* count) {
    co_await nextFrame();
    ++*count;
    throw std::runtime_error("broken");
}

Routine catchInner(int* count) {
    Routine failing = failLater(count);
    try {
        co_await failing;
    } catch (const std::runtime_error&) {
        *count += 10;
    }
}

TEST_F(ObjectTest, RoutinesCatchWhatTheOnesTheyAwaitThrow) {
    int count = 0;
    Object::create("a").add<Witness>().run(catchInner(&count));
    World::frame(0.1f);
    // The inner routine adds 1 and throws in the first frame; the exception comes out of the
    // co_await, where the handler adds 10.
    EXPECT_EQ(count, 11);
}

Routine startAnother(Witness* witness, int* count) {
    co_await nextFrame();
    witness->run(countFrames(count));
}

TEST_F(ObjectTest, RoutinesStepOnceAFrameWhoeverStartedOrStoppedThem) {
    auto& first = Object::create("a").add<Witness>();
    auto& second = Object::create("b").add<Witness>();
    int count = 0;
    // The lambda captures nothing, so its coroutine may live on after the lambda object is gone.
    first.run([]() -> Routine { co_await nextFrame(); }());
    second.run(startAnother(&first, &count)); // when the only routine of the first has just ended
    World::frame(0.3f);
    // The new routine counted 1 when it was started in the middle of this frame, and must not be
    // stepped again before the next.
    EXPECT_EQ(count, 1);
    World::frame(0.3f);
    EXPECT_EQ(count, 2);

    first.stopRoutines();
    first.run(countFrames(&count));
    World::frame(0.1f);
    // The new routine adds one when started and one in the frame, 2 + 1 + 1; the stopped one adds
    // nothing.
    EXPECT_EQ(count, 4);
}

// Does what it is given in one of its hooks.
class Meddler : public Component {
public:
    std::function<void(Meddler&)> whenCreated, whenHidden, whenDestroyed;
    void created() override { call(whenCreated); }
    void hidden() override { call(whenHidden); }
    void destroyed() override { call(whenDestroyed); }

private:
    void call(const std::function<void(Meddler&)>& step) {
        if (step) step(*this);
    }
};

TEST_F(ObjectTest, HooksMayChangeTheirOwnObject) {
    Object& parent = Object::create("parent");
    Object& object = Object::create("a", &parent);
    object.setActive(false);
    auto& meddler = object.add<Meddler>();
    object.add<Witness>();
    meddler.whenCreated = [](Meddler& self) {
        self.object().add<Witness>();
        self.destroy();
    };
    object.setActive(true);
    // One pair comes from the Witness that was there before, the other from the one added while
    // the hooks were being called. The meddler's own end must not make the walk skip or repeat
    // either.
    EXPECT_EQ(take(), (Calls{"a.created", "a.shown", "a.created", "a.shown"}));

    auto& last = object.add<Meddler>();
    last.whenHidden = [](Meddler& self) { self.object().destroy(); };
    last.whenDestroyed = [](Meddler& self) {
        Object::create("late", &self.object()).add<Witness>();
        self.object().parent()->destroy();
    };
    const Ref<Object> above(&parent);
    object.destroy();
    EXPECT_FALSE(above);
    // The object is destroyed from outside, again from its own hidden hook, and with its parent
    // from its destroyed hook. The child made in between is still told exactly once.
    EXPECT_EQ(std::ranges::count(take(), "late.destroyed"), 1);
    World::frame(0.1f);
    EXPECT_EQ(take(), Calls{});
    EXPECT_EQ(Living::deadCount(), 0u);
}

TEST_F(ObjectTest, WhatIsBuiltOnTheDestroyedIsDestroyedToo) {
    const Ref<Witness> gone(&Object::create("a").add<Witness>());
    Object& object = gone->object();
    object.destroy();
    take();
    // Until the next frame the destroyed object's memory remains, so it can still be built upon.
    // The child gets no created or shown, yet its components can be used until then.
    Object& child = Object::create("b", &object);
    child.add<Witness>().note("used");
    EXPECT_TRUE(child.get<Witness>());
    // An empty reference throws before note() is entered, so nothing is added to the list.
    EXPECT_THROW(gone->note("never"), std::logic_error);
    World::frame(0.1f);
    EXPECT_EQ(take(), (Calls{"b.used"}));
    EXPECT_EQ(Living::deadCount(), 0u);
}

TEST_F(ObjectTest, HandlersAndMessagesFindOperationsByName) {
    Object& list = Object::create("list");
    Object& row = Object::create("row", &list);
    list.add<Witness>();
    take();
    EXPECT_TRUE(row.sendUp("Pick", 3));
    // Arguments are converted to what the operation takes: the text "4" becomes 4. Close below
    // takes none, so the 1 is dropped.
    EXPECT_TRUE(row.sendUp("Pick", std::string("4")));
    EXPECT_TRUE(list.send("Close", 1));
    EXPECT_TRUE(row.sendUp("Keep", Vec2{1, 2}));
    EXPECT_FALSE(row.sendUp("Unknown"));
    EXPECT_EQ(take(), (Calls{"list.pick3", "list.pick4", "list.close", "list.keep a point"}));

    std::string logged;
    setLogSink([&](LogLevel, std::string_view line) { logged += line; });
    EXPECT_FALSE(row.sendUp("Pick", std::string("four")));
    setLogSink(nullptr);
    EXPECT_NE(logged.find("Witness.Pick"), logged.npos);

    auto& button = row.add<Witness>();
    FieldReader reader(row);
    readField(Json("list:Witness.Pick 5"), button.picked, reader);
    readField(Json("row"), button.friendly, reader);
    reader.finish();
    take();
    // The argument in the handler's text wins: Pick gets 5, not the 1 given here.
    button.picked(1);
    EXPECT_EQ(take(), (Calls{"list.pick5"}));
    EXPECT_EQ(button.friendly, &row);
}

TEST_F(ObjectTest, PlacesFollowAnchorsPivotsAndTurns) {
    Object& panel = Object::create("panel");
    panel.setSize({200, 100});
    panel.setPosition({10, 0});
    Object& corner = Object::create("corner", &panel);
    corner.setAnchors({1, 1}, {1, 1});
    corner.setPosition({-5, -5});
    // The panel's upper right corner is at (10 + 100, 50); 5 less each way gives (105, 45).
    EXPECT_EQ(corner.worldPosition(), (Vec3{105, 45}));

    Object& bar = Object::create("bar", &panel);
    bar.setAnchors({0, 0}, {1, 0});
    bar.setSize({180, 20});
    panel.setSize({300, 100});
    // Stretched from edge to edge, the bar keeps its difference to the panel: 180 in 200 is 20
    // less, so 280 in 300.
    EXPECT_EQ(bar.size(), (Vec2{280, 20}));
    EXPECT_EQ(corner.worldPosition(), (Vec3{155, 45}));

    panel.setRotation({0, 180, 0}); // seen from behind
    // The half turn mirrors the offset of 145 from the panel's middle at 10: 10 - 145 = -135.
    EXPECT_NEAR(corner.worldPosition().x, -135, 0.01f);
}

TEST(JsonTest, BrokenFilesNameTheLine) {
    const std::vector<std::pair<std::string, std::string>> cases{{"{\n \"a\": 1,\n}", "line 3"},
        {"{\n \"a\": [1, 2\n}", "line 3"}, {"{\n \"a\": \"b\"\n \"c\": 1}", "line 3"},
        {"{\n \"a\": [1 2],\n \"b\": 2\n}", "line 2"}, {"{\n \"a\": 1,\n \"b\" 2\n}", "line 3"},
        {"{\n \"a\": 1,\n b: 2\n}", "line 3"}, {"{\n \"a\": tru,\n \"b\": 2\n}", "line 2"},
        {"{\n \"a: 1,\n \"b\": 2,\n \"c\": 3\n}", "line 2"}, {"{\n \"a\": 1 } }\n\n", "line 2"},
        {"{\n \"a\": {\n \"b\": 2 }\n", "line 4"}, {"", "line 1"}};
    for (const auto& [text, place] : cases) {
        try {
            Json::parse(text);
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& e) {
            EXPECT_TRUE(std::string(e.what()).starts_with(place)) << e.what();
        }
    }
}

enum class Fruit { APPLE = 1, PEAR = 5 };
REFLECT_ENUM(Fruit, APPLE, PEAR)

TEST(ReflectTest, EnumerationsHaveNames) {
    EXPECT_EQ(enumName(Fruit::PEAR), "PEAR");
    EXPECT_EQ(enumValue<Fruit>("pear"), std::nullopt);
    EXPECT_EQ(enumValue<Fruit>("pear", Case::Ignored), Fruit::PEAR);
    EXPECT_EQ(enumValue<Fruit>("5"), Fruit::PEAR);
}

} // namespace
