#include "Engine/Base/Heap.h"
#include <algorithm>
#include <cstdlib>  // says which library this is
#include <memory>
#include <utility>
#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#include <system_error>
#include <thread>
#include <vector>

// Every thread keeps the small blocks that it has freed last, some of each size, and each of them holds a page back.
// This takes them all and frees them in a thread that ends, which leaves them to everybody.
static void EmptyOwnCache()
{
    constexpr size_t Smallest = 24, Step = 16, Largest = 1032, BlocksOfEach = 7;
    std::vector<void*> blocks;
    for (size_t size = Smallest; size <= Largest; size += Step)
        for (size_t i = 0; i < BlocksOfEach; ++i) blocks.push_back(std::malloc(size));
    const auto freeAll = [&] { std::ranges::for_each(blocks, std::free); };
    try
    {
        std::thread(freeAll).join();
    }
    catch (const std::system_error&)  // the system has no thread left
    {
        freeAll();
    }
}

static bool usesLargePages = false;
#endif

void ReturnFreedMemory()
{
#ifdef __GLIBC__
    if (usesLargePages) return;
    EmptyOwnCache();
    malloc_trim(0);
#endif
}

// Once this allocator has freed a large block, it serves such blocks from its heaps and keeps twice as much in reserve:
// every thread would hold on to the scratch memory of its largest picture. Limits that are set stay as they are.
void ReturnLargeBlocksWhenFreed()
{
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 512 << 10);
    mallopt(M_TRIM_THRESHOLD, 256 << 10);
#endif
}

// The heap grows by blocks at its end. So a block as long as it may grow is taken there, marked to lie in large pages
// and freed: the heap fills it later. Only what is written to takes memory. A last block behind that room keeps it from
// being given back at the heap's end, which the heaps of other threads still do.
void UseLargePages()
{
#if defined(__GLIBC__) && defined(MADV_HUGEPAGE)
    constexpr size_t Room = 128 << 20, Page = 2 << 20;
    constexpr int UsualMappings = 65536;
    if (std::exchange(usesLargePages, true)) return;
    mallopt(M_MMAP_MAX, 0);  // else such a block would lie outside the heap
    const std::unique_ptr<void, void (*)(void*)> room(std::malloc(Room), std::free);
    [[maybe_unused]] static const void* const last = std::malloc(Page);
    mallopt(M_MMAP_MAX, UsualMappings);
    size_t left = Room;
    void* first = room.get();
    if (first && std::align(Page, Page, first, left)) madvise(first, left, MADV_HUGEPAGE);
#endif
}
