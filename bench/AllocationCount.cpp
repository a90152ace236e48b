/*
 * Puts malloc and free behind the global new and delete and counts the requests in an atomic that
 * allocationCount reads.
 */
#include "bench/AllocationCount.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<std::size_t> allocations{0};

std::size_t allocationCount() {
    return allocations;
}

// These take the place of the library's.
void* operator new(std::size_t size) {
    allocations.fetch_add(1, std::memory_order_relaxed);
    // malloc(0) may return null, which would pass for failure here.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
