/*
 * Passes lines on to the engine's logs.
 */
#include "toolkit/Log.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "toolkit/DataStore.h"

#include <mutex>
#include <unordered_set>

namespace Vel {

void C::LOG(const std::string& message) {
    const Value seconds = static_cast<float>(engine::Time::sinceStart());
    engine::log(seconds.text() + " : " + message);
}

void C::LOG_E(const std::string& message) {
    engine::logError(message);
}

void C::logErrorOnce(const std::string& message) {
    static std::mutex mutex;
    static std::unordered_set<std::string> logged;
    const std::lock_guard lock(mutex);
    // The whole text is the key, kept until the program ends, so a message with a changing number
    // is logged for each new number.
    if (logged.insert(message).second) engine::logError(message);
}

} // namespace Vel
