// The page of one browser, without a window: what the game writes is done with it, and it writes back.
#pragma once

#include "engine/web/Letter.h"

#include <string_view>

struct _WebKitNavigationAction;
struct _WebKitWebView;
struct wpe_fdo_shm_exported_buffer;
struct wpe_view_backend;
struct wpe_view_backend_exportable_fdo;

class Page {
public:
    explicit Page(int game);
    void handle(const engine::Letter& letter);
    // Sixty times a second.
    void tick();

private:
    using About = engine::Letter::About;

    void listen(); // to what becomes of the pages
    void load(const std::string& url);
    void resize(int width, int height, float scale);
    bool mayGo(_WebKitNavigationAction* action);
    void touch(About what, int x, int y);
    void wheel(int x, int y, float notches);
    void take(wpe_fdo_shm_exported_buffer* buffer);
    void endLoading(bool worked);

    int game_;
    wpe_view_backend_exportable_fdo* exporter_ = nullptr;
    wpe_view_backend* backend_ = nullptr;
    _WebKitWebView* view_ = nullptr;

    std::string pixels_;     // as they came last
    float scale_ = 1;        // picture pixels for one of the page
    bool owesFrame_ = false; // the engine waits for permission to draw again
    int quietTicks_ = 0;     // since something changed
    bool isLoading_ = false, isAnswering_ = false;
    bool isBeginning_ = false; // the game's address may still lead to another one
    std::string origin_;       // of the page to which it has led
    int picturesToLoad_ = 0;   // still to come before the page counts as loaded
    int loads_ = 0, taps_ = 0;
};
