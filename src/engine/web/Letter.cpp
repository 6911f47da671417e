/*
 * Carries letters over a stream socket: a head of fixed size, then as many bytes of text as it
 * announces. The head travels as it lies in memory, so both ends need the same layout. One system
 * call may move only a part, which is why both helpers loop until everything is through.
 */
#include "engine/web/Letter.h"

#include <sys/socket.h>

#include <cerrno>

namespace engine {
namespace {

struct Head {
    Letter::About about;
    int32_t x, y;
    float value;
    uint64_t length;
};

bool sendAll(int socket, const void* data, size_t size) {
    const char* from = static_cast<const char*>(data);
    while (size > 0) {
        // Without the flag, a closed other end would raise SIGPIPE, which ends the process by
        // default.
        const ssize_t sent = ::send(socket, from, size, MSG_NOSIGNAL);
        if (sent < 0 && errno != EINTR) return false;
        if (sent < 0) continue;
        from += sent;
        size -= size_t(sent);
    }
    return true;
}

bool receiveAll(int socket, void* data, size_t size) {
    char* to = static_cast<char*>(data);
    while (size > 0) {
        const ssize_t received = ::recv(socket, to, size, 0);
        // 0 means that the other end has closed; a letter cut off there counts as failed.
        if (received == 0 || (received < 0 && errno != EINTR)) return false;
        if (received < 0) continue;
        to += received;
        size -= size_t(received);
    }
    return true;
}

} // namespace

bool send(int socket, const Letter& letter) {
    const Head head{letter.about, letter.x, letter.y, letter.value, letter.text.size()};
    return sendAll(socket, &head, sizeof head) && sendAll(socket, letter.text.data(), letter.text.size());
}

std::optional<Letter> receive(int socket) {
    Head head;
    if (!receiveAll(socket, &head, sizeof head)) return std::nullopt;
    Letter letter{head.about, head.x, head.y, head.value, std::string(head.length, '\0')};
    if (!receiveAll(socket, letter.text.data(), letter.text.size())) return std::nullopt;
    return letter;
}

} // namespace engine
