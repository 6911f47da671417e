// The browser for one page of the game: a program of its own, which the game starts and talks to through a
// socket, the standard input (see engine/web/Letter.h). It ends when the game closes that.
#include "Page.h"

#include <glib-unix.h>

#include <cstdlib>
#include <iostream>
#include <string>
#include <unistd.h>

// Addresses of this machine are asked without a proxy, which would look on its own one. The engine has a
// setting for it, but a change of that cancels the page that has just been asked for.
static void passProxyBy() {
    const char* others = getenv("no_proxy");
    if (!others) others = getenv("NO_PROXY");
    setenv("no_proxy", (std::string(others ? others : "") + ",localhost,127.0.0.1,::1").c_str(), 1);
}

int main() try {
    passProxyBy();
    Page page(STDIN_FILENO);
    const auto read = +[](int game, GIOCondition, void* page) -> gboolean {
        const auto letter = engine::receive(game);
        if (!letter) _exit(0); // there is nothing to keep, and to clear up would take its time
        static_cast<Page*>(page)->handle(*letter);
        return true;
    };
    g_unix_fd_add(STDIN_FILENO, GIOCondition(G_IO_IN | G_IO_HUP), read, &page);
    const auto tick = +[](void* page) -> gboolean {
        static_cast<Page*>(page)->tick();
        return true;
    };
    g_timeout_add(1000 / 60, tick, &page);
    g_main_loop_run(g_main_loop_new(nullptr, false));
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
