#pragma once
#include <cstdlib>
#include <new>

// Counts what each thread of a program asks of the heap. Included by its main file alone: it replaces operator new.
static thread_local size_t Allocations = 0;

#if !__has_feature(address_sanitizer)  // which has its own
void* operator new(size_t size)
{
    ++Allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif
