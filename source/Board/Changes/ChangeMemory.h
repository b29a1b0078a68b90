#pragma once
#include <memory>
#include <memory_resource>
#include <vector>

namespace Core
{
class Change;

// Holds all changes of one request. They are freed together, without destructors, when nobody keeps any of them:
// a change therefore has its lists in this memory and everything else it owns through Keep.
class ChangeMemory : public std::pmr::memory_resource, public std::enable_shared_from_this<ChangeMemory>
{
public:
    ChangeMemory() = default;
    ChangeMemory(const ChangeMemory&) = delete;
    ~ChangeMemory() override = default;

    template <class T, class... A> T* New(A&&... arguments)
    {
        return new (Take(sizeof(T), alignof(T))) T(*this, std::forward<A>(arguments)...);
    }
    template <class T = Change*> std::pmr::vector<T> List() { return std::pmr::vector<T>(this); }

    void Keep(std::shared_ptr<const void> owned) { _kept.push_back(std::move(owned)); }
    void ReleaseOwned() { _kept.clear(); }  // what the changes own, not the changes
    void Clear();                           // for the next request
    size_t Used() const;                    // bytes

private:
    void* do_allocate(size_t size, size_t alignment) override { return Take(size, alignment); }
    void do_deallocate(void*, size_t, size_t) override {}
    bool do_is_equal(const memory_resource& o) const noexcept override { return this == &o; }
    void* Take(size_t size, size_t alignment)
    {
        size_t at = (_at + alignment - 1) & ~(alignment - 1);
        if (at + size > _end) return TakeFromNextBlock(size, alignment);
        _at = at + size;
        return reinterpret_cast<void*>(at);
    }
    void* TakeFromNextBlock(size_t size, size_t alignment);

    struct Block
    {
        std::unique_ptr<std::byte[]> Bytes;
        size_t Size;
    };
    std::vector<Block> _blocks;
    size_t _next = 0;  // block
    uintptr_t _at = 0, _end = 0;
    std::vector<std::shared_ptr<const void>> _kept;
};

// Hands out objects that nobody else holds any more before it makes new ones.
template <class T> class Reused
{
public:
    std::shared_ptr<T> Take()
    {
        for (auto& one : _all)
            if (one.use_count() == 1) return one;
        if (_all.size() >= Most) _all.erase(_all.begin());  // its holders free it
        return _all.emplace_back(std::make_shared<T>());
    }

private:
    static constexpr size_t Most = 16;
    std::vector<std::shared_ptr<T>> _all;
};
}  // namespace Core
