/*
 * Replaces the program's new and delete to count allocations; the throwing new goes through the
 * nothrow one, so each is counted once.
 */
#include "engine/draw/Allocations.h"

#include <cstdlib>
#include <new>

std::atomic<size_t> allocations;

void* operator new(size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}
void* operator new(size_t size) {
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
