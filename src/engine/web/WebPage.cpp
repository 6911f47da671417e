#include "engine/web/WebPage.h"

#include "engine/Log.h"
#include "engine/net/Http.h"

#include <wayland-server.h>
#include <wpe/fdo.h>
#include <wpe/unstable/fdo-shm.h>
#include <wpe/webkit.h>

#include <cmath>

namespace engine {
namespace {

// A page that stands still is drawn again only now and then; WebKit itself would never rest.
constexpr int FramesAtRest = 15;

void startBrowser() {
    static const bool started = wpe_loader_init("libWPEBackend-fdo-1.0.so.1") && wpe_fdo_initialize_shm();
    if (!started) throw std::runtime_error("the browser cannot start");
}

// Whether the server had an error to tell instead of the page.
bool isRefused(WebKitWebView* view) {
    WebKitWebResource* const page = webkit_web_view_get_main_resource(view);
    WebKitURIResponse* const response = page ? webkit_web_resource_get_response(page) : nullptr;
    return response && webkit_uri_response_get_status_code(response) >= 400;
}

// What a page writes itself has no address.
bool isAllowed(const std::string& url) {
    if (Http::isSafe(url) || url.starts_with("about:")) return true;
    logError(url + ": not an https address");
    return false;
}

// Where the page wants to go, or one of its frames.
std::string target(WebKitPolicyDecision* decision) {
    WebKitNavigationAction* const action =
        webkit_navigation_policy_decision_get_navigation_action(WEBKIT_NAVIGATION_POLICY_DECISION(decision));
    return webkit_uri_request_get_uri(webkit_navigation_action_get_request(action));
}

std::vector<WebPage*> pages;
bool areGoingOn = false;

uint32_t inPage(int pixels, float scale) {
    return uint32_t(std::lround(float(pixels) / scale));
}

} // namespace

WebPage::WebPage(int width, int height, float scale) {
    startBrowser();
    static const wpe_view_backend_exportable_fdo_client client{
        .export_shm_buffer = [](void* self, wpe_fdo_shm_exported_buffer* buffer) {
            static_cast<WebPage*>(self)->take(buffer);
        }};
    exporter_ =
        wpe_view_backend_exportable_fdo_create(&client, this, inPage(width, scale), inPage(height, scale));
    backend_ = wpe_view_backend_exportable_fdo_get_view_backend(exporter_);

    // Nothing that a page leaves behind is kept.
    WebKitWebContext* const context = webkit_web_context_new_ephemeral();
    WebKitUserContentManager* const content = webkit_user_content_manager_new();
    const auto received = +[](WebKitUserContentManager*, WebKitJavascriptResult* result, WebPage* self) {
        char* text = jsc_value_to_string(webkit_javascript_result_get_js_value(result));
        self->messages_.emplace_back(text);
        g_free(text);
    };
    g_signal_connect(content, "script-message-received::game", G_CALLBACK(received), this);
    webkit_user_content_manager_register_script_message_handler(content, "game");

    const auto destroyExporter = +[](void* exporter) {
        wpe_view_backend_exportable_fdo_destroy(static_cast<wpe_view_backend_exportable_fdo*>(exporter));
    };
    view_ = WEBKIT_WEB_VIEW(g_object_new(WEBKIT_TYPE_WEB_VIEW, "backend",
        webkit_web_view_backend_new(backend_, destroyExporter, exporter_), "web-context", context,
        "user-content-manager", content, nullptr));
    g_object_unref(content);
    g_object_unref(context);

    const auto changed = +[](WebKitWebView*, WebKitLoadEvent event, WebPage* self) {
        if (event != WEBKIT_LOAD_FINISHED || !self->loading_) return;
        if (isRefused(self->view_)) return self->endLoading(false);
        self->picturesToLoad_ = 2; // the first may be under way already
        self->quietFrames_ = 0;
    };
    g_signal_connect(view_, "load-changed", G_CALLBACK(changed), this);
    const auto decides = +[](WebKitWebView*, WebKitPolicyDecision* decision, WebKitPolicyDecisionType type,
                              void*) -> gboolean {
        if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE || isAllowed(target(decision))) return false;
        webkit_policy_decision_ignore(decision);
        return true;
    };
    g_signal_connect(view_, "decide-policy", G_CALLBACK(decides), this);
    const auto failed =
        +[](WebKitWebView*, WebKitLoadEvent, char* url, GError* error, WebPage* self) -> gboolean {
        if (g_error_matches(error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED))
            return false; // for another
        const bool isForbidden = g_error_matches(
            error, WEBKIT_POLICY_ERROR, WEBKIT_POLICY_ERROR_FRAME_LOAD_INTERRUPTED_BY_POLICY_CHANGE);
        if (isForbidden && !self->loading_) return false; // it stays where it is
        logError(std::string(url) + ": " + error->message);
        self->endLoading(false);
        return true;
    };
    g_signal_connect(view_, "load-failed", G_CALLBACK(failed), this);

    wpe_view_backend_dispatch_set_device_scale_factor(backend_, scale);
    wpe_view_backend_add_activity_state(backend_, wpe_view_activity_state_visible |
                                                      wpe_view_activity_state_focused |
                                                      wpe_view_activity_state_in_window);
    pages.push_back(this);
    if (!std::exchange(areGoingOn, true)) Background::post(letAllGoOn);
}

WebPage::~WebPage() {
    std::erase(pages, this);
    g_signal_handlers_disconnect_by_data(webkit_web_view_get_user_content_manager(view_), this);
    g_signal_handlers_disconnect_by_data(view_, this);
    g_object_unref(view_);
}

void WebPage::load(const std::string& url) {
    loading_.emplace();
    isLoaded_ = false;
    picturesToLoad_ = 0;
    quietFrames_ = 0;
    if (!isAllowed(url)) return endLoading(false);
    // A proxy would look on its own machine.
    webkit_website_data_manager_set_network_proxy_settings(webkit_web_view_get_website_data_manager(view_),
        Http::isHere(url) ? WEBKIT_NETWORK_PROXY_MODE_NO_PROXY : WEBKIT_NETWORK_PROXY_MODE_DEFAULT, nullptr);
    webkit_web_view_load_uri(view_, url.c_str());
}

void WebPage::resize(int width, int height, float scale) {
    wpe_view_backend_dispatch_set_device_scale_factor(backend_, scale);
    wpe_view_backend_dispatch_set_size(backend_, inPage(width, scale), inPage(height, scale));
}

void WebPage::touch(Finger what, int x, int y) {
    const auto type = what == Finger::Down   ? wpe_input_touch_event_type_down
                      : what == Finger::Move ? wpe_input_touch_event_type_motion
                                             : wpe_input_touch_event_type_up;
    const auto time = uint32_t(g_get_monotonic_time() / 1000);
    const wpe_input_touch_event_raw point{type, time, 0, x, y};
    wpe_input_touch_event event{&point, 1, type, 0, time, 0};
    wpe_view_backend_dispatch_touch_event(backend_, &event);
    quietFrames_ = 0;
    if (what == Finger::Up) answering_.emplace();
}

// Posts itself anew each time it runs, so that pages also load while a replay holds back the frames.
void WebPage::letAllGoOn() {
    for (WebPage* page : pages) page->letDraw();
    for (int i = 0; i < 100 && g_main_context_iteration(nullptr, false); ++i) {
    }
    areGoingOn = !pages.empty();
    if (areGoingOn) Background::post(letAllGoOn);
}

void WebPage::letDraw() {
    ++quietFrames_;
    if (quietFrames_ > 100) { // it has nothing more to show
        answering_.reset();
        if (picturesToLoad_ > 0) endLoading(true);
    }
    const bool rests = quietFrames_ > 2 * FramesAtRest && quietFrames_ % FramesAtRest != 0;
    if (!owesFrame_ || rests) return;
    owesFrame_ = false;
    wpe_view_backend_exportable_fdo_dispatch_frame_complete(exporter_);
}

void WebPage::endLoading(bool worked) {
    loading_.reset();
    picturesToLoad_ = 0;
    isLoaded_ = worked;
    failed_ = !worked;
    isNew_ = true;
}

void WebPage::take(wpe_fdo_shm_exported_buffer* buffer) {
    wl_shm_buffer* const shared = wpe_fdo_shm_exported_buffer_get_shm_buffer(buffer);
    const int width = wl_shm_buffer_get_width(shared), height = wl_shm_buffer_get_height(shared);
    const int stride = wl_shm_buffer_get_stride(shared);
    wl_shm_buffer_begin_access(shared);
    const auto* bytes = static_cast<const char*>(wl_shm_buffer_get_data(shared));
    const std::string_view now(bytes, size_t(stride) * size_t(height));
    if (now != pixels_) {
        pixels_ = now;
        quietFrames_ = 0;
        isNew_ = true;
        // It comes as blue, green, red, alpha, the top row first.
        std::vector<Pixel> turned(size_t(width) * size_t(height));
        for (int y = 0; y < height; ++y) {
            const auto* from = reinterpret_cast<const uint8_t*>(bytes) + ptrdiff_t(stride) * (height - 1 - y);
            Pixel* to = &turned[size_t(width) * size_t(y)];
            for (int x = 0; x < width; ++x, from += 4) to[x] = {from[2], from[1], from[0], 255};
        }
        if (!picture_ || picture_->width() != width || picture_->height() != height)
            picture_ = Texture::create(width, height);
        picture_->write(0, 0, width, height, turned);
    }
    wl_shm_buffer_end_access(shared);
    wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(exporter_, buffer);
    owesFrame_ = true;
    if (picturesToLoad_ > 0 && --picturesToLoad_ == 0) endLoading(true);
}

} // namespace engine
