#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Vel {

std::string encodeBase64(std::string_view bytes);

// None for text that is not whole, padded Base64. Blanks and line breaks in it are ignored.
std::optional<std::string> decodeBase64(std::string_view text);

} // namespace Vel
