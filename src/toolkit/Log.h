#pragma once

#include <string>

namespace Vel::C {

// A line of the debug log, after the seconds since the app started.
void LOG(const std::string& message);

// A line of the error log, as it is.
void LOG_E(const std::string& message);

// The same, but each line only once in a run: for what would be reported again on every frame.
void logErrorOnce(const std::string& message);

// Checks of the program against itself, and the windows that reported them, are off in this client.
template <class... Message>
void ASSERT(bool, const Message&...) {}
inline void ShowModalWindow(const std::string&, const std::string&) {}

} // namespace Vel::C
