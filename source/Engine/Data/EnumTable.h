#pragma once
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Names.h"

namespace EnumDetail
{
template <class E> NameTable MakeTable()
{
    std::vector<NameTable::Entry> entries;
    for (size_t i = 0; i < EnumNames<E>.size(); ++i)
        if (!EnumNames<E>[i].empty()) entries.emplace_back(EnumNames<E>[i], i);
    return NameTable(std::move(entries));
}

// All are made as the program starts, so that they lie together: the few bytes of a table that is made in the middle of
// a game would hold a page of the heap each, for good.
template <class E> inline const NameTable Table = MakeTable<E>();
}  // namespace EnumDetail

// The table of an enumeration whose names are those of its declaration.
template <class E> const NameTable& EnumTable() { return EnumDetail::Table<E>; }
