// Small values that the app remembers on the device, by key. Changes reach the disk with save().
#pragma once

#include <string>
#include <string_view>

namespace engine::Preferences {

// The fallback stands for a missing key and for a value of the other kind.
int getInt(std::string_view key, int fallback = 0);
std::string getText(std::string_view key, std::string_view fallback = "");
bool has(std::string_view key);
// Whether this start found them unreadable, and began without any.
bool wereBroken();

void setInt(std::string_view key, int value);
void setText(std::string_view key, std::string_view value);
void remove(std::string_view key);
void removeAll();

// Writes them at once; a crash meanwhile leaves the old ones. False when the disk refuses.
bool save();

} // namespace engine::Preferences
