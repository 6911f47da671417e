// What ships inside the client: scenes, templates, pictures, built-in texts.
#pragma once

#include "engine/file/Files.h"

namespace engine::Resources {

// The folder "resources" beside the program, above it, or in the working folder.
const Files::Path& folder();

// The file of a path such as "images/title.png". The extension may be left out: the first file of that name
// counts. None when missing.
std::optional<Files::Path> find(std::string_view path);

// The content of such a file.
std::optional<std::string> text(std::string_view path);

} // namespace engine::Resources
