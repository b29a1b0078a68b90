/*
 * Filters changes by kind, with a bit mask of kinds and one flag that says whether the set bits
 * are let in or kept out.
 */
#pragma once
#include "Board/Changes/Change.h"

namespace Core
{
// Admits changes of some kinds, or of all but some: TypeQuery::With(ChangeType::Fill).Or(ChangeType::Match).
class TypeQuery
{
public:
    static TypeQuery With(ChangeType kind) { return TypeQuery().Or(kind); }
    static TypeQuery WithNo(ChangeType kind) { return TypeQuery().Nor(kind); }
    TypeQuery& Or(ChangeType kind) { return Add(kind, true); }
    TypeQuery& Nor(ChangeType kind) { return Add(kind, false); }
    bool IsTargetType(const Change& change) const { return bool(_types >> int(change.Type) & 1) == _inclusion; }

private:
    TypeQuery& Add(ChangeType kind, bool inclusion)
    {
        // The first kind fixes the mode, since no bit is set yet; one flag cannot serve both
        // modes.
        if (_types && _inclusion != inclusion) throw std::logic_error("Cannot use Or and Nor at the same time");
        _types |= 1u << int(kind);
        _inclusion = inclusion;
        return *this;
    }

    uint32_t _types = 0;  // a bit for each
    bool _inclusion = true;
};
}  // namespace Core
