// A page in a browser without a window: its pictures come as textures, and fingers are told to it.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/thread/Background.h"

#include <optional>
#include <utility>

struct _WebKitWebView;
struct wpe_fdo_shm_exported_buffer;
struct wpe_view_backend;
struct wpe_view_backend_exportable_fdo;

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
    bool isRedrawn() { return std::exchange(isNew_, false); }
    // The texts that the page has sent since the last call.
    std::vector<std::string> messages() { return std::exchange(messages_, {}); }
    // None before the page has loaded.
    TexturePtr picture() const { return isLoaded_ ? picture_ : nullptr; }
    // Whether a load has failed since the last call.
    bool hasFailed() { return std::exchange(failed_, false); }

private:
    static void letAllGoOn();
    void letDraw();
    void endLoading(bool worked);
    void take(wpe_fdo_shm_exported_buffer* buffer);

    wpe_view_backend_exportable_fdo* exporter_ = nullptr;
    wpe_view_backend* backend_ = nullptr;
    _WebKitWebView* view_ = nullptr;

    std::vector<std::string> messages_;
    TexturePtr picture_;
    std::string pixels_; // as they came last
    bool isNew_ = false, isLoaded_ = false, failed_ = false;
    bool owesFrame_ = false; // the browser waits for permission to draw again
    int quietFrames_ = 0;    // since something changed
    int picturesToLoad_ = 0; // still to come before the page counts as loaded
    std::optional<Background::Busy> loading_;
    std::optional<Background::Busy> answering_; // what a tap leads to
};

} // namespace engine
