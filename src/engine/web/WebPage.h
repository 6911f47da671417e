// A page in a browser without a window: its pictures come as textures, and fingers are told to it. The
// browser is a program of its own (see browser/), so that no frame of the game waits for it, and its end
// harms nobody.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/thread/Background.h"
#include "engine/web/Letter.h"

#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class WebPage {
public:
    // Its pictures are so many pixels large; one pixel of the page takes scale of them.
    WebPage(int width, int height, float scale);
    ~WebPage();

    void load(const std::string& url);
    void resize(int width, int height, float scale);
    // What a finger does there, in pixels of the picture, from its upper left.
    void touch(Letter::About what, int x, int y);
    // Turned there by so many notches.
    void wheel(int x, int y, float notches);

    // What the page has to tell since the last call.
    struct News {
        bool isRedrawn = false, hasFailed = false;
        std::vector<std::string> messages, links;
    };
    News news();
    // None before the page has loaded.
    Texture* picture() const { return isLoaded_ ? picture_.get() : nullptr; }

private:
    void tell(const Letter& letter);
    void listen();
    void take(Letter letter);
    void end();

    int socket_ = -1;
    int browser_ = 0; // its process
    TexturePtr picture_;
    bool isLoaded_ = false;

    struct Picture {
        int width, height;
        std::vector<Pixel> pixels; // the top row first
    };
    // What the browser has written, until the next frame asks for it.
    struct Inbox {
        std::mutex mutex;
        std::optional<Picture> picture;
        std::vector<std::string> messages, links;
        std::optional<bool> isLoaded; // or has failed
        int loads = 0, taps = 0;      // asked for so far
        std::optional<Background::Busy> loading, answering;
    } inbox_;
    std::thread listener_;
};

} // namespace engine
