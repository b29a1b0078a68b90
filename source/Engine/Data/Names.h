#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// The names of an enumeration, declared beside it and found by its type:
//
//     enum class Layer { Bottom, Middle, Top };
//     const NameTable& NamesOf(Layer);
//
// and in the .cpp:
//
//     const NameTable& NamesOf(Layer)
//     {
//         static const NameTable names{"Bottom", "Middle", "Top"};
//         return names;
//     }
class NameTable
{
public:
    struct Entry
    {
        template <class E> Entry(std::string_view name, E value) : Name(name), Value(int64_t(value)) {}
        std::string_view Name;
        int64_t Value;
    };
    NameTable(std::initializer_list<const char*> names);  // 0, 1, 2 …
    NameTable(std::initializer_list<Entry> entries);      // {{"None", Layer::None}, …}
    explicit NameTable(std::vector<Entry> entries) : _entries(std::move(entries)) { Sort(); }
    static NameTable Flags(std::initializer_list<Entry> entries);  // values may be combined

    bool AreFlags() const { return _flags; }
    const std::vector<Entry>& Entries() const { return _entries; }
    std::string NameOf(int64_t value) const;  // "Top"; flags "Left, Up"; the number when it has no name
    std::optional<int64_t> ValueOf(std::string_view name) const;  // takes what NameOf answers
    std::vector<std::string_view> FlagsIn(int64_t value) const;

private:
    void Sort();
    std::vector<Entry> _entries;     // as declared
    std::vector<uint16_t> _byValue;  // of two with one value the first declared names it
    std::vector<uint16_t> _byName;
    bool _flags = false;
};

template <class E>
concept HasNames = std::is_enum_v<E> && requires(E value) { NamesOf(value); };

template <HasNames E> std::string NameOf(E value) { return NamesOf(value).NameOf(int64_t(value)); }

template <HasNames E> std::optional<E> ValueOf(std::string_view name)
{
    auto value = NamesOf(E{}).ValueOf(name);
    return value ? std::optional(E(*value)) : std::nullopt;
}
