#include "Engine/Base/Heap.h"
#include <cstdlib>  // says which library this is
#ifdef __GLIBC__
#include <malloc.h>
#endif

void ReturnFreedMemory()
{
#ifdef __GLIBC__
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
