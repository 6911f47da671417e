/*
 * Passes log lines to a sink or to standard error, and makes such a line of the exception being
 * handled. One mutex covers the level, the sink and the writing, so lines from several threads
 * come out one at a time.
 */
#include "engine/Log.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <utility>

namespace engine {
namespace {

std::mutex mutex;
LogLevel lowest = LogLevel::Normal;
LogSink sink;

void write(LogLevel level, std::string_view line) {
    const std::lock_guard lock(mutex);
    if (level < lowest) return;
    // The sink runs with the mutex held, so it must not call back into this log.
    if (sink) return sink(level, line);
    std::fprintf(
        stderr, "%s%.*s\n", level == LogLevel::Error ? "error: " : "", int(line.size()), line.data());
}

} // namespace

void log(std::string_view line) {
    write(LogLevel::Normal, line);
}
void logError(std::string_view line) {
    write(LogLevel::Error, line);
}

void setLogLevel(LogLevel level) {
    const std::lock_guard lock(mutex);
    lowest = level;
}

LogSink setLogSink(LogSink next) {
    const std::lock_guard lock(mutex);
    return std::exchange(sink, std::move(next));
}

void logCaught(std::string_view where) {
    std::string line(where);
    try {
        // Throws the current exception again to learn its type; outside a catch block this would
        // end the program.
        throw;
    } catch (const std::exception& e) {
        line += std::string(": ") + e.what();
    } catch (...) {
        line += ": unknown failure";
    }
    logError(line);
}

} // namespace engine
