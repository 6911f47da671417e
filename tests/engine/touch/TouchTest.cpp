/*
 * Sends fingers, mouse, wheel, keys and window events into the engine and checks what the objects
 * under them are told. Hand and App::handle bring input in, and nothing is reported until a frame
 * takes it up. Some tests call Input::beginFrame to see the pointer's state itself, others run
 * App::frame so that the components get their calls. Those append to events, so the compared text
 * also fixes the order of the calls. The last test asks BoxCollider directly, without any input.
 */
#include "engine/App.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/steps/Hand.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Input.h"
#include "engine/touch/PointerTarget.h"

#include <SDL_events.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string events;

class Pressed : public Component, public PressTarget {
public:
    void tell(const char* what) { events += object().name() + " " + what + ";"; }
    void pointerDown(const PointerEvent&) override { tell("down"); }
    void pointerUp(const PointerEvent&) override { tell("up"); }
    void pointerClick(const PointerEvent&) override { tell("click"); }
    void pointerLeave(const PointerEvent&) override { tell("leave"); }
    void submit() override { tell("submit"); }
};
class Dragged : public Component, public DragTarget {
public:
    // Names the object that held the press when the drag began, which may be a child of the one
    // dragged.
    void dragBegin(const PointerEvent& event) override {
        events += "begin on " + (event.pressed ? event.pressed->name() : "nothing") + ";";
    }
    // Adds up the movements, so a step that is lost or told twice shows in the sum.
    void drag(const PointerEvent& event) override { moved = moved + event.movement; }
    void dragEnd(const PointerEvent&) override { events += "end;"; }
    Vec2 moved;
};

class Turned : public Component, public WheelTarget {
public:
    void wheel(const PointerEvent&, float) override { events += object().name() + " turned;"; }
};

// Fingers come in shares of the screen.
Vec2 rounded(Vec2 point) {
    return {std::round(point.x), std::round(point.y)};
}

// A canvas of the design's size: screen points are design pixels from the lower left.
class TouchTest : public testing::Test {
protected:
    TouchTest() : canvas(Object::create("canvas")) {
        // Input and events outlast a single test, so fingers or reports left by the one before are
        // dropped here.
        Input::reset();
        events.clear();
        canvas.add<Canvas>();
    }
    ~TouchTest() override { World::clear(); }

    // Takes the centre as a screen point and turns it into a place relative to the parent. With
    // the design at 750 by 1334, {200, 200} becomes (-175, -467) on the canvas, and (0, 0) in a
    // parent that stands at the same point. The box reaches 50 to each side.
    Object& box(const char* name, Vec2 screen, Object& parent) {
        Object& object = Object::create(name, &parent);
        object.setPosition(screen - Canvas::design * 0.5f - parent.worldPosition().xy());
        object.setSize({100, 100});
        object.add<Image>();
        return object;
    }
    static void frame() { App::frame(0.1f); }
    // Needs at least one point, since the first is read for the press. Each point gets a frame and
    // the lift one more, so a single point is a tap over two frames.
    static void touch(std::initializer_list<Vec2> way) {
        Hand::press(1, *way.begin());
        for (const Vec2 point : way) {
            Hand::move(1, point);
            frame();
        }
        Hand::lift(1, *(way.end() - 1));
        frame();
    }

    Object& canvas;
};

TEST_F(TouchTest, ShowsAQuickTapInTwoFrames) {
    Hand::press(1, {5, 6});
    Hand::lift(1, {5, 6});
    Hand::press(1, {7, 8});
    // All three inputs are waiting by now. A press and its release in the same frame would hide
    // the tap, so each beginFrame goes only as far as the next change: press, release, second
    // press.
    Input::beginFrame();
    EXPECT_TRUE(Input::pointer().pressed && !Input::pointer().released);
    EXPECT_TRUE(Input::touches().at(0).began);
    Input::beginFrame();
    EXPECT_TRUE(Input::pointer().released && !Input::pointer().pressed);
    EXPECT_TRUE(Input::touches().empty());
    Input::beginFrame();
    EXPECT_TRUE(Input::pointer().pressed);
    EXPECT_EQ(rounded(Input::pointer().position), (Vec2{7, 8}));
}

TEST_F(TouchTest, SpreadsAWayOverTheFramesUntilThePicture) {
    Hand::press(1, {0, 0});
    Input::beginFrame();
    // Six moves wait for three frames. The argument of beginFrame counts the frames left including
    // this one, so each takes a third: 20, 40 and 60.
    for (const float x : {10.f, 20.f, 30.f, 40.f, 50.f, 60.f}) Hand::move(1, {x, 0});
    for (const int left : {3, 2, 1}) {
        Input::beginFrame(left);
        EXPECT_EQ(rounded(Input::pointer().position).x, 80 - 20 * float(left));
    }
}

TEST_F(TouchTest, TheWheelTurnsWhatThePointerHasComeTo) {
    box("left", {200, 200}, canvas).add<Turned>();
    box("right", {500, 200}, canvas).add<Turned>();
    // Turning by 0 just brings the pointer to the left box. The real turn comes with the pointer
    // on the right one, and it must be told once although two frames run.
    Hand::wheel({200, 200}, 0);
    Hand::wheel({500, 200}, 1);
    for (const int left : {2, 1}) App::frame(0.1f, left);
    EXPECT_EQ(events, "right turned;");
}

TEST_F(TouchTest, TheFirstFingerIsThePointer) {
    Hand::press(4, {10, 10});
    Hand::press(9, {50, 50});
    Input::beginFrame();
    EXPECT_EQ(Input::touches().size(), 2u);
    // Lifting the second finger leaves the pointer down and at the first finger's place.
    Hand::lift(9, {60, 60});
    Input::beginFrame();
    EXPECT_TRUE(Input::pointer().isDown);
    EXPECT_EQ(rounded(Input::pointer().position), (Vec2{10, 10}));
}

TEST_F(TouchTest, AMouseClicksWhereItPointsAndTouchesAreNotCountedTwice) {
    box("below", {200, 200}, canvas).add<Pressed>();
    const auto button = [](uint32_t type, uint32_t mouse) {
        SDL_Event event{};
        // SDL counts y from the top: 1334 - 1134 = 200 from the bottom, the middle of the box.
        event.button = {.type = type, .which = mouse, .button = SDL_BUTTON_LEFT, .x = 200, .y = 1134};
        App::handle(event);
        frame();
    };
    for (const uint32_t mouse : {SDL_TOUCH_MOUSEID, 0u}) { // the first is how SDL repeats a touch
        // On the second pass this proves that the press and release repeated from a touch told
        // nobody anything.
        EXPECT_EQ(events, "");
        button(SDL_MOUSEBUTTONDOWN, mouse);
        button(SDL_MOUSEBUTTONUP, mouse);
    }
    EXPECT_EQ(events, "below down;below up;below click;below leave;");
}

// The mouse may be released elsewhere, and then nobody tells of it.
TEST_F(TouchTest, WhatIsHeldWhileTheWindowGoesIsLetGo) {
    const auto window = [](uint8_t what) {
        SDL_Event event{};
        event.window = {.type = SDL_WINDOWEVENT, .event = what};
        App::handle(event);
    };
    Object& list = box("list", {200, 200}, canvas);
    const Vec2& moved = list.add<Dragged>().moved;
    box("button", {200, 200}, list).add<Pressed>();
    // The first round holds still, the second moves 30 up and so begins a drag. Both are cut off
    // by the window.
    for (const Vec2 last : {Vec2{200, 200}, Vec2{200, 230}}) {
        Hand::press(1, {200, 200});
        frame();
        Hand::move(1, last);
        frame();
        window(SDL_WINDOWEVENT_MINIMIZED);
        window(SDL_WINDOWEVENT_RESTORED);
        // Comes after the window is back, with the finger never lifted. It must not go on with the
        // old drag, so the sum stays at 30.
        Hand::move(1, {200, 290});
        frame();
    }
    EXPECT_EQ(
        events, "button down;button up;button leave;button down;begin on button;button up;end;button leave;");
    // Letting go tells the button up and leave but no click, and a running drag gets its end.
    EXPECT_EQ(rounded(moved), (Vec2{0, 30}));
}

TEST_F(TouchTest, APressRightAfterThatFindsNothingHeld) {
    box("held", {200, 200}, canvas).add<Pressed>();
    box("next", {500, 200}, canvas).add<Pressed>();
    Hand::press(1, {200, 200});
    frame();
    Input::letGo();
    // Comes in the same frame as the letting go. The old press is ended first, without a click,
    // and the new one begins on the box now under the finger.
    Hand::press(1, {500, 200});
    frame();
    frame();
    EXPECT_EQ(events, "held down;held up;held leave;next down;");
}

TEST_F(TouchTest, ThumbsThatTakeTurnsTapBothButtons) {
    box("left", {200, 200}, canvas).add<Pressed>();
    box("right", {500, 200}, canvas).add<Pressed>();
    Hand::press(1, {200, 200});
    frame();
    Hand::lift(1, {200, 200});
    // One frame holds the end of one tap and the beginning of another. If they were merged, a
    // button would miss its click, so the second finger has to wait its turn.
    Hand::press(2, {500, 200}); // within the same frame
    frame();
    frame();
    Hand::lift(2, {500, 200});
    frame();
    EXPECT_EQ(events, "left down;left up;left click;left leave;right down;right up;right click;right leave;");
}

TEST_F(TouchTest, TheFrontGraphicTakesTheTap) {
    box("below", {200, 200}, canvas).add<Pressed>();
    // The boxes overlap from 180 to 250, so a tap at 210 hits both, and the one created later is
    // in front.
    Object& front = box("front", {230, 200}, canvas);
    front.add<Pressed>();
    touch({{210, 200}});
    EXPECT_EQ(events, "front down;front up;front click;front leave;");

    events.clear();
    front.get<Pressed>()->setEnabled(false); // dead, yet still in the way
    touch({{210, 200}});
    EXPECT_EQ(events, "");

    // Now the image lets the pointer through to the box behind it.
    front.get<Image>()->takesPointer = false;
    App::frame(0.4f);                // else it would be a second tap on the front one
    touch({{210, 200}, {400, 400}}); // lifted elsewhere
    // A finger that has left the object before it lifts gives up but no click, and leave comes
    // first.
    EXPECT_EQ(events, "below down;below leave;below up;");
}

TEST_F(TouchTest, TheConfirmKeyReachesNothingThatIsCovered) {
    box("button", {200, 200}, canvas).add<Pressed>();
    touch({{200, 200}});
    events.clear();
    const auto confirm = [] {
        Hand::key(SDLK_RETURN);
        frame();
    };
    confirm();
    // The dialog has no Pressed yet, but its image covers the button, so this confirm reaches
    // nobody. Once it has one, the dialog itself answers.
    Object& dialog = box("dialog", {200, 200}, canvas);
    confirm();
    dialog.add<Pressed>();
    confirm();
    SDL_Event held{};
    held.type = SDL_KEYDOWN;
    held.key.keysym.sym = SDLK_RETURN;
    // Marks a key that is held down and repeated by the system. It must not submit again.
    held.key.repeat = 1;
    App::handle(held);
    Hand::key(SDLK_RETURN, KMOD_LALT); // which is the desktop's
    frame();
    EXPECT_EQ(events, "button submit;dialog submit;");
}

TEST_F(TouchTest, ADragTakesThePressFromTheButtonInTheList) {
    Object& list = box("list", {200, 200}, canvas);
    Dragged& dragged = list.add<Dragged>();
    box("button", {200, 200}, list).add<Pressed>();
    // A finger is never quite still: 3 pixels remain a tap, while the 30 further down make it a
    // drag and take the click away.
    touch({{200, 200}, {203, 200}});
    EXPECT_EQ(events, "button down;button up;button click;button leave;");
    events.clear();
    touch({{200, 200}, {200, 230}, {200, 700}});
    EXPECT_EQ(events, "button down;begin on button;button up;button leave;end;");
    // The full way from 200 to 700, including the 30 during which the drag was only beginning.
    EXPECT_EQ(rounded(dragged.moved), (Vec2{0, 500}));

    events.clear();
    Screen::setResolution(3000, 1334); // a wide window shows more, and nothing larger
    // The canvas stands in the middle of the wide window: 1500 - 375 + 200 = 1325 is the button's
    // x. Moving by 12 is already enough for a drag here.
    touch({{1325, 200}, {1325, 212}});
    // The resolution is shared with the tests that follow, so it is set back.
    Screen::setResolution(0, 0);
    EXPECT_EQ(events, "button down;begin on button;button up;end;button leave;");
}

TEST_F(TouchTest, FindsTheFrontColliderOfTheWorld) {
    const auto unit = [](const char* name, Vec3 at) -> BoxCollider& {
        Object& object = Object::create(name);
        object.setPosition(at);
        return object.add<BoxCollider>();
    };
    BoxCollider& far = unit("far", {0, 0, 5});
    BoxCollider& near = unit("near", {0.2f, 0, -5});
    BoxCollider& later = unit("later", {0.2f, 0, -5});
    // The smaller z is in front. near and later stand at the same place, and there the one created
    // later is found.
    EXPECT_EQ(BoxCollider::at({0.1f, 0}), &later);
    BoxCollider& part = unit("part", {});
    part.object().setParent(&later.object());
    EXPECT_EQ(BoxCollider::at({0.1f, 0}), &part);
    // From here on each step takes the front collider away by another means, destroying, emptying
    // or deactivating it, and the next one behind has to be found at once.
    part.object().destroy();
    later.size = {0, 0};
    EXPECT_EQ(BoxCollider::at({0.1f, 0}), &near);
    near.object().setActive(false);
    EXPECT_EQ(BoxCollider::at({0.1f, 0}), &far);
    // Lies outside far, which reaches 0.5 from its centre. near would still cover it, but its
    // object is inactive.
    EXPECT_EQ(BoxCollider::at({0.6f, 0}), nullptr);
}

} // namespace
