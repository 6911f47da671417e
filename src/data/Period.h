// When rows of the master tables count.
#pragma once

#include "toolkit/DateTime.h"

#include <cstdint>
#include <string_view>

// A date of a table, or this moment when the text is no date.
Vel::DateTime dateOrNow(std::string_view text);

// The rule of quests and their windows: a whole second from either end. `now` counts in milliseconds since
// 1970; ask the clock once for all rows. Everything else goes by CData::IsOpen.
bool IsInWindow(Vel::DateTime start, Vel::DateTime end, std::int64_t now);
