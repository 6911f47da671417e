// What stands behind a WebPage on the browser's thread.
#pragma once

#include "engine/web/WebPage.h"

#include <atomic>
#include <functional>

struct _WebKitWebView;
struct wpe_fdo_shm_exported_buffer;
struct wpe_view_backend;
struct wpe_view_backend_exportable_fdo;

namespace engine {

class BrowserPage {
public:
    BrowserPage(int width, int height, float scale, std::weak_ptr<WebPage::Shown> shown);
    ~BrowserPage();

    void load(const std::string& url, int number);
    void resize(int width, int height, float scale);
    // The answer is given up when the page has nothing new to show for a while.
    void touch(WebPage::Finger what, int x, int y, std::shared_ptr<Background::Busy> answer);
    // To be called as often as frames are drawn.
    void letDraw();

private:
    // On the main thread, unless its page has gone.
    void tell(std::function<void(WebPage::Shown&)> news) const;
    void endLoading(bool worked);
    void take(wpe_fdo_shm_exported_buffer* buffer);

    const std::weak_ptr<WebPage::Shown> shown_;
    wpe_view_backend_exportable_fdo* exporter_ = nullptr;
    wpe_view_backend* backend_ = nullptr;
    _WebKitWebView* view_ = nullptr;

    std::string pixels_;     // as they came last
    bool isLoading_ = false; // from when it is asked for until its pictures are there
    int load_ = 0;
    bool owesFrame_ = false; // the browser waits for permission to draw again
    std::shared_ptr<std::atomic<bool>> isTaken_ =
        std::make_shared<std::atomic<bool>>(true); // the last picture
    int quietFrames_ = 0;                          // since something changed
    std::shared_ptr<Background::Busy> answer_;     // what a tap leads to
    int picturesToLoad_ = 0;                       // still to come before the page counts as loaded
};

} // namespace engine
