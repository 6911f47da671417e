// Shows one scene or template by itself, as whoever works on it wants to see it.
#pragma once

#include <filesystem>

namespace View {

// A file of resources, or any other one that is written like a scene. The managers that it may ask for are
// there; a template is active whatever it says, its animations play, and its empty texts get a sample.
void open(const std::filesystem::path& file);

} // namespace View
