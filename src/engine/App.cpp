#include "engine/App.h"

#include "engine/World.h"
#include "engine/draw/Screen.h"
#include "engine/net/Http.h"
#include "engine/thread/Background.h"
#include "engine/touch/Input.h"
#include "engine/touch/PointerTarget.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>

namespace engine::App {
namespace {

bool running = false;
bool inBackground = false;

void setInBackground(bool value) {
    if (inBackground == value) return;
    inBackground = value;
    if (value) Input::letGo(); // what is lifted while the window is away is never told
    World::pause(value);
}

// Lets what the server is told arrive, after the window has gone. Downloads go on at the next start.
void finish() {
    constexpr uint64_t longest = 10'000; // milliseconds; the server may not answer
    SDL_HideWindow(Screen::window());
    for (const uint64_t end = SDL_GetTicks64() + longest; Http::isPosting() && SDL_GetTicks64() < end;) {
        Background::deliver();
        SDL_Delay(5);
    }
}

} // namespace

void quit() {
    running = false;
}

void handle(const SDL_Event& event) {
    Input::handle(event);
    Screen::handle(event);
    switch (event.type) {
    case SDL_QUIT: return quit();
    case SDL_APP_WILLENTERBACKGROUND: return setInBackground(true);
    case SDL_APP_DIDENTERFOREGROUND: return setInBackground(false);
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) setInBackground(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) setInBackground(false);
    }
}

void frame(float seconds, int framesToPicture) {
    Input::beginFrame(framesToPicture, seconds);
    dispatchPointer();
    World::frame(seconds);
}

void run() {
    constexpr float longest = 1 / 5.f; // when the machine pauses, the game must not jump
    running = true;
    uint64_t before = SDL_GetPerformanceCounter(); // when the last frame began
    uint64_t shown = before;                       // the same, of the last one that was drawn
    const auto since = [](uint64_t moment) {
        return float(SDL_GetPerformanceCounter() - moment) / float(SDL_GetPerformanceFrequency());
    };
    while (running) {
        for (SDL_Event event; SDL_PollEvent(&event);) handle(event);
        if (inBackground) {
            SDL_WaitEventTimeout(nullptr, 100);
            before = SDL_GetPerformanceCounter();
            continue;
        }
        const float early = 1 / float(Screen::frameRate()) - since(shown);
        const bool isBetween = early > 0.001f && Hurry::isAsked();
        if (early > 0.001f && !isBetween) SDL_Delay(uint32_t(early * 1000));
        const float passed = std::min(since(before), longest);
        before = SDL_GetPerformanceCounter();
        // Many steps of the game take a frame each. A slow machine shows fewer pictures, but plays as quickly.
        // Only loading must not hold the next picture up.
        const int frames = Hurry::isAsked() ? 1 : std::max(1, int(std::lround(passed * 60)));
        for (int left = frames; left > 0; --left) frame(passed / float(frames), left);
        if (isBetween) continue;
        shown = before;
        Screen::drawChanges();
    }
    setInBackground(true); // whoever closes the window leaves the app, too
    finish();
}

} // namespace engine::App
