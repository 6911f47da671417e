// A screen without a display, a clock that goes with the frames, and a tree that is empty again after each
// test.
#pragma once

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

class OffScreen : public ::testing::Test {
protected:
    // So that dates and double taps go with the frames. It begins at the real time, by which local servers go.
    OffScreen() { engine::Time::fix(engine::Time::now()); }
    ~OffScreen() override { engine::Time::release(); }

    static void SetUpTestSuite() { open(750, 1334); }
    static void open(int width, int height) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        // The driver stays to the end, so that its leaks can be told from ours by name.
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        SDL_GL_LoadLibrary(nullptr);
        engine::Screen::open("test", width, height);
    }
    static void TearDownTestSuite() { engine::Screen::close(); }
    void TearDown() override { engine::World::clear(); }

    // The colour on the screen at a point, from the lower left.
    static engine::Pixel pixelAt(int x, int y) { return engine::Screen::picture()->read(x, y, 1, 1)[0]; }
};
