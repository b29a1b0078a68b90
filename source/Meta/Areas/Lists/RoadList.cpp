#include "Meta/Areas/Lists/RoadList.h"

#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/RowSnap.h"
#include "Meta/Areas/Lists/RoadCard.h"

void RoadList::Show(const std::vector<std::string>& ids, int currentNo)
{
    int no = 0;
    _cards->Show<RoadCard>(ids, [&](RoadCard& card, const std::string& id) { card.SetItemData(id, no++, currentNo); });
    if (_lastCard) _lastCard->SetIndex(-1);
    _vss->SetTargetImmidiate(std::clamp(currentNo, 0, std::max(0, no - 1)));
}

void RoadList::Fields(FieldList& f) { f.FIELDS(_vss, _cards, _lastCard); }
