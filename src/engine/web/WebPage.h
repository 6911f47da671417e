// A page in a browser without a window: its pictures come as textures, and fingers are told to it.
//
// The browser has a thread of its own: its start alone would hold up several frames. What happens in a page
// is told to the main thread, at the beginning of a frame.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/thread/Background.h"

#include <optional>
#include <utility>

namespace engine {

class WebPage {
public:
    enum class Finger { Down, Move, Up };

    // Its pictures are so many pixels large; one pixel of the page takes scale of them.
    WebPage(int width, int height, float scale);
    ~WebPage();

    void load(const std::string& url);
    void resize(int width, int height, float scale);
    // In pixels of the picture, from its upper left.
    void touch(Finger what, int x, int y);

    // Whether there is another picture since the last call.
    bool isRedrawn() { return std::exchange(shown_->isNew, false); }
    // The texts that the page has sent since the last call.
    std::vector<std::string> messages() { return std::exchange(shown_->messages, {}); }
    // None before the page has loaded.
    TexturePtr picture() const { return shown_->isLoaded ? shown_->picture : nullptr; }
    // Whether a load has failed since the last call.
    bool hasFailed() { return std::exchange(shown_->hasFailed, false); }

private:
    friend class BrowserPage;

    // What the main thread has been told.
    struct Shown {
        std::vector<std::string> messages;
        TexturePtr picture;
        bool isNew = false, isLoaded = false, hasFailed = false;
        std::optional<Background::Busy> loading;
        int loads = 0; // counts them, so that the end of an older one means nothing
        void endLoading(int load, bool worked);
    };
    std::shared_ptr<Shown> shown_ = std::make_shared<Shown>();
    int number_; // by which the browser's thread knows it
};

} // namespace engine
