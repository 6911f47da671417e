#pragma once

#include "toolkit/Log.h"

#include <source_location>
#include <string>

// Stands in for a body that is still being written, and says so in the log. It goes with the last of them.
inline void toCome(std::source_location where = std::source_location::current()) {
    Vel::C::logErrorOnce(std::string("still to come: ") + where.function_name());
}
