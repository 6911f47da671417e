/*
 * Draws small scenes off screen and checks pixels, changed areas and what lies under the pointer.
 * The helpers canvas(), box(), sprite() and camera() build a scene in the world and pixelAt()
 * reads the picture made of it. Where only the need to draw matters, Stage::update() finds the
 * changes and Changes::take() hands them over and empties the list. Heights count upwards, and one
 * unit of a sprite is 100 pixels under the usual camera.
 */
#include "engine/draw/Allocations.h"
#include "engine/draw/Texture.h"
#include "support/OffScreen.h"

#include "engine/draw/Arrivals.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Card.h"
#include "engine/draw/Image.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Stage.h"
#include "engine/touch/PointerTarget.h"
#include "engine/ui/Button.h"

#include <array>
#include <functional>

using namespace engine;

namespace {

constexpr Pixel red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, black{0, 0, 0, 255};
constexpr Color redLight{1, 0, 0, 1}, greenLight{0, 1, 0, 1}, blueLight{0, 0, 1, 1};

class StageTest : public OffScreen {
protected:
    // On canvases the middle of the screen is (375, 667).
    static Object& canvas(int order = 0) {
        Object& object = Object::create("canvas");
        object.add<Canvas>().order = order;
        return object;
    }
    static Image& box(Object& parent, Color color, Vec2 at = {}, Vec2 size = {100, 100}) {
        Object& object = Object::create("box", &parent);
        object.setPosition(at);
        object.setSize(size);
        Image& image = object.add<Image>();
        image.color = color;
        return image;
    }
    static SpriteRenderer& sprite(Pixel pixel, Vec3 at, int layer = 0) {
        Object& object = Object::create("sprite");
        object.setPosition(at);
        object.setLayer(layer);
        auto& renderer = object.add<SpriteRenderer>();
        const TexturePtr texture = Texture::create(10, 10);
        texture->fill(pixel);
        renderer.sprite = Sprite::create(texture);
        // One unit square is 100 by 100 pixels on the screen, the size of a default box, so at the
        // middle it covers 325 to 425 across.
        renderer.setSize({1, 1});
        return renderer;
    }
    static Camera& camera(int order = 0) {
        Camera& made = Object::create("camera").add<Camera>();
        made.order = order;
        return made;
    }
    // What the player sees there, at the height of the middle.
    static Pixel inWindow(int x) {
        const SDL_Rect place{x, 667, 1, 1};
        Pixel pixel;
        // Reads without drawing first, so it shows what the last draw left in the window,
        // including parts that were not painted again.
        SDL_RenderReadPixels(Card::renderer, &place, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
        return pixel;
    }
};

TEST_F(StageTest, CamerasAndCanvasesAreDrawnInOneSequence) {
    camera(0);
    Camera& effects = camera(2);
    effects.layers = {10};
    Object& menu = canvas(1);
    sprite(red, {0, 0, 0});
    EXPECT_EQ(pixelAt(375, 667), red);
    box(menu, greenLight);
    EXPECT_EQ(pixelAt(375, 667), green);
    // The second camera draws layer 10, and its order 2 comes after the canvas with 1, so this
    // sprite covers the box.
    sprite(blue, {0, 0, 0}, 10);
    EXPECT_EQ(pixelAt(375, 667), blue);
}

TEST_F(StageTest, NearerSpritesLieOnTopAlsoAfterAMove) {
    camera();
    SpriteRenderer& near = sprite(red, {0, 0, -1});
    sprite(green, {0, 0, 1});
    EXPECT_EQ(pixelAt(375, 667), red);
    near.object().setPosition({0, 0, 2});
    EXPECT_EQ(pixelAt(375, 667), green);
    // By depth it now lies behind, at 2 against 1; a higher order outweighs the depth.
    near.order = 1;
    EXPECT_EQ(pixelAt(375, 667), red);
    near.setSize({3, 1});
    // Three units wide, the sprite reaches 150 pixels to each side, so the point 100 to the right
    // is now inside.
    EXPECT_EQ(pixelAt(375 + 100, 667), red);
}

// Each change must reach what was kept from the frame before.
TEST_F(StageTest, EveryChangeShowsInTheNextFrame) {
    Object& root = canvas();
    Image& back = box(root, redLight, {0, 0}, {200, 200});
    Image& front = box(back.object(), greenLight);
    front.object().setAnchors({0, 0}, {1, 1});
    // With stretched anchors this makes the box 100 smaller than its parent: 100 wide in 200,
    // later 300 wide in 400. The point 60 to the right is therefore outside at first and inside
    // afterwards.
    front.object().setSize({100, 100});
    EXPECT_EQ(pixelAt(375 + 60, 667), red);
    back.object().setSize({400, 200}); // stretches the front one
    EXPECT_EQ(pixelAt(375 + 60, 667), green);
    back.object().setPosition({-300, 0});
    EXPECT_EQ(pixelAt(375 + 60, 667), black);
    EXPECT_EQ(pixelAt(375 - 200, 667), green);
    front.color = blueLight;
    EXPECT_EQ(pixelAt(375 - 200, 667), blue);
    front.setEnabled(false);
    EXPECT_EQ(pixelAt(375 - 200, 667), red);
    back.object().destroy();
    EXPECT_EQ(pixelAt(375 - 200, 667), black);
}

TEST_F(StageTest, AFrameWithoutChangesTakesNoMemory) {
    camera();
    Object& root = canvas();
    for (int i = 0; i < 50; ++i) {
        sprite(red, {0.1f * float(i), 0, 0});
        box(root, greenLight, {float(i), 0});
    }
    // The first draws may still take memory for new things and growing buffers; only a frame after
    // them is measured.
    Screen::draw();
    Screen::draw();
    const size_t before = allocations;
    Screen::draw();
    EXPECT_EQ(allocations, before);
}

// Whatever isn't noticed here stays unseen in the window until something else moves.
TEST_F(StageTest, OnlyWhatChangesTheLookIsDrawnAnew) {
    Object& root = canvas();
    const TexturePtr page = Texture::create(600, 600);
    Image& shown = box(root, {1, 1, 1, 1}, {}, {200, 200});
    shown.texture = page;
    Object& view = Object::create("view", &root);
    view.setSize({100, 100});
    Clip& clip = view.add<Clip>();
    box(view, redLight, {}, {300, 300});
    Camera& off = camera();
    off.target = Texture::createTarget(750, 1334);
    off.object().setActive(false);

    SDL_Event uncovered{};
    uncovered.type = SDL_WINDOWEVENT;
    uncovered.window.event = SDL_WINDOWEVENT_EXPOSED;

    // Taking the changes also empties the list, so each call tells only what has come since the
    // one before.
    const auto differs = [&] {
        Stage::update();
        return !Changes::take(750, 1334).empty();
    };
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a colour", [&] { shown.color = greenLight; }},
        {"a texture", [&] { page->write(5, 5, 1, 1, std::vector{red}); }},
        {"a clip",
            [&] {
                view.setSize({50, 100});
            }},
        {"a clip's edge", [&] { clip.fadesAbove = 20; }},
        {"a place",
            [&] {
                shown.object().setPosition({1, 0});
            }},
        {"what a camera drew once", [&] { off.render(); }},
        {"a window that was covered", [&] { Screen::handle(uncovered); }},
        {"the tree", [&] { off.object().setActive(true); }},
    };
    // Clears away the changes from building the scene, so that the first check in the loop starts
    // from nothing.
    differs();
    for (const auto& [name, change] : changes) {
        // Asked before each step as well, so that a change left over from the step before cannot
        // pass for this one's.
        EXPECT_FALSE(differs()) << "before " << name;
        change();
        EXPECT_TRUE(differs()) << name;
    }
    // The last step switched this camera on, and a camera that draws into a texture counts as a
    // change in each frame. Without its target there is one more change, then quiet.
    EXPECT_TRUE(differs()) << "a camera with a target";
    off.target = nullptr;
    EXPECT_TRUE(differs()) << "its last picture in the target";
    EXPECT_FALSE(differs());
}

TEST_F(StageTest, GroupsFadeTogetherAndLightIsAdded) {
    Object& root = canvas();
    root.add<CanvasGroup>().alpha = 0.5f;
    box(root, greenLight).object().add<CanvasGroup>().alpha = 0.5f;
    // The two groups multiply: 0.5 * 0.5 * 255 is about 64.
    EXPECT_NEAR(pixelAt(375, 667).g, 64, 2);

    World::clear();
    camera();
    sprite(red, {0, 0, 1});
    sprite(green, {0, 0, 0}).additive = true;
    // The green sprite is nearer, but as light it adds to the red behind it instead of covering
    // it, which makes yellow.
    EXPECT_EQ(pixelAt(375, 667), (Pixel{255, 255, 0, 255}));
}

TEST_F(StageTest, ClipsHideFromSightAndFromThePointer) {
    Object& root = canvas();
    Object& outer = Object::create("outer", &root);
    outer.setSize({100, 100});
    outer.add<Clip>();
    Object& inner = Object::create("inner", &outer);
    inner.setPosition({50, 0});
    inner.setSize({100, 100});
    inner.add<Clip>();
    // Far larger than both clips, so only they set the limits: the outer one shows -50 to 50 and
    // the inner one 0 to 100, which leaves 0 to 50 for sight and pointer alike.
    Image& wide = box(inner, redLight, {}, {400, 400});

    EXPECT_EQ(pixelAt(375 + 25, 667), red);
    EXPECT_EQ(pixelAt(375 - 25, 667), black); // outside of the inner one
    EXPECT_EQ(pixelAt(375 + 75, 667), black); // outside of the outer one
    EXPECT_EQ(Screen::graphicsAt({375 + 25, 667}), std::vector<Drawable*>{&wide});
    EXPECT_TRUE(Screen::graphicsAt({375 - 25, 667}).empty());
    EXPECT_TRUE(Screen::graphicsAt({375 + 75, 667}).empty());
}

TEST_F(StageTest, AClipLetsThingsFadeTowardsItsEdges) {
    Object& view = Object::create("view", &canvas());
    view.setSize({100, 200});
    view.add<Clip>().fadesBelow = 100;
    box(view, redLight, {}, {100, 1000});
    EXPECT_EQ(pixelAt(375, 667 + 90), red);
    EXPECT_EQ(pixelAt(375, 667 + 10), red);
    // The view reaches from -100 to 100 and fades over its lowest 100: full at 0, nothing at -100.
    // At -50 half is left, 128 of 255, and at -90 a tenth, about 26.
    EXPECT_NEAR(pixelAt(375, 667 - 50).r, 128, 4);
    EXPECT_NEAR(pixelAt(375, 667 - 90).r, 26, 4);
}

TEST_F(StageTest, WhatComesIntoItsClipShowsAndWhatLeavesIsGone) {
    Object& view = Object::create("view", &canvas());
    view.setSize({100, 100});
    view.add<Clip>();
    Object& content = Object::create("content", &view);
    box(content, redLight);
    box(content, greenLight, {0, -100});
    // The order goes back and forth so that boxes leave the clip and come in again. The red box
    // covers the middle below 50 and the green one, 100 lower, from 50 to 150; at 200 both have
    // passed.
    for (const int scrolled : {0, 100, 30, 200, 100}) {
        content.setPosition({0, float(scrolled)});
        EXPECT_EQ(pixelAt(375, 667), scrolled < 50 ? red : scrolled < 150 ? green : black) << scrolled;
    }
    view.setPosition({0, 200}); // the clip alone: the red one comes back
    content.setPosition({0, -100});
    // The red box now lies at 50 to 150 above the middle and the view shows 150 to 250. Made 300
    // high, the view begins at 50 and the box is back.
    EXPECT_EQ(pixelAt(375, 867), black);
    view.setSize({100, 300});
    EXPECT_EQ(pixelAt(375, 767), red);
}

TEST_F(StageTest, ThePointerMeetsTheFrontGraphicFirst) {
    Object &low = canvas(1), &high = canvas(5);
    Image& catcher = box(high, {0, 0, 0, 0});
    Image& behind = box(low, redLight);
    Image& above = box(low, greenLight);
    box(low, blueLight).takesPointer = false;
    // The invisible box on the higher canvas still comes first. On the lower canvas the later
    // sibling lies in front, and the blue one is left out because it takes no pointer.
    EXPECT_EQ(Screen::graphicsAt({375, 667}), (std::vector<Drawable*>{&catcher, &above, &behind}));
}

TEST_F(StageTest, WhatHasNoAreaTakesNothingElseWithIt) {
    Object& menu = canvas();
    const SpritePtr sheet = Sprite::named("panel");
    // Without height it has nothing to draw, and it shares its sprite with the box after it, which
    // must appear all the same.
    box(menu, {}, {}, {100, 0}).sprite = sheet;
    box(menu, {}, {0, 0}, {200, 200}).sprite = sheet;
    EXPECT_NE(pixelAt(375, 667), black);
}

TEST_F(StageTest, GaugesGrowFromTheirLeftEdge) {
    const SpritePtr bar = Sprite::named("battle/hp_bar");
    // With its pivot at the left edge a bar that gets wider grows to the right only; other sprites
    // have theirs in the middle.
    EXPECT_EQ(bar->pivot, (Vec2{0, 0.5f}));
    EXPECT_EQ(Sprite::named("panel")->pivot, (Vec2{0.5f, 0.5f}));
}

TEST_F(StageTest, StretchedPicturesKeepTheirBorders) {
    const TexturePtr texture = Texture::create(30, 30);
    texture->fill(red);
    texture->write(10, 10, 10, 10, std::vector<Pixel>(100, blue));
    Sprite sprite = *Sprite::create(texture);
    sprite.border = {10, 10, 10, 10};
    Image& image = box(canvas(), {1, 1, 1, 1}, {}, {300, 100});
    image.sprite = std::make_shared<Sprite>(sprite);
    EXPECT_EQ(pixelAt(375 - 145, 667), red);
    // The border stays 10 pixels wide, so blue begins at -140. A plain stretch to 300 by 100 would
    // make it 100 wide and 33 high, and both blue points would be red.
    EXPECT_EQ(pixelAt(375 - 120, 667), blue);
    EXPECT_EQ(pixelAt(375 + 120, 667 + 33), blue);
    EXPECT_EQ(pixelAt(375 + 120, 667 + 45), red);

    image.filled = true;
    // A quarter of the image is left, the upper right one: the points below it and to its left are
    // empty.
    image.amount = 0.25f;
    EXPECT_EQ(pixelAt(375 + 140, 667 + 40), red);
    EXPECT_EQ(pixelAt(375 + 140, 667 - 40), black);
    EXPECT_EQ(pixelAt(375 - 140, 667 + 40), black);

    // Where there is no room for both borders, each has its half.
    texture->write(20, 0, 10, 30, std::vector<Pixel>(300, green));
    image.filled = false;
    // Ten pixels for two borders of ten give five to each, so -3 falls into the red left one and
    // +3 into the green right one.
    image.object().setSize({10, 100});
    EXPECT_EQ(pixelAt(375 - 3, 667), red);
    EXPECT_EQ(pixelAt(375 + 3, 667), green);
}

TEST_F(StageTest, ACameraDrawsOnceIntoItsTargetThoughItIsSwitchedOff) {
    Camera& off = camera();
    off.layers = {7};
    off.size = 0.5f; // 100 pixels: one for each of a sprite's
    off.target = Texture::createTarget(100, 100);
    off.object().setActive(false);
    // The sprite's middle lies on the lower left corner of the target, so a quarter of it is seen
    // and fills 0 to 50 both ways.
    sprite(red, {-0.5f, -0.5f, 0}, 7);
    // This one would cover the whole target; its layer is not among the camera's, so it must stay
    // out.
    sprite(green, {0, 0, 0}, 0);
    off.render();
    EXPECT_EQ(off.target->read(10, 10, 1, 1)[0], red);
    EXPECT_EQ(off.target->read(90, 90, 1, 1)[0], Pixel{});

    Image& shown = box(canvas(), {1, 1, 1, 1});
    shown.texture = off.target;
    EXPECT_EQ(pixelAt(375 - 40, 667 - 40), red);
    // Where the camera drew nothing the target is transparent, and the black ground shows through.
    EXPECT_EQ(pixelAt(375 + 40, 667 + 40), black);
}

// More pictures than one large texture holds; they go to the card once.
TEST_F(StageTest, ManyPicturesStayOnTheCard) {
    camera();
    std::vector<TexturePtr> pictures;
    for (int i = 0; i < 300; ++i) {
        pictures.push_back(Texture::create(128, 128));
        pictures.back()->fill(i == 0 ? red : i == 299 ? blue : green);
        auto& shown = Object::create("picture").add<SpriteRenderer>();
        shown.sprite = Sprite::create(pictures.back());
        // The first and the last picture stand apart, 200 pixels left and right of the middle,
        // because these two are expected on different textures and both must be seen.
        shown.object().setPosition({i == 0 ? -2.f : i == 299 ? 2.f : 0.f, 0});
    }
    const auto places = [&] {
        std::vector<std::pair<SDL_Texture*, float>> all;
        for (const TexturePtr& each : pictures)
            all.emplace_back(each->onCard().texture, each->onCard().corner.x);
        return all;
    };
    Screen::draw();
    const auto before = places();
    EXPECT_NE(before.front().first, before.back().first);
    EXPECT_EQ(pixelAt(175, 667), red);
    EXPECT_EQ(pixelAt(375, 667), green);
    EXPECT_EQ(pixelAt(575, 667), blue);
    // The same places after three more reads mean that no picture was moved to make room for
    // another.
    EXPECT_EQ(places(), before);
}

TEST_F(StageTest, WhatSwaysIsDrawnWhenItHasComeSomeWayAndLiesExactlyWhereItStops) {
    Image& leaf = box(canvas(), redLight);
    int drawn = 0;
    const auto moveTo = [&](float x) {
        leaf.object().setPosition({x, 0});
        Stage::update();
        drawn += !Changes::take(750, 1334).empty();
    };
    moveTo(0);
    // Coming into the scene was itself a change, so the count begins after it.
    drawn = 0;
    for (int i = 1; i <= 30; ++i) moveTo(0.1f * float(i));
    // Thirty steps of 0.1 are three pixels, and ten pictures for them mean one for about each
    // third of a pixel.
    EXPECT_EQ(drawn, 10);
    drawn = 0;
    moveTo(3.1f);
    // Only 0.1 away from the last picture, so this step alone is not drawn. The same place a
    // second time means that it has stopped, and it is drawn exactly there, once.
    EXPECT_EQ(drawn, 0);
    moveTo(3.1f);
    EXPECT_EQ(drawn, 1);
    moveTo(3.1f);
    EXPECT_EQ(drawn, 1);
}

TEST_F(StageTest, TheWindowStaysWholeWhenOnlyAPartMovesOn) {
    Object& root = canvas();
    box(root, redLight, {-200, 0});
    Image& changing = box(root, greenLight, {200, 0});
    for (int i = 0; i < 3; ++i) Screen::draw();
    changing.color = blueLight;
    // One call may leave changes for later, so it is repeated until none are left.
    do Screen::drawChanges();
    while (Changes::areThere());
    // Only the other box was changed, so this one must still be there from the earlier draws.
    EXPECT_EQ(inWindow(375 - 200), red);
    EXPECT_EQ(inWindow(375 + 200), blue);
}

// A slow machine only makes the waits longer, which cannot fail it.
TEST_F(StageTest, AWindowWithoutFocusGetsTenPicturesASecond) {
    const auto tell = [](Uint8 what) {
        Screen::handle({.window = {.type = SDL_WINDOWEVENT, .event = what}});
    };
    const auto drawsAfter = [](Uint32 milliseconds) {
        SDL_Delay(milliseconds);
        Changes::addAll();
        Screen::drawChanges();
        // A draw that was put off leaves its changes in the list; an empty list means that the
        // picture was made.
        return !Changes::areThere();
    };
    Screen::draw(); // the first one takes long
    tell(SDL_WINDOWEVENT_FOCUS_LOST);
    const Uint64 before = SDL_GetTicks64();
    Screen::draw();
    if (drawsAfter(40)) {
        // Ten a second are 100 ms apart. If the picture came after the wait of 40, the machine
        // must have been slow and nearly the whole time has passed; 90 leaves some room for the
        // clock.
        EXPECT_GE(SDL_GetTicks64() - before, 90u);
    }
    EXPECT_TRUE(drawsAfter(100));
    tell(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(drawsAfter(40));
}

TEST_F(StageTest, WhatIsSoftIsDrawnTwelveTimesASecond) {
    Image& mist = box(canvas(), redLight);
    mist.isSoft = true;
    int drawn = 0;
    Stage::update();
    // Takes away the first appearance, so that only the sixty moves below are counted.
    Changes::take(750, 1334);
    for (int i = 1; i <= 60; ++i) {
        Time::advance(1 / 60.f);
        mist.object().setPosition({float(i), 0});
        Stage::update();
        drawn += !Changes::take(750, 1334).empty();
    }
    // It moves in each of sixty frames, that is for one second, and about one frame in five is
    // drawn.
    EXPECT_NEAR(drawn, 12, 1);
}

// The window's picture is only mended, so nothing may stay where something was.
TEST_F(StageTest, APictureThatWasMendedIsLikeOneDrawnAnew) {
    camera();
    sprite(red, {0, 0, 0}).object().setScale({7, 7});
    Object& root = canvas(1);
    Object& view = Object::create("view", &root);
    view.setSize({300, 300});
    view.add<Clip>().fadesBelow = 100;
    Image& clipped = box(view, greenLight);
    Image& turned = box(root, {0, 0, 1, 0.5f}, {-200, 0}, {300, 50});
    Image& fading = box(root, blueLight, {0, -300});

    const TexturePtr picture = Texture::createTarget(750, 1334);
    SDL_Texture* const target = picture->onCard().texture;
    int64_t drawn = 0;
    for (int i = 0; i <= 20; ++i) {
        const float share = float(i) / 20;
        // On its way the box passes the fading edge and the side of the clip: at (200, -200) it
        // begins at 150, just where the view ends.
        clipped.object().setPosition({200 * share, -200 * share});
        turned.object().setRotation({0, 0, 90 * share});
        fading.color = blueLight.withAlpha(1 - share);
        Stage::update();
        const Card::Into drawing(target);
        // Only the parts reported are painted again. If one were missing, old pixels would stay
        // there and the comparison with a fresh picture would fail.
        for (const SDL_Rect& part : Changes::take(750, 1334)) {
            Stage::draw(part);
            // The first round paints everything and is not counted.
            if (i > 0) drawn += int64_t(part.w) * part.h;
        }
    }
    EXPECT_EQ(picture->readAll(), Screen::picture()->readAll());
    // Twenty whole pictures would be about 20 million pixels; the mended parts must stay below a
    // fifth of that, 4 million.
    EXPECT_LT(drawn, 20 * 750 * 1334 / 5);
}

// Two large pictures in one frame would make it long: the second comes in the next one.
TEST_F(StageTest, APictureThatComesLaterLeavesTheOneBeforeInItsPlace) {
    Camera& eye = camera();
    eye.target = Texture::createTarget(750, 1334);
    const auto large = [] {
        const std::string drawing =
            "<svg width=\"1100\" height=\"1100\"><path fill=\"#00f\" d=\"M0 0h1100v1100H0z\"/></svg>";
        return Sprite::create(Texture::fromFile("large", drawing));
    };
    SpriteRenderer &first = sprite(red, {-2, 0, 1}), &second = sprite(red, {2, 0, 0});
    const auto drawn = [&] {
        Screen::draw();
        return std::pair(eye.target->read(175, 667, 1, 1)[0], eye.target->read(575, 667, 1, 1)[0]);
    };
    auto before = drawn();
    EXPECT_EQ(before, std::pair(red, red));
    first.sprite = large();
    second.sprite = large();
    while (before != std::pair(blue, blue)) {
        const auto now = drawn();
        // The sprite that still waits keeps its red picture; any other colour would mean a gap
        // while the new one is on its way.
        EXPECT_TRUE(now.first == red || now.first == blue);
        EXPECT_TRUE(now.second == red || now.second == blue);
        // At least one of the two must look as it did in the frame before.
        EXPECT_TRUE(now.first == before.first || now.second == before.second) << "both in one frame";
        before = now;
    }
    EXPECT_TRUE(Arrivals::areWhole());
}

TEST_F(StageTest, AWindowIsSeenWhenAllOfItIsThere) {
    const auto seen = [] {
        Screen::draw();
        return std::array{inWindow(175), inWindow(375), inWindow(575)};
    };
    const auto late = [](Image& image) {
        // The texture counts as missing until something is written to it, which fill() does later
        // in the test.
        image.texture = Texture::create(10, 10);
        image.texture->awaitWriting();
    };
    Object& root = canvas();
    box(root, redLight, {-200, 0});
    Object& list = box(root, redLight, {750, 0}).object(); // about to slide in
    list.add<Clip>();
    Image& row = box(list, {1, 1, 1, 1});
    late(row);
    seen();
    // The list lies beyond the right edge of the screen, yet the picture it waits for already
    // counts.
    EXPECT_FALSE(Arrivals::areWhole());
    row.texture->fill(red);
    seen();
    EXPECT_TRUE(Arrivals::areWhole());

    Object& window = box(root, greenLight).object();
    window.add<Button>();
    EXPECT_EQ(pressTargetOver(window), &window);
    Image& picture = box(window, {1, 1, 1, 1}, {200, 0});
    late(picture);
    // One missing picture holds back the whole window, its own green ground included, and below it
    // takes no press either.
    EXPECT_EQ(seen(), (std::array{red, black, black}));
    EXPECT_FALSE(pressTargetOver(window));
    box(window, blueLight, {-200, 0}); // joins it
    window.get<Image>()->isBackdrop = true;
    EXPECT_EQ(seen(), (std::array{red, green, black})) << "its ground has nothing to wait for";
    picture.texture->fill(red);
    // The blue box had nothing to wait for itself, but it joined a window that was not yet whole,
    // so both come in the same frame.
    EXPECT_EQ(seen(), (std::array{blue, green, red}));
    EXPECT_EQ(pressTargetOver(window), &window);

    // What comes into it later hides nothing, and waits for 20 frames at most. What leaves and is back within a
    // frame stays on show.
    late(box(box(window, redLight).object(), {1, 1, 1, 1}));
    window.setActive(false);
    window.setActive(true);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(seen(), (std::array{blue, green, red}));
    // After the twenty frames the red box shows although its picture is still missing, which is
    // why the scene does not count as whole.
    EXPECT_EQ(seen(), (std::array{blue, red, red}));
    EXPECT_FALSE(Arrivals::areWhole());
}

TEST_F(StageTest, TheDesignFitsIntoEveryScreenAndResolution) {
    Screen::open("tall", 1080, 2160);
    Object& root = canvas();
    Screen::draw();
    // The smaller ratio wins so that the whole design fits: 1080 / 750 is 1.44 and 2160 / 1334 is
    // about 1.62. The height left over goes to the canvas: 2160 / 1.44 = 1500.
    EXPECT_FLOAT_EQ(root.get<Canvas>()->view().scale, 1.44f);
    EXPECT_EQ(root.size(), (Vec2{750, 1500}));

    Screen::setResolution(667, 1334);
    Image& corner = box(root, redLight);
    corner.object().setAnchors({1, 1}, {1, 1});
    Screen::draw();
    EXPECT_EQ(Screen::size(), (Vec2{667, 1334}));
    EXPECT_EQ(Screen::deviceSize(), (Vec2{1080, 2160}));
    // Window points count down from the top and screen points up from the bottom, so the upper
    // right corner becomes (667, 1334).
    EXPECT_EQ(Screen::fromWindow({1080, 0}), (Vec2{667, 1334}));
    EXPECT_EQ(pixelAt(660, 1330), red);
    SDL_SetWindowSize(Screen::window(), 1000, 1000);
    EXPECT_EQ(Screen::size(), (Vec2{1000, 1000})); // never more than the window has
    // The screen is shared by the tests, and the others count on 750 by 1334.
    Screen::open("test", 750, 1334);
}

} // namespace
