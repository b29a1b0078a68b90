#include "Engine/Base/Heap.h"

#if !__has_feature(address_sanitizer)  // which has a heap of its own
#include "Engine/Base/Format.h"
#include <jemalloc/jemalloc.h>

// The heap reads this when the program starts. All threads share one arena: each of several would keep its own reserve.
// Blocks of up to a kilobyte lie in single pages: longer runs would hardly ever be free as a whole.
const char* malloc_conf = "background_thread:true,narenas:1,slab_sizes:1-1024:1";

void ReturnFreedMemory()
{
    mallctl("thread.tcache.flush", nullptr, nullptr, nullptr, 0);
    mallctl(Format("arena.{0}.purge", MALLCTL_ARENAS_ALL).c_str(), nullptr, nullptr, nullptr, 0);
}
#else
void ReturnFreedMemory() {}
#endif
