/*
 * Runs a browser as a process of its own and exchanges letters with it over one socket pair. The
 * game's thread writes the letters, while a listener thread reads the answers and puts them into
 * an inbox guarded by a mutex. news() empties that inbox on the caller's thread, and only there is
 * the texture changed. If sending fails or reading ends, end() marks the page as failed and drops
 * both busy marks.
 */
#include "engine/web/WebPage.h"

#include "engine/Log.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <filesystem>
#include <system_error>

namespace engine {
namespace {

// Starts the browser, which lies beside this program; its standard input is the other end of the socket.
int startBrowser(int itsEnd) {
    const auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("browser").string();
    char* const words[] = {const_cast<char*>(program.c_str()), nullptr};
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // Both ends are close-on-exec, but a duplicate doesn't inherit that flag, so the browser keeps
    // just its standard input.
    posix_spawn_file_actions_adddup2(&actions, itsEnd, STDIN_FILENO);
    pid_t process = 0;
    const int error = posix_spawn(&process, program.c_str(), &actions, nullptr, words, environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0) logError("the browser cannot start: " + std::generic_category().message(error));
    return error == 0 ? process : 0;
}

} // namespace

WebPage::WebPage(int width, int height, float scale) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        throw std::system_error(errno, std::generic_category(), "no socket for the browser");
    socket_ = ends[0];
    const timeval patience{0, 100'000}; // a browser that hangs must not hold up the game
    setsockopt(socket_, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
    browser_ = startBrowser(ends[1]);
    // The game must not keep this end: once the browser exits, nobody else holds it and receive()
    // comes to its end. If the browser never started, the listener finds that out at once.
    close(ends[1]);
    listener_ = std::thread([this] { listen(); });
    resize(width, height, scale);
}

// The browser has nothing to keep, and may hang.
WebPage::~WebPage() {
    // Shutting down wakes the listener from receive(). The descriptor is closed only after the
    // join, so the thread can't read from a number that has been given away again.
    shutdown(socket_, SHUT_RDWR);
    listener_.join();
    close(socket_);
    if (browser_ == 0) return;
    kill(browser_, SIGKILL);
    // The killed process has to be waited for, or it stays as a zombie; in the background that
    // doesn't hold up the game.
    Background::run([process = browser_] { waitpid(process, nullptr, 0); }, nullptr);
}

void WebPage::load(const std::string& url) {
    isLoaded_ = false;
    {
        // Counted before the letter is sent, so an answer can't arrive ahead of the number it is
        // compared with.
        const std::lock_guard lock(inbox_.mutex);
        inbox_.isLoaded.reset();
        inbox_.loading.emplace();
        ++inbox_.loads;
    }
    tell({Letter::About::Load, 0, 0, 1, url});
}

void WebPage::resize(int width, int height, float scale) {
    tell({Letter::About::Resize, width, height, scale, {}});
}

void WebPage::touch(Letter::About what, int x, int y) {
    if (what == Letter::About::Up) {
        const std::lock_guard lock(inbox_.mutex);
        inbox_.answering.emplace();
        ++inbox_.taps;
    }
    tell({what, x, y, 1, {}});
}

void WebPage::wheel(int x, int y, float notches) {
    tell({Letter::About::Wheel, x, y, notches, {}});
}

WebPage::News WebPage::news() {
    std::optional<Picture> drawn;
    std::optional<bool> isLoaded;
    News news;
    {
        const std::lock_guard lock(inbox_.mutex);
        // Swapping with empty values takes the news and clears the inbox in one step, and keeps
        // the texture work below outside of the lock.
        drawn.swap(inbox_.picture);
        isLoaded.swap(inbox_.isLoaded);
        news.messages.swap(inbox_.messages);
        news.links.swap(inbox_.links);
    }
    if (drawn) {
        if (picture_ && picture_->width() == drawn->width && picture_->height() == drawn->height)
            picture_->replace(std::move(drawn->pixels));
        else
            picture_ = Texture::create(drawn->width, drawn->height, std::move(drawn->pixels));
    }
    if (isLoaded) isLoaded_ = *isLoaded;
    news.isRedrawn = drawn || isLoaded;
    // An empty optional doesn't equal false, so this is true only when a failure has been reported
    // since the last call.
    news.hasFailed = isLoaded == false;
    return news;
}

void WebPage::tell(const Letter& letter) {
    if (send(socket_, letter)) return;
    shutdown(socket_, SHUT_RDWR); // the next letters don't wait
    end();
}

void WebPage::listen() {
    while (std::optional<Letter> letter = receive(socket_)) take(std::move(*letter));
    end();
}

// The browser has ended, or never began: there is no page any more.
void WebPage::end() {
    const std::lock_guard lock(inbox_.mutex);
    inbox_.isLoaded = false;
    inbox_.loading.reset();
    inbox_.answering.reset();
}

void WebPage::take(Letter letter) {
    // The pixels are copied before the lock is taken, so that news() doesn't wait for a large
    // picture.
    Picture drawn{letter.x, letter.y, {}};
    if (letter.about == Letter::About::Picture) {
        drawn.pixels.resize(letter.text.size() / sizeof(Pixel));
        std::memcpy(drawn.pixels.data(), letter.text.data(), letter.text.size());
    }
    const std::lock_guard lock(inbox_.mutex);
    switch (letter.about) {
    case Letter::About::Picture: inbox_.picture = std::move(drawn); break;
    case Letter::About::Message: inbox_.messages.push_back(std::move(letter.text)); break;
    case Letter::About::Link: inbox_.links.push_back(std::move(letter.text)); break;
    case Letter::About::Loaded:
    case Letter::About::Failed:
        // After two loads in a row loads is 2: an answer with x = 1 belongs to the first address
        // and is dropped, one with x = 2 counts.
        if (letter.x != inbox_.loads) break; // another address has been asked for since
        inbox_.isLoaded = letter.about == Letter::About::Loaded;
        inbox_.loading.reset();
        break;
    case Letter::About::Answered:
        if (letter.x == inbox_.taps) inbox_.answering.reset();
        break;
    default: break;
    }
}

} // namespace engine
