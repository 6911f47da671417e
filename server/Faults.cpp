/*
 * Keeps the faults ordered line by line through order and deals them out through next. An ordered
 * fault goes before a prepared answer, and the delay applies to both. All state is shared between
 * threads under lock_, which the wait in next releases, so that new orders still get in meanwhile.
 */
#include "Faults.h"
#include "Clock.h"
#include <algorithm>
#include <fstream>
#include <sstream>

bool Faults::order(const std::string& line) {
    std::lock_guard guard(lock_);
    std::istringstream words(line);
    std::string kind;
    words >> kind;
    if (kind == "fail" || kind == "drop" || kind == "lose") {
        Ahead next{.path = "", .fault = {.drop = kind == "drop", .lose = kind == "lose"}};
        if (kind == "fail" && !(words >> next.fault.status)) return false;
        int count = 1;
        // Both may be missing: at the end of the line count stays 1 and the path empty, which fits
        // any reply.
        words >> count >> next.path;
        ahead_.insert(ahead_.end(), count, next);
    } else if (kind == "delay") {
        int milliseconds = 0;
        if (!(words >> milliseconds)) return false;
        delay_ = std::chrono::milliseconds(milliseconds);
        delayChanged_.notify_all();
    } else if (kind == "reply") {
        std::string path, file;
        words >> path >> file;
        std::ifstream content(file, std::ios::binary);
        if (!content) return false;
        std::stringstream text;
        text << content.rdbuf();
        // The content is kept, not the file's name, so later changes to the file have no effect.
        answers_[path].push_back(text.str());
    } else if (kind == "unlucky") {
        unlucky_ = true;
    } else if (kind == "newcomer" || kind == "collector" || kind == "spender") {
        beginning_ = kind;
    } else if (kind == "time") {
        int64_t seconds = 0;
        if (!(words >> seconds)) return false;
        stopClock(seconds);
    } else if (kind == "clear") {
        ahead_.clear(), answers_.clear();
        delay_ = {};
        delayChanged_.notify_all();
        unlucky_ = false;
        beginning_.clear();
    } else
        return false;
    return true;
}

bool Faults::isUnlucky() {
    std::lock_guard guard(lock_);
    return unlucky_;
}

std::string Faults::beginning() {
    std::lock_guard guard(lock_);
    return beginning_;
}

Faults::Fault Faults::next(const std::string& path) {
    std::unique_lock guard(lock_);
    Fault fault;
    const auto met = [&](const Ahead& next) { return next.path.empty() || next.path == path; };
    // The first order that fits is taken. Orders for other paths stay queued and hold nobody up.
    if (const auto next = std::ranges::find_if(ahead_, met); next != ahead_.end()) {
        fault = next->fault;
        ahead_.erase(next);
    } else if (auto& waiting = answers_[path]; !waiting.empty()) {
        fault.answer = waiting.front();
        waiting.pop_front();
    }
    // Only a shorter delay ends the wait early: during 500 ms, an order of 0 does, one of 800 does
    // not.
    delayChanged_.wait_for(guard, delay_, [&, delay = delay_] { return delay_ < delay; });
    return fault;
}
