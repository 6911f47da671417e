/*
 * Runs functions on one thread with a GLib main loop of its own. The first run() starts it, each
 * call is queued there as a source that runs once, and the destructor stops and joins it.
 */
#include "engine/web/Browser.h"

#include "engine/Log.h"

#include <glib.h>

#include <thread>

namespace engine::Browser {
namespace {

struct Running {
    GMainContext* const context = g_main_context_new();
    GMainLoop* const loop = g_main_loop_new(context, false);
    std::thread thread{[this] {
        g_main_context_push_thread_default(context); // the library looks here for its thread
        g_main_loop_run(loop);
    }};

    // Before the library goes.
    ~Running() {
        // Queued like the other calls, because quitting a loop that doesn't run yet would have no
        // effect.
        run([this] { g_main_loop_quit(loop); });
        thread.join();
    }

    void run(std::function<void()> call) const {
        GSource* const source = g_idle_source_new();
        // Idle sources have a lower priority by default and would wait behind other events.
        g_source_set_priority(source, G_PRIORITY_DEFAULT);
        const auto runIt = +[](void* call) -> gboolean {
            guarded("browser", *static_cast<std::function<void()>*>(call));
            return G_SOURCE_REMOVE;
        };
        const auto drop = +[](void* call) { delete static_cast<std::function<void()>*>(call); };
        g_source_set_callback(source, runIt, new std::function(std::move(call)), drop);
        g_source_attach(source, context);
        // The context holds its own reference from here on.
        g_source_unref(source);
    }
};

} // namespace

void run(std::function<void()> call) {
    static const Running running;
    running.run(std::move(call));
}

} // namespace engine::Browser
