#pragma once
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Names.h"

// The table of an enumeration whose names are those of its declaration.
template <class E> const NameTable& EnumTable()
{
    static const NameTable names = [] {
        std::vector<NameTable::Entry> entries;
        for (size_t i = 0; i < EnumNames<E>.size(); ++i)
            if (!EnumNames<E>[i].empty()) entries.emplace_back(EnumNames<E>[i], i);
        return NameTable(std::move(entries));
    }();
    return names;
}
