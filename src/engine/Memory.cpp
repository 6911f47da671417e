#include "engine/Memory.h"

#include "engine/thread/Background.h"

#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>
#include <utility>

namespace engine::Memory {
namespace {

uintptr_t fetchedUpTo = 0;

} // namespace

void prepare() {
    // Small blocks stay at hand when they are freed.
    constexpr int ahead = 40 << 20;
    mallopt(M_TRIM_THRESHOLD, 2 * ahead);
    mallopt(M_TOP_PAD, 4 << 20);
    mallopt(M_MMAP_MAX, 0); // or it would be a large one
    void* const block = std::malloc(ahead);
    explicit_bzero(block, ahead);
    fetchedUpTo = uintptr_t(block) + ahead;
    std::free(block);
    // Large ones, such as pictures, go back to the system. Left to itself, the allocator keeps more of them
    // after every battle.
    mallopt(M_MMAP_MAX, 1 << 16);
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
}

void keepAhead() {
    if (fetchedUpTo == 0) return;
    const uintptr_t end = uintptr_t(sbrk(0)), from = std::exchange(fetchedUpTo, end);
    if (end <= from) return;
    const uintptr_t page = from - from % uintptr_t(getpagesize());
    // It leaves the content alone. Where it fails, each page comes when it is first used.
    const auto fetch = [=] { madvise(reinterpret_cast<void*>(page), end - page, MADV_POPULATE_WRITE); };
    Background::run(fetch, {nobody, [] {}});
}

} // namespace engine::Memory
