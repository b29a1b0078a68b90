#include "Common/Progress/AreasCollection.h"
#include <algorithm>

int AreasCollection::GetIndexOf(std::string_view episodeId) const
{
    const auto found = std::ranges::find(_areas, episodeId, &Area::Id);
    return found == _areas.end() ? -1 : int(found - _areas.begin());
}

void AreasCollection::Fields(FieldList& f) { f.FIELDS(_areas); }
