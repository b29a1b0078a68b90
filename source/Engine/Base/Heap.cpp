#include "Engine/Base/Heap.h"
#include <algorithm>
#include <cstdlib>  // says which library this is
#ifdef __GLIBC__
#include <malloc.h>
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
#endif

void ReturnFreedMemory()
{
#ifdef __GLIBC__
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
    mallopt(M_TRIM_THRESHOLD, 1 << 20);
#endif
}
