/*
 * Runs a web page without a window and passes its pictures, messages and followed links to the
 * game as letters. The game's own letters come in through `handle`, which loads, resizes or hands
 * input to the engine. The engine answers through callbacks that hold a plain pointer to the Page,
 * so it must stay where it is while they are connected. Time is counted in calls of `tick`: these
 * decide when a load or a tap is done, and they acknowledge each picture that `take` received,
 * without which the engine doesn't draw the next.
 */
#include "Page.h"

#include "engine/net/Address.h"

#include <wayland-server.h>
#include <wpe/fdo.h>
#include <wpe/unstable/fdo-shm.h>
#include <wpe/webkit.h>

#include <cmath>
#include <functional>
#include <iostream>
#include <stdexcept>
#include <utility>

using engine::Letter, engine::send;

namespace {

// The interface of the library is another one in Debian 13. Of what a page leaves behind, an ephemeral storage keeps
// nothing.
#ifdef WEBKIT_TYPE_NETWORK_SESSION
const char* const storage = "network-session";
// Both branches define the same names, so that the code below needn't know which library it has.
constexpr auto newEphemeralStorage = webkit_network_session_new_ephemeral;
using Message = JSCValue;
// Here the signal hands over the value itself, so there is nothing to unwrap.
constexpr std::identity valueOf;
void takeMessages(WebKitUserContentManager* content) {
    webkit_user_content_manager_register_script_message_handler(content, "game", nullptr);
}
#else
const char* const storage = "web-context";
constexpr auto newEphemeralStorage = webkit_web_context_new_ephemeral;
using Message = WebKitJavascriptResult;
constexpr auto valueOf = webkit_javascript_result_get_js_value;
void takeMessages(WebKitUserContentManager* content) {
    webkit_user_content_manager_register_script_message_handler(content, "game");
}
#endif

// After so long without a change, a page has nothing more to show.
constexpr int TicksToRest = 12;
// Then it is drawn again only now and then; the engine itself would never rest.
constexpr int TicksAtRest = 15;

// How far a notch of the mouse wheel takes the page, in its own pixels; as in the game's lists.
constexpr float notch = 120;

// Whether the server had an error to tell instead of the page.
bool isRefused(WebKitWebView* view) {
    // To WebKit an error page from the server is a load that went well, so the status has to be
    // asked for. Without a response nothing counts as refused.
    WebKitWebResource* const page = webkit_web_view_get_main_resource(view);
    WebKitURIResponse* const response = page ? webkit_web_resource_get_response(page) : nullptr;
    return response && webkit_uri_response_get_status_code(response) >= 400;
}

// What a page writes itself has no address.
bool isAllowed(const std::string& url) {
    if (engine::Address::isSafe(url) || url.starts_with("about:")) return true;
    std::cerr << url << ": not an https address\n";
    return false;
}

// They come as blue, green, red, alpha.
std::string inOrder(const char* row, int width, int height, int stride) {
    // Filled with 0xff beforehand, so that each pixel is opaque and only its three colours need
    // copying: the bytes 40 21 2a become 2a 21 40. A row may be longer in memory than its pixels,
    // so the source advances by the stride while the result is packed.
    std::string ordered(4 * size_t(width) * size_t(height), '\xff');
    char* to = ordered.data();
    for (; height > 0; --height, row += stride) {
        for (const char* from = row; from < row + 4 * width; from += 4, to += 4)
            to[0] = from[2], to[1] = from[1], to[2] = from[0];
    }
    return ordered;
}

} // namespace

Page::Page(int game) : game_(game) {
    if (!wpe_loader_init("libWPEBackend-fdo-1.0.so.1") || !wpe_fdo_initialize_shm())
        throw std::runtime_error("the browser cannot start");
    // Static, because the exporter still calls it long after the constructor has returned.
    static const wpe_view_backend_exportable_fdo_client client{
        .export_shm_buffer = [](void* self, wpe_fdo_shm_exported_buffer* buffer) {
            static_cast<Page*>(self)->take(buffer);
        }};
    // One pixel in size until the first Resize arrives.
    exporter_ = wpe_view_backend_exportable_fdo_create(&client, this, 1, 1);
    backend_ = wpe_view_backend_exportable_fdo_get_view_backend(exporter_);

    WebKitUserContentManager* const content = webkit_user_content_manager_new();
    // The plus turns the lambda into a plain function pointer, which the signal needs. The text
    // from the engine belongs to us and has to be freed after sending.
    const auto received = +[](WebKitUserContentManager*, Message* message, Page* self) {
        char* text = jsc_value_to_string(valueOf(message));
        send(self->game_, {About::Message, 0, 0, 1, text});
        g_free(text);
    };
    // Connected before the name is registered, so that no message can arrive unheard.
    g_signal_connect(content, "script-message-received::game", G_CALLBACK(received), this);
    takeMessages(content);

    // These properties can only be set while the view is being created.
    view_ = WEBKIT_WEB_VIEW(
        g_object_new(WEBKIT_TYPE_WEB_VIEW, "backend", webkit_web_view_backend_new(backend_, nullptr, nullptr),
            storage, newEphemeralStorage(), "user-content-manager", content, nullptr));
    // That of the game's pages; a white one flashes before their style has come.
    WebKitColor ground{0x2a / 255.0, 0x21 / 255.0, 0x40 / 255.0, 1};
    webkit_web_view_set_background_color(view_, &ground);
    listen();

    // WebKit holds back the drawing and timers of a page that it takes for hidden.
    wpe_view_backend_add_activity_state(backend_, wpe_view_activity_state_visible |
                                                      wpe_view_activity_state_focused |
                                                      wpe_view_activity_state_in_window);
}

void Page::listen() {
    const auto changed = +[](WebKitWebView*, WebKitLoadEvent event, Page* self) {
        // Only the first commit after a load sets the origin. It is taken from the view and not
        // from the address asked for, as redirects may have led elsewhere.
        if (event == WEBKIT_LOAD_COMMITTED && std::exchange(self->isBeginning_, false))
            self->origin_ = engine::Address::origin(webkit_web_view_get_uri(self->view_));
        // A finished event also follows a failed load, which has been reported by then, and later
        // navigations within the page, which nobody waits for.
        if (event != WEBKIT_LOAD_FINISHED || !self->isLoading_) return;
        if (isRefused(self->view_)) return self->endLoading(false);
        self->picturesToLoad_ = 2; // the first may be under way already
        self->quietTicks_ = 0;
    };
    g_signal_connect(view_, "load-changed", G_CALLBACK(changed), this);
    const auto decides = +[](WebKitWebView*, WebKitPolicyDecision* decision, WebKitPolicyDecisionType type,
                              Page* self) -> gboolean {
        // False leaves the decision to WebKit, true says that it has been made here. The two other
        // types, a navigation and a new window, both carry a navigation action, so the cast below
        // holds.
        if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE) return false;
        auto* const wanted = WEBKIT_NAVIGATION_POLICY_DECISION(decision);
        if (self->mayGo(webkit_navigation_policy_decision_get_navigation_action(wanted))) return false;
        webkit_policy_decision_ignore(decision);
        return true;
    };
    g_signal_connect(view_, "decide-policy", G_CALLBACK(decides), this);
    const auto failed =
        +[](WebKitWebView*, WebKitLoadEvent, char* url, GError* error, Page* self) -> gboolean {
        if (g_error_matches(error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED))
            return false; // for another
        const bool isForbidden = g_error_matches(
            error, WEBKIT_POLICY_ERROR, WEBKIT_POLICY_ERROR_FRAME_LOAD_INTERRUPTED_BY_POLICY_CHANGE);
        // Ignoring a navigation in `decide-policy` comes back as this error. Later on the old page
        // simply remains, but at the beginning there is none to remain on, so the load has failed.
        if (isForbidden && !self->isBeginning_) return false; // it stays where it is
        self->isBeginning_ = false;
        std::cerr << url << ": " << error->message << "\n";
        self->endLoading(false);
        return true;
    };
    g_signal_connect(view_, "load-failed", G_CALLBACK(failed), this);
}

// Messages don't say which frame they come from, so that strangers get none.
bool Page::mayGo(WebKitNavigationAction* action) {
    const std::string url = webkit_uri_request_get_uri(webkit_navigation_action_get_request(action));
    // This covers the redirects of the first load too: they may change the origin, but not leave
    // https.
    if (isBeginning_) return isAllowed(url);
    if (url.starts_with("about:") || engine::Address::origin(url) == origin_) return true;
    // A script that clicks a link by itself doesn't count. The page stays put either way; the game
    // is only told where the player wanted to go.
    const bool isFollowed =
        webkit_navigation_action_get_navigation_type(action) == WEBKIT_NAVIGATION_TYPE_LINK_CLICKED &&
        webkit_navigation_action_is_user_gesture(action);
    if (isFollowed) send(game_, {About::Link, 0, 0, 1, url});
    return false;
}

void Page::handle(const Letter& letter) {
    switch (letter.about) {
    case About::Load: return load(letter.text);
    case About::Resize: return resize(letter.x, letter.y, letter.value);
    case About::Down:
    case About::Move:
    case About::Up: return touch(letter.about, letter.x, letter.y);
    case About::Wheel: return wheel(letter.x, letter.y, letter.value);
    default: break;
    }
}

void Page::load(const std::string& url) {
    // The number goes out with Loaded or Failed, so that the game can tell which load is meant.
    ++loads_;
    isLoading_ = isBeginning_ = true;
    picturesToLoad_ = 0;
    if (!isAllowed(url)) return endLoading(false);
    webkit_web_view_load_uri(view_, url.c_str());
}

void Page::resize(int width, int height, float scale) {
    scale_ = scale;
    // The engine reckons in the page's own pixels: a width of 750 at scale 2 makes 375. The scale
    // must not be 0.
    const auto inPage = [scale](int pixels) { return uint32_t(std::lround(float(pixels) / scale)); };
    wpe_view_backend_dispatch_set_device_scale_factor(backend_, scale);
    wpe_view_backend_dispatch_set_size(backend_, inPage(width), inPage(height));
}

void Page::touch(About what, int x, int y) {
    const auto type = what == About::Down   ? wpe_input_touch_event_type_down
                      : what == About::Move ? wpe_input_touch_event_type_motion
                                            : wpe_input_touch_event_type_up;
    const auto time = uint32_t(g_get_monotonic_time() / 1000);
    const wpe_input_touch_event_raw point{type, time, 0, x, y};
    wpe_input_touch_event event{&point, 1, type, 0, time, 0};
    wpe_view_backend_dispatch_touch_event(backend_, &event);
    quietTicks_ = 0;
    // Only a lifted finger is a tap to be answered. If several come before the page is quiet, they
    // share one answer, which carries the latest count.
    if (what != About::Up) return;
    isAnswering_ = true;
    ++taps_;
}

void Page::wheel(int x, int y, float notches) {
    constexpr auto type = wpe_input_axis_event_type(
        wpe_input_axis_event_type_mask_2d | wpe_input_axis_event_type_motion_smooth);
    const auto time = uint32_t(g_get_monotonic_time() / 1000);
    wpe_input_axis_2d_event event{{type, time, x, y, 0, 0, 0}, 0, notches * notch * scale_};
    // Only the base is passed; the 2d bit in its type tells the receiver that the larger event
    // lies around it.
    wpe_view_backend_dispatch_axis_event(backend_, &event.base);
    quietTicks_ = 0;
}

void Page::tick() {
    ++quietTicks_;
    // Quiet means that neither input nor a changed picture has come for 13 ticks.
    if (quietTicks_ > TicksToRest) {
        if (isAnswering_) send(game_, {About::Answered, taps_, 0, 1, {}});
        isAnswering_ = false;
        if (picturesToLoad_ > 0 && !pixels_.empty()) endLoading(true); // a busy machine draws late
    }
    // Up to the 30th quiet tick each owed frame is acknowledged at once, after that only on ticks
    // 45, 60 and so on. Input or a new picture sets the count back to 0 and with it the full pace.
    const bool rests = quietTicks_ > 2 * TicksAtRest && quietTicks_ % TicksAtRest != 0;
    if (!owesFrame_ || rests) return;
    owesFrame_ = false;
    wpe_view_backend_exportable_fdo_dispatch_frame_complete(exporter_);
}

void Page::endLoading(bool worked) {
    // Cleared first, so that a picture or finished event that comes later doesn't report the same
    // load again.
    isLoading_ = false;
    picturesToLoad_ = 0;
    send(game_, {worked ? About::Loaded : About::Failed, loads_, 0, 1, {}});
}

void Page::take(wpe_fdo_shm_exported_buffer* buffer) {
    wl_shm_buffer* const shared = wpe_fdo_shm_exported_buffer_get_shm_buffer(buffer);
    const int width = wl_shm_buffer_get_width(shared), height = wl_shm_buffer_get_height(shared);
    const int stride = wl_shm_buffer_get_stride(shared);
    wl_shm_buffer_begin_access(shared);
    const auto* bytes = static_cast<const char*>(wl_shm_buffer_get_data(shared));
    const std::string_view now(bytes, size_t(stride) * size_t(height));
    // The engine may hand over a picture before it has drawn on it. A page is opaque, even a black one.
    const bool isDrawn = now.find_first_not_of('\0') != now.npos;
    // A picture equal to the last one is neither sent nor ends the quiet, or else a page that
    // keeps redrawing the same would never rest.
    if (isDrawn && now != pixels_) {
        pixels_ = now;
        quietTicks_ = 0;
        send(game_, {About::Picture, width, height, 1, inOrder(bytes, width, height, stride)});
    }
    wl_shm_buffer_end_access(shared);
    // From here on the engine may draw into this memory again, so all reading and copying has to
    // be done before.
    wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(exporter_, buffer);
    owesFrame_ = true;
    // Unchanged pictures count here as well. The letter with the picture has gone out before, so
    // the game has something to show when Loaded arrives.
    if (isDrawn && picturesToLoad_ > 0 && --picturesToLoad_ == 0) endLoading(true);
}
