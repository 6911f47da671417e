#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Vel {

// The content of a gzip stream; none when it is broken or cut off.
std::optional<std::string> gunzip(std::string_view stream);

} // namespace Vel
