// Scene and template files as they are written, with everything that they `use` put in.
#pragma once

#include "engine/Json.h"

#include <memory>
#include <string>

namespace engine {

// A file below resources, read once and kept. None, with a log line that names the place, when it is missing
// or broken.
std::shared_ptr<const Json> readWritten(const std::string& path);
// The same for a text that comes from elsewhere; from now on it stands at that path.
std::shared_ptr<const Json> addWritten(const std::string& path, std::string_view text);
// Reads all scenes and templates beside the main thread, so that no frame has to wait for one.
void readWrittenAhead();
void forgetWritten();
// Whether there is such a file, and it is not known to be broken.
bool isWritten(const std::string& path);

// The same object without any `use`: each template with the changes that were written beside it.
Json expandWritten(const Json& written, const std::string& place);

std::string templatePath(std::string_view name);
std::string scenePath(std::string_view name);

} // namespace engine
