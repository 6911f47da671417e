#pragma once

#include <cstddef>

namespace bench {

// How often memory has been asked for since the program started.
std::size_t allocations();

} // namespace bench
