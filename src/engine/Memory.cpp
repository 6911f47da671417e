#include "engine/Memory.h"

#include <cstdlib>
#include <cstring>
#include <malloc.h>

namespace engine::Memory {

void prepare() {
    // Small blocks stay at hand when they are freed.
    constexpr int ahead = 40 << 20;
    mallopt(M_TRIM_THRESHOLD, 2 * ahead);
    mallopt(M_TOP_PAD, 4 << 20);
    mallopt(M_MMAP_MAX, 0); // or it would be a large one
    void* const block = std::malloc(ahead);
    explicit_bzero(block, ahead);
    std::free(block);
    // Large ones, such as pictures, go back to the system. Left to itself, the allocator keeps more of them
    // after every battle.
    mallopt(M_MMAP_MAX, 1 << 16);
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
}

} // namespace engine::Memory
