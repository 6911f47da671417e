// How campaigns and events change the count of a reward, and how that is written.
#pragma once

#include <cmath>
#include <cstdint>
#include <string>

// A percentage above 100 raises it; any other leaves it as it is.
inline std::int64_t raisedCount(int count, int percent) {
    return percent > 100 ? std::int64_t(std::floor(float(std::int64_t(count) * percent) / 100.0f)) : count;
}

// The colour of what a campaign has raised.
inline std::string campaigned(const std::string& text) {
    return "<color=#F7D358>" + text + "</color>";
}
