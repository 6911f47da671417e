// A full screen against the same triangles handed straight to the card's library: 2,000 sprites from four
// textures, two of them too large to share one, a third of them turned, and 2,000 characters. A tree in which
// little moves. And a long list that scrolls.
#include "Compare.h"
#include "engine/World.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Card.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Stage.h"
#include "engine/text/Text.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>
#include <random>

using namespace engine;

namespace {

constexpr int sprites = 2000, texts = 100, charactersEach = 20;

struct Scene {
    std::vector<Object*> objects;
    std::vector<TexturePtr> textures;
    std::mt19937 random{7};

    explicit Scene(int count) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("GALLIUM_NOOP", "1", 1); // the card draws nothing: what is left is our own work
        if (!Screen::isOpen()) Screen::open("bench", 750, 1334);
        World::clear();
        Object::create("camera").add<Camera>();
        for (int i = 0; i < 4; ++i) {
            const int side = i < 2 ? 64 : 600;
            textures.push_back(Texture::create(side, side));
            textures.back()->fill({uint8_t(i * 80), 120, 200, 180});
        }
        for (int i = 0; i < count; ++i) {
            Object& object = Object::create("sprite");
            object.setPosition({place(7.5f), place(13.34f), 0});
            if (i % 3 == 0) object.setRotation({0, 0, place(360)});
            auto& renderer = object.add<SpriteRenderer>();
            renderer.sprite = Sprite::create(textures[i * 4 / count]);
            renderer.setSize({0.64f, 0.64f});
            objects.push_back(&object);
        }
    }
    void addTexts() {
        Object& canvas = Object::create("canvas");
        canvas.add<Canvas>();
        for (int i = 0; i < texts; ++i) {
            Object& object = Object::create("text", &canvas);
            object.setPosition({place(700), place(1300), 0});
            Text& text = object.add<Text>();
            for (int k = 0; k < charactersEach; ++k) text.text = *text.text + char('A' + (i + k) % 26);
            text.fontSize = 24;
            text.wraps = false;
        }
    }
    float place(float range) { return std::uniform_real_distribution<float>(-range / 2, range / 2)(random); }
};

// Until the card has drawn it.
void awaitPicture() {
    const SDL_Rect pixel{0, 0, 1, 1};
    Pixel read;
    SDL_RenderReadPixels(Card::renderer, &pixel, SDL_PIXELFORMAT_RGBA32, &read, 4);
}

void frameAgainstTheSameTriangles(benchmark::State& state) {
    Scene scene(sprites);
    scene.addTexts();
    const Texture::Complete complete;
    Screen::draw();

    // The same corners, sorted by texture.
    std::map<SDL_Texture*, std::vector<SDL_Vertex>> corners;
    Brush brush;
    for (Drawable* drawable : World::root().allBelow<Drawable>()) {
        const bool isText = dynamic_cast<Text*>(drawable);
        brush.clear();
        brush.moveTo(drawable->object().matrix(), {{}, isText ? 1.f : 100.f, Screen::size()}, 1);
        drawable->paint(brush);
        auto& all = corners[brush.runs.at(0).texture];
        all.insert(all.end(), brush.vertices.begin(), brush.vertices.end());
    }
    std::vector<int> indices;
    for (int v = 0; v < 4 * (sprites + texts * charactersEach); v += 4)
        indices.insert(indices.end(), {v, v + 1, v + 2, v + 2, v + 1, v + 3});

    bench::compare(
        state,
        [&] {
            for (size_t i = 0; i < scene.objects.size(); i += 3)
                scene.objects[i]->setRotation(scene.objects[i]->rotation() + Vec3{0, 0, 1});
            Screen::draw();
            awaitPicture();
        },
        [&] {
            SDL_SetRenderDrawColor(Card::renderer, 0, 0, 0, 255);
            SDL_RenderClear(Card::renderer);
            for (auto& [texture, all] : corners)
                SDL_RenderGeometry(Card::renderer, texture, all.data(), int(all.size()), indices.data(),
                    int(all.size()) / 4 * 6);
            SDL_RenderPresent(Card::renderer);
            awaitPicture();
        });
    World::clear();
}
BENCHMARK(frameAgainstTheSameTriangles)->UseManualTime()->Unit(benchmark::kMillisecond)->MinTime(3);

// Bringing the lists up to date, without drawing, when 50 of 5,000 objects move; against all of them moving.
// What has moved is painted once more in the next frame, which isn't measured.
void fewMoveInALargeTree(benchmark::State& state) {
    Scene scene(5000);
    Screen::draw();
    const auto moveSome = [&] {
        for (int i = 0; i < 50; ++i)
            scene.objects[i * 100]->setPosition(scene.objects[i * 100]->position() + Vec3{0.001f, 0});
    };
    bench::compare(
        state,
        [&] {
            moveSome();
            Stage::update();
        },
        [&] {
            for (Object* object : scene.objects) object->setPosition(object->position() + Vec3{0.001f, 0});
            Stage::update();
        },
        Stage::update);
    World::clear();
}
BENCHMARK(fewMoveInALargeTree)->UseManualTime()->Unit(benchmark::kMicrosecond);

// A list of so many rows in a canvas of its own; returns what scrolls.
Object& makeList(int rows) {
    Object& canvas = Object::create("canvas");
    canvas.add<Canvas>();
    Object& view = Object::create("view", &canvas);
    view.setSize({700, 1000});
    view.add<Clip>();
    Object& content = Object::create("content", &view);
    for (int i = 0; i < rows; ++i) {
        Object& row = Object::create("row", &content);
        row.setSize({700, 100});
        row.setPosition({0, 450 - 100.f * float(i)});
        row.add<Image>().sprite = Sprite::named("panel");
        for (int k = 0; k < 3; ++k) {
            Object& part = Object::create("part", &row);
            part.setPosition({-200 + 200.f * float(k), 0});
            part.setSize({180, 60});
            part.add<Text>().text = "第" + std::to_string(i) + "の灯台";
        }
    }
    return content;
}

// A thousand rows that scroll, against as many as can be seen.
void scrollingALongList(benchmark::State& state) {
    Scene scene(0);
    Object &all = makeList(1000), &seen = makeList(11);
    Stage::update();
    float way = 0;
    const auto scroll = [&way](Object& list, float end) {
        way += 7;
        list.setPosition({0, std::fmod(way, end)});
        Stage::update();
    };
    bench::compare(
        state, [&] { scroll(all, 90'000); }, [&] { scroll(seen, 100); }, Stage::update);
    World::clear();
}
BENCHMARK(scrollingALongList)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
