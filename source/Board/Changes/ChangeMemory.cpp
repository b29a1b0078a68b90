#include "Board/Changes/ChangeMemory.h"
#include <algorithm>

namespace Core
{
// Most trees find room in the first block; the next one has room for nearly all others. After a win some thirty small
// trees are kept at once, and large blocks would cost the frame that makes them.
static constexpr size_t FirstBlockSize = 16 * 1024, BlockSize = 256 * 1024;

void ChangeMemory::Clear()
{
    ReleaseOwned();
    _next = 0;
    _at = _end = 0;
}

size_t ChangeMemory::Used() const
{
    size_t used = 0;
    for (size_t i = 0; i < _next; ++i) used += _blocks[i].Size;
    return used - (_end - _at);
}

void* ChangeMemory::TakeFromNextBlock(size_t size, size_t alignment)
{
    size_t needed = size + alignment;
    while (_next < _blocks.size() && _blocks[_next].Size < needed) ++_next;
    if (_next == _blocks.size())
    {
        size_t blockSize = std::max(needed, _blocks.empty() ? FirstBlockSize : BlockSize);
        _blocks.push_back({std::make_unique_for_overwrite<std::byte[]>(blockSize), blockSize});
    }
    _at = reinterpret_cast<uintptr_t>(_blocks[_next].Bytes.get());
    _end = _at + _blocks[_next++].Size;
    return Take(size, alignment);
}
}  // namespace Core
