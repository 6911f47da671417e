// Counts every new of the program.
#pragma once

#include <atomic>
#include <cstddef>

extern std::atomic<size_t> allocations;
