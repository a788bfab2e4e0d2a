#include "engine/core/Allocations.h"
#include <cstdlib>
#include <new>

static thread_local int64_t allocationCount = 0;

int64_t engine::Allocations() { return allocationCount; }

#if defined(DEVELOPMENT) && !defined(__SANITIZE_ADDRESS__)  // the sanitizer watches its own

void* operator new(size_t size) {
    ++allocationCount;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

#endif
