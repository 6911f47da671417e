#include "engine/draw/Screen.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Card.h"
#include "engine/draw/Stage.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

struct ScreenState {
    SDL_Window* window = nullptr;
    Vec2 resolution;  // none: the device's
    Vec2 lowered;     // the device's size when that was set
    TexturePtr lower; // what is drawn into at a lower resolution
};
ScreenState screen;

void drawStage() {
    SDL_SetRenderDrawBlendMode(Card::renderer, Card::blending());
    SDL_SetRenderDrawColor(Card::renderer, 0, 0, 0, 255);
    SDL_RenderClear(Card::renderer);
    Stage::draw();
}

void fitIntoDesktop(SDL_Window* window) {
    SDL_Rect room;
    int top = 0, left = 0, bottom = 0, right = 0, width = 0, height = 0;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room) != 0) return;
    SDL_PumpEvents(); // or nobody knows of the title bar yet
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    SDL_GetWindowSize(window, &width, &height);
    const Vec2 free{float(room.w - left - right), float(room.h - top - bottom)};
    const float scale = std::min(free.x / float(width), free.y / float(height));
    if (scale >= 1 || scale <= 0) return;
    width = int(float(width) * scale);
    height = int(float(height) * scale);
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, room.x + left + (int(free.x) - width) / 2, room.y + top);
}

void drawInto(Texture& target) {
    SDL_SetRenderTarget(Card::renderer, target.onCard().texture);
    drawStage();
    SDL_SetRenderTarget(Card::renderer, nullptr);
}

} // namespace

void Screen::open(const std::string& title, int width, int height) {
    close();
    const auto need = [](bool worked) {
        if (worked) return;
        const std::string why = SDL_GetError();
        close();
        throw std::runtime_error("no screen: " + why);
    };
    need(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // or it cuts Japanese after ten characters
    screen.window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
        height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    need(screen.window != nullptr);
    SDL_StopTextInput(); // until a field asks for it
    const bool isSeen = std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
    Card::renderer = SDL_CreateRenderer(screen.window, -1, isSeen ? SDL_RENDERER_PRESENTVSYNC : 0);
    need(Card::renderer != nullptr);
    if (isSeen) fitIntoDesktop(screen.window); // now, as the renderer makes the window anew
    ++Card::age;
}

void Screen::close() {
    if (!screen.window) return;
    screen = {.window = screen.window};
    if (Card::renderer) SDL_DestroyRenderer(Card::renderer);
    Card::renderer = nullptr;
    SDL_DestroyWindow(screen.window);
    screen.window = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Screen::isOpen() {
    return Card::renderer != nullptr;
}

Vec2 Screen::deviceSize() {
    if (!isOpen()) return Canvas::design;
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(window(), &width, &height); // the renderer tells its present target's
    return {float(width), float(height)};
}

Vec2 Screen::size() {
    const Vec2 device = deviceSize();
    if (screen.resolution.x <= 0) return device;
    if (device == screen.lowered || device.x <= 0 || device.y <= 0) return screen.resolution;
    // The player has given the window another shape since.
    const float height = std::min(screen.resolution.y, device.y);
    return {std::max(1.f, std::round(device.x * height / device.y)), height};
}

void Screen::setResolution(int width, int height) {
    screen.resolution = {float(width), float(height)};
    screen.lowered = deviceSize();
    screen.lower = width > 0 ? Texture::createTarget(width, height) : nullptr;
}

void Screen::draw() {
    if (!isOpen()) return;
    if (screen.lower) {
        if (const Vec2 whole = size(); screen.lower->size() != whole)
            screen.lower = Texture::createTarget(int(whole.x), int(whole.y));
        drawInto(*screen.lower);
        SDL_RenderCopy(Card::renderer, screen.lower->onCard().texture, nullptr, nullptr);
    } else {
        drawStage();
    }
    SDL_RenderPresent(Card::renderer);
}

TexturePtr Screen::picture() {
    const Texture::Complete complete;
    const Vec2 whole = size();
    const TexturePtr picture = Texture::createTarget(int(whole.x), int(whole.y));
    if (isOpen()) drawInto(*picture);
    return picture;
}

// Screen pixels for each of the window's units.
static Vec2 windowScale() {
    const Vec2 whole = Screen::size();
    if (!screen.window) return {1, 1};
    int width = 1, height = 1;
    SDL_GetWindowSize(screen.window, &width, &height);
    return {whole.x / float(width), whole.y / float(height)};
}

Vec2 Screen::fromWindow(Vec2 point) {
    const Vec2 scaled = point * windowScale();
    return {scaled.x, size().y - scaled.y};
}

Vec2 Screen::toWindow(Vec2 point) {
    const Vec2 scale = windowScale();
    return {point.x / scale.x, (size().y - point.y) / scale.y};
}

std::vector<Drawable*> Screen::graphicsAt(Vec2 point) {
    return Stage::graphicsAt(point);
}

SDL_Window* Screen::window() {
    return screen.window;
}

} // namespace engine
