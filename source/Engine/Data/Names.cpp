#include "Engine/Data/Names.h"
#include "Engine/Base/ParseNumber.h"
#include <algorithm>
#include <numeric>

NameTable::NameTable(std::initializer_list<const char*> names)
{
    for (const char* name : names) _entries.emplace_back(name, _entries.size());
    Sort();
}

NameTable::NameTable(std::initializer_list<Entry> entries) : _entries(entries) { Sort(); }

NameTable NameTable::Flags(std::initializer_list<Entry> entries)
{
    NameTable table(entries);
    table._flags = true;
    return table;
}

void NameTable::Sort()
{
    _byValue.resize(_entries.size());
    std::iota(_byValue.begin(), _byValue.end(), 0);
    _byName = _byValue;
    std::ranges::stable_sort(_byValue, {}, [this](uint16_t i) { return _entries[i].Value; });
    std::ranges::stable_sort(_byName, {}, [this](uint16_t i) { return _entries[i].Name; });
}

std::string NameTable::NameOf(int64_t value) const
{
    auto found = std::ranges::lower_bound(_byValue, value, {}, [this](uint16_t i) { return _entries[i].Value; });
    if (found != _byValue.end() && _entries[*found].Value == value) return std::string(_entries[*found].Name);
    std::string text;
    if (_flags)
        for (std::string_view name : FlagsIn(value)) (text += text.empty() ? "" : ", ") += name;
    return text.empty() ? std::to_string(value) : text;
}

std::vector<std::string_view> NameTable::FlagsIn(int64_t value) const
{
    std::vector<std::string_view> names;
    int64_t left = value;
    for (const Entry& entry : _entries)
        if (entry.Value && (entry.Value & left) == entry.Value)
        {
            names.push_back(entry.Name);
            left &= ~entry.Value;
        }
    if (left) names.clear();  // a part without a name
    return names;
}

std::optional<int64_t> NameTable::ValueOf(std::string_view name) const
{
    auto found = std::ranges::lower_bound(_byName, name, {}, [this](uint16_t i) { return _entries[i].Name; });
    if (found != _byName.end() && _entries[*found].Name == name) return _entries[*found].Value;
    if (const auto number = ParseNumber(name)) return number;
    if (size_t comma = name.find(", "); _flags && comma != name.npos)
    {
        auto first = ValueOf(name.substr(0, comma)), rest = ValueOf(name.substr(comma + 2));
        if (first && rest) return *first | *rest;
    }
    return std::nullopt;
}
