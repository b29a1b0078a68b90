#pragma once
#include "Common/Progress/Area.h"

// The episodes in their order: an asset.
class AreasCollection
{
public:
    const std::vector<Area>& AreaList() const { return _areas; }
    int Count() const { return int(_areas.size()); }
    const Area* Item(int index) const { return index >= 0 && index < Count() ? &_areas[size_t(index)] : nullptr; }
    const Area* Item(std::string_view id) const { return Item(GetIndexOf(id)); }
    int GetIndexOf(std::string_view episodeId) const;  // −1 when absent
    void Fields(FieldList& f);

private:
    std::vector<Area> _areas;
};
