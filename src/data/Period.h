// When rows of the master tables count.
#pragma once

#include "toolkit/DateTime.h"

#include <cstdint>
#include <string_view>

// A date of a table, or this moment when the text is no date.
Vel::DateTime dateOrNow(std::string_view text);

// Quests and their windows are open from a whole second after the start until a whole second before the end;
// everything else goes by CData::IsOpen. `now` counts in milliseconds since 1970: ask the clock once for all
// rows.
bool IsInWindow(Vel::DateTime start, Vel::DateTime end, std::int64_t now);
