#include "engine/draw/Screen.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Card.h"
#include "engine/draw/Changes.h"
#include "engine/draw/Stage.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <array>
#include <span>
#include <stdexcept>
#include <string_view>
#include <utility>

namespace engine {
namespace {

struct ScreenState {
    SDL_Window* window = nullptr;
    Vec2 resolution;    // none: the device's
    Vec2 lowered;       // the device's size when that was set
    TexturePtr picture; // the one on show, in which only changes are drawn
    bool isPictureOld = false;
    float moved = 0; // how much of the last picture was new
    bool hasCard = true;
    bool hasFocus = true;     // until the system tells otherwise: without a window manager it never does
    uint64_t shownAt = 0;     // the time of the last picture
    uint64_t shownBefore = 0; // the time of the one before
};
ScreenState screen;

// SDL calls OpenGL accelerated also where the processor does it all.
bool hasGraphicsCard() {
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(Card::renderer, &info) != 0) return false;
    if (!std::string_view(info.name).starts_with("opengl")) return true;
    using GetString = const GLubyte*(APIENTRY*)(GLenum);
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const auto* const name = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
    if (!name) return true;
    const auto isCalled = [&](std::string_view part) {
        return std::string_view(name).find(part) != part.npos;
    };
    return !isCalled("llvmpipe") && !isCalled("softpipe") && !isCalled("swrast") && !isCalled("Software");
}

// In milliseconds; none: with every frame.
uint64_t timeBetweenPictures() {
    if (!screen.hasFocus) return 100; // people watch a battle beside other work
    return screen.hasCard ? 0 : 33;
}

void drawInto(Texture& target, std::span<const SDL_Rect> parts) {
    const Card::Into drawing(target.onCard().texture);
    for (const SDL_Rect& part : parts) Stage::draw(part);
}

// The driver makes its programs when it first draws, and that can take longer than two frames.
void warmUp() {
    const TexturePtr from = Texture::createTarget(16, 16), to = Texture::createTarget(16, 16);
    SDL_Texture* const picture = from->onCard().texture;
    const Card::Into drawing(to->onCard().texture);
    const SDL_Rect whole{0, 0, 16, 16};
    SDL_RenderSetClipRect(Card::renderer, &whole);
    constexpr SDL_Color white{255, 255, 255, 255};
    const SDL_Vertex corners[]{{{0, 0}, white, {0, 0}}, {{8, 0}, white, {1, 0}}, {{0, 8}, white, {0, 1}}};
    SDL_RenderGeometry(Card::renderer, picture, corners, 3, nullptr, 0);
}

bool isSeen() {
    return std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
}

// In the middle of the desktop, and no larger than that has room for, title bar included. It is chosen before there
// is a window: some desktops cut the height of one that is too high, and leave its width.
SDL_Rect placeOnDesktop(int width, int height) {
    constexpr int bars = 80;
    SDL_Rect display, room;
    if (!isSeen() || SDL_GetDisplayBounds(0, &display) != 0)
        return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
    // Some desktops tell of one room for all screens, and little or nothing of it may lie on this one.
    if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.h < display.h / 2) room = display;
    const float scale = std::min({1.f, float(room.w) / float(width), float(room.h - bars) / float(height)});
    width = int(std::lround(float(width) * scale));
    height = int(std::lround(float(height) * scale));
    return {room.x + (room.w - width) / 2, room.y + (room.h - height) / 2, width, height};
}

void copyToWindow(SDL_Texture* picture, bool fits) {
    SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_NONE);
    SDL_SetTextureScaleMode(picture, fits ? SDL_ScaleModeNearest : SDL_ScaleModeLinear); // nearest is quicker
    SDL_RenderCopy(Card::renderer, picture, nullptr, nullptr);
}

// Brings the picture up to date, and into the window. While all of it moves, the window gets it without that
// detour.
void present() {
    screen.shownBefore = std::exchange(screen.shownAt, SDL_GetTicks64());
    const Vec2 size = Screen::size();
    const SDL_Rect whole{0, 0, int(size.x), int(size.y)};
    if (!screen.picture || screen.picture->size() != size)
        screen.picture = Texture::createTarget(whole.w, whole.h);
    SDL_Texture* const picture = screen.picture->onCard().texture;

    auto parts = Changes::take(whole.w, whole.h);
    float area = 0;
    for (const SDL_Rect& part : parts) area += float(part.w) * float(part.h);
    const float movedBefore = std::exchange(screen.moved, area / (size.x * size.y));
    const bool fits = size == Screen::deviceSize();
    if (fits && std::min(movedBefore, screen.moved) >= 1) {
        Stage::draw(whole);
        screen.isPictureOld = true;
    } else {
        if (std::exchange(screen.isPictureOld, false)) parts = {&whole, 1};
        drawInto(*screen.picture, parts);
        copyToWindow(picture, fits);
    }
    SDL_RenderPresent(Card::renderer);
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
    if (SDL_GL_LoadLibrary(nullptr) != 0) { // some remote desktops have OpenGL only by way of EGL
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
        need(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
    }
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // or it cuts Japanese after ten characters
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // or the first click only gives the window the focus
    const SDL_Rect place = placeOnDesktop(width, height);
    screen.window = SDL_CreateWindow(
        title.c_str(), place.x, place.y, place.w, place.h, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    need(screen.window != nullptr);
    SDL_StopTextInput(); // until a field asks for it
    // SDL's own renderer without OpenGL can't blend as the game does.
    Card::renderer = SDL_CreateRenderer(
        screen.window, -1, SDL_RENDERER_ACCELERATED | (isSeen() ? SDL_RENDERER_PRESENTVSYNC : 0));
    if (!Card::renderer) SDL_SetError("there is no OpenGL");
    need(Card::renderer != nullptr);
    screen.hasCard = hasGraphicsCard();
    ++Card::age;
    warmUp();
    Changes::addAll();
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
    Changes::addAll();
}

void Screen::handle(const SDL_Event& event) {
    switch (event.type) {
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) screen.hasFocus = true;
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) screen.hasFocus = false;
        [[fallthrough]]; // it may have been uncovered, or got another size
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET: Changes::addAll();
    }
}

void Screen::drawChanges() {
    if (!isOpen()) return;
    Stage::update();
    constexpr uint64_t early = 5; // frames don't come to the millisecond
    if (!Changes::areThere() || SDL_GetTicks64() - screen.shownAt + early < timeBetweenPictures()) return;
    present();
}

int Screen::frameRate() {
    constexpr int least = 60, most = 120;
    constexpr uint64_t close = 25; // milliseconds: more than 30 pictures a second, with some room
    const uint64_t now = SDL_GetTicks64();
    const bool isMoving =
        screen.moved > 0.3f && now - screen.shownAt < close && screen.shownAt - screen.shownBefore < close;
    SDL_DisplayMode display;
    if (!isMoving || SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window()), &display) != 0)
        return least;
    return std::clamp(display.refresh_rate, least, most); // 0 where it is unknown
}

void Screen::draw() {
    if (!isOpen()) return;
    Stage::update();
    Changes::addAll();
    present();
}

TexturePtr Screen::picture() {
    const Texture::Complete complete;
    const Vec2 whole = size();
    const TexturePtr picture = Texture::createTarget(int(whole.x), int(whole.y));
    if (!isOpen()) return picture;
    picture->onCard(); // before the update, which makes room where it is short
    Stage::update();
    drawInto(*picture, std::array{SDL_Rect{0, 0, picture->width(), picture->height()}});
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
