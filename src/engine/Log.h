// The engine's log, and the guard that keeps one failure from taking the frame with it.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Normal, Error };

void log(std::string_view line);
void logError(std::string_view line);

// Lines below this level are dropped.
void setLogLevel(LogLevel level);

// Gets every line that passes, instead of the standard error stream; none restores it. Returns the old one.
using LogSink = std::function<void(LogLevel, std::string_view)>;
LogSink setLogSink(LogSink sink);

// Logs the exception that is being handled, with the place where it ended.
void logCaught(std::string_view where);

// Runs one step on its own: what it throws is logged, and the caller goes on. Returns whether it came
// through.
template <class Step>
bool guarded(std::string_view where, Step&& step) {
    try {
        step();
        return true;
    } catch (...) {
        logCaught(where);
        return false;
    }
}

} // namespace engine
