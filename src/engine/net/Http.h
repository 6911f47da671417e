// Requests to servers: many at once, on a thread of their own, answered on the main thread. Only posts wait for
// the one before, until its reply is there or it has failed: a server may answer two at once in any order. When it
// doesn't answer at all, those that wait fail together with the first.
//
//     Http::send({.url = base + "Notice/TermsVersion"}, then([this](const HttpReply& reply) { ... }));
//
// Only https is spoken, with its certificates checked, and plain http to this machine.
#pragma once

#include "engine/Callback.h"

#include <atomic>
#include <filesystem>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct HttpRequest {
    std::string url;
    // Fields in their order make it the post of a form; without any it is a GET.
    std::vector<std::pair<std::string, std::string>> form = {};
    // Where the body of a 200 goes instead of into the reply. A file of that name stays as it is until the
    // new one is complete.
    std::filesystem::path file = {};
    // It fails after so many seconds without a byte.
    long patience = 60;
};

struct HttpReply {
    int status = 0;    // 0 when there was no whole exchange, or its file could not be stored
    std::string body;  // that of a failure too
    std::string error; // why the status is 0

    bool isOk() const { return status == 200; }
};

// A request under way.
class HttpTransfer {
public:
    // From 0 to 1; stays 0 while the length is unknown.
    float progress() const { return progress_; }
    bool isDone() const { return done_; }
    // No reply will come, and no file.
    void cancel() { cancelled_ = true; }

private:
    friend class Http;
    friend struct HttpExchange;
    std::atomic<float> progress_ = 0;
    std::atomic<bool> cancelled_ = false;
    bool done_ = false;
    Callback<void(const HttpReply&)> answer_;
};

class Http {
public:
    static std::shared_ptr<HttpTransfer> send(HttpRequest request, Callback<void(const HttpReply&)> answer);
    // Until the answers to all posts have been handled.
    static bool isPosting();
};

} // namespace engine
