// How values of the tables are written for the player.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The count of a reward when campaigns or events raise it: by a percentage above 100.
std::int64_t raisedCount(int count, int percent);

// In the colour of what a campaign has raised.
std::string campaigned(const std::string& text);

// Descriptions write "$" for a line break.
std::string withLineBreaks(const std::string& description);

// What wins or loses a battle; the other text when there is no such condition.
std::string nameOfCondition(std::string_view id, const std::string& missing);
