#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Vel {

// The content of a gzip stream; none when it is broken, cut off or larger than 64 MB.
std::optional<std::string> gunzip(std::string_view stream);

} // namespace Vel
