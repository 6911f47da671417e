// The window and what is shown in it. Points on the screen are in its own pixels, from the lower left; the
// pointer is told in them too.
#pragma once

#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

struct SDL_Window;
union SDL_Event;

namespace engine {

class Drawable;

class Screen {
public:
    // Opens the window, of so many pixels, or smaller in the same shape where the desktop has no room. Throws
    // when there is no way to draw. With SDL_VIDEODRIVER=offscreen it needs no display.
    static void open(const std::string& title, int width, int height);
    static void close();
    static bool isOpen();

    // What everything is drawn at: the device's resolution, or a lower one.
    static Vec2 size();
    static Vec2 deviceSize();
    // Draws at a lower resolution from now on, stretched over the window. 0 × 0 returns to the device's.
    static void setResolution(int width, int height);

    // Draws all canvases and cameras, and shows the frame.
    static void draw();

    // The same, but draws only those parts that differ from the picture on show. What moves is drawn less often
    // where nobody looks closely, and where the processor has to do a graphics card's work.
    static void drawChanges();

    // How many frames a second are worth running: as many as the display shows, from 60 to 120, while pictures
    // follow each other closely and much of them moves; else 60.
    static int frameRate();

    // What the system tells of the window.
    static void handle(const SDL_Event& event);

    // The frame as it is now, drawn for this; for pictures of tests and for saving.
    static TexturePtr picture();

    // A point of the window, as window events tell it (from the upper left), on the screen.
    static Vec2 fromWindow(Vec2 point);
    static Vec2 toWindow(Vec2 point);

    // The interface graphics at a point that take the pointer, the front one first. What is clipped away is
    // not there.
    static std::vector<Drawable*> graphicsAt(Vec2 point);

    static SDL_Window* window();
};

} // namespace engine
