#include "engine/web/WebPage.h"

#include "engine/web/Browser.h"
#include "engine/web/BrowserPage.h"

#include <glib.h>

#include <map>

namespace engine {
namespace {

// Only the browser's thread uses them.
std::map<int, BrowserPage>& pages() {
    static std::map<int, BrowserPage>& all = *new std::map<int, BrowserPage>;
    return all;
}

// Begins with the first page and ends after the last one.
void letAllDraw() {
    constexpr unsigned frame = 16; // milliseconds
    static bool isGoingOn = false;
    if (std::exchange(isGoingOn, true)) return;
    const auto next = +[](void*) -> gboolean {
        for (auto& [number, page] : pages()) page.letDraw();
        return isGoingOn = !pages().empty();
    };
    GSource* const source = g_timeout_source_new(frame);
    g_source_set_callback(source, next, nullptr, nullptr);
    g_source_attach(source, g_main_context_get_thread_default());
    g_source_unref(source);
}

BrowserPage* pageOf(int number) {
    const auto found = pages().find(number);
    return found == pages().end() ? nullptr : &found->second; // none when the browser could not start
}

} // namespace

WebPage::WebPage(int width, int height, float scale) {
    static int count = 0;
    number_ = ++count;
    Browser::run([=, number = number_, shown = std::weak_ptr(shown_)] {
        pages().try_emplace(number, width, height, scale, shown);
        letAllDraw();
    });
}

WebPage::~WebPage() {
    Browser::run([number = number_] { pages().erase(number); });
}

void WebPage::load(const std::string& url) {
    shown_->loading.emplace();
    shown_->isLoaded = false;
    Browser::run([=, number = number_, load = ++shown_->loads, shown = std::weak_ptr(shown_)] {
        if (BrowserPage* page = pageOf(number)) return page->load(url, load);
        Background::post([=] {
            if (const auto waiting = shown.lock()) waiting->endLoading(load, false);
        });
    });
}

void WebPage::resize(int width, int height, float scale) {
    Browser::run([=, number = number_] {
        if (BrowserPage* page = pageOf(number)) page->resize(width, height, scale);
    });
}

void WebPage::touch(Finger what, int x, int y) {
    // What a tap leads to is worth waiting for.
    const auto answer = what == Finger::Up ? std::make_shared<Background::Busy>() : nullptr;
    Browser::run([=, number = number_] {
        if (BrowserPage* page = pageOf(number)) page->touch(what, x, y, answer);
    });
}

void WebPage::Shown::endLoading(int load, bool worked) {
    if (load != loads) return;
    loading.reset();
    isLoaded = worked;
    hasFailed = !worked;
    isNew = true;
}

} // namespace engine
