#pragma once
#include <bit>
#include <cstdint>
#include <utility>
#include <vector>

namespace Core
{
// Whole numbers to whole numbers, for instance numbers: drawn one after the other, they hardly ever collide.
// Clearing costs nothing, and a table that has grown once allocates no more.
class NumberMap
{
public:
    explicit NumberMap(size_t room = 32) : _entries(std::bit_ceil(room * 2)) {}

    int Count() const { return _count; }
    void Clear()
    {
        _count = 0;
        if (++_age) return;
        for (Entry& entry : _entries) entry.Age = 0;
        _age = 1;
    }
    const int* Find(int key) const
    {
        for (size_t i = FirstSlot(key);; i = Next(i))
        {
            if (!IsUsed(i)) return nullptr;
            if (_entries[i].Key == key) return &_entries[i].Value;
        }
    }
    bool Contains(int key) const { return Find(key); }

    bool Add(int key, int value = 0)  // false when it is there already
    {
        if (size_t(_count) * 2 >= _entries.size()) Grow();
        size_t i = FirstSlot(key);
        for (; IsUsed(i); i = Next(i))
            if (_entries[i].Key == key) return false;
        _entries[i] = {key, value, _age};
        ++_count;
        return true;
    }
    bool Erase(int key)
    {
        size_t i = FirstSlot(key);
        while (IsUsed(i) && _entries[i].Key != key) i = Next(i);
        if (!IsUsed(i)) return false;
        for (size_t k = Next(i); IsUsed(k); k = Next(k))  // close the gap with what was pushed past it
        {
            size_t first = FirstSlot(_entries[k].Key);
            if (((k - first) & Mask()) < ((k - i) & Mask())) continue;
            _entries[i] = _entries[k];
            i = k;
        }
        _entries[i].Age = 0;
        --_count;
        return true;
    }

private:
    struct Entry
    {
        int Key = 0, Value = 0;
        uint32_t Age = 0;
    };
    size_t Mask() const { return _entries.size() - 1; }
    size_t FirstSlot(int key) const { return unsigned(key) & Mask(); }
    size_t Next(size_t i) const { return (i + 1) & Mask(); }
    bool IsUsed(size_t i) const { return _entries[i].Age == _age; }
    void Grow()
    {
        std::vector<Entry> before(_entries.size() * 2);
        before.swap(_entries);
        _count = 0;
        for (const Entry& entry : before)
            if (entry.Age == _age) Add(entry.Key, entry.Value);
    }

    std::vector<Entry> _entries;
    uint32_t _age = 1;
    int _count = 0;
};
}  // namespace Core
