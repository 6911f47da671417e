// Counts every new of this test program.
#pragma once

#include <cstddef>

extern size_t allocations;
