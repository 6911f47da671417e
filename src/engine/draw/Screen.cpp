#include "engine/draw/Screen.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Card.h"
#include "engine/draw/Stage.h"

#include <SDL.h>

#include <stdexcept>

namespace engine {
namespace {

struct ScreenState {
    SDL_Window* window = nullptr;
    Vec2 resolution;  // none: the device's
    TexturePtr lower; // what is drawn into at a lower resolution
};
ScreenState screen;

void drawStage() {
    SDL_SetRenderDrawBlendMode(Card::renderer, Card::blending());
    SDL_SetRenderDrawColor(Card::renderer, 0, 0, 0, 255);
    SDL_RenderClear(Card::renderer);
    Stage::draw();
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
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl,opengles2");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    screen.window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
        height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    need(screen.window != nullptr);
    const bool isSeen = std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
    Card::renderer = SDL_CreateRenderer(screen.window, -1, isSeen ? SDL_RENDERER_PRESENTVSYNC : 0);
    need(Card::renderer != nullptr);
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
    return screen.resolution.x > 0 ? screen.resolution : deviceSize();
}

void Screen::setResolution(int width, int height) {
    screen.resolution = {float(width), float(height)};
    screen.lower = width > 0 ? Texture::createTarget(width, height) : nullptr;
}

void Screen::draw() {
    if (!isOpen()) return;
    if (screen.lower) {
        drawInto(*screen.lower);
        SDL_RenderCopy(Card::renderer, screen.lower->onCard().texture, nullptr, nullptr);
    } else {
        drawStage();
    }
    SDL_RenderPresent(Card::renderer);
}

TexturePtr Screen::picture() {
    const Vec2 whole = size();
    const TexturePtr picture = Texture::createTarget(int(whole.x), int(whole.y));
    if (isOpen()) drawInto(*picture);
    return picture;
}

Vec2 Screen::fromWindow(Vec2 point) {
    const Vec2 whole = size();
    int width = int(whole.x), height = int(whole.y);
    if (screen.window) SDL_GetWindowSize(screen.window, &width, &height);
    return {point.x * whole.x / float(width), whole.y - point.y * whole.y / float(height)};
}

std::vector<Drawable*> Screen::graphicsAt(Vec2 point) {
    return Stage::graphicsAt(point);
}

SDL_Window* Screen::window() {
    return screen.window;
}

} // namespace engine
