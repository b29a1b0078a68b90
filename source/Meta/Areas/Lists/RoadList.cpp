#include "Meta/Areas/Lists/RoadList.h"

#include "Common/Controls/RowList.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Areas/Lists/RoadCard.h"

#include <algorithm>

void RoadList::Show(const std::vector<std::string>& ids, int currentNo)
{
    int no = 0;
    _cards->Show<RoadCard>(ids, [&](RoadCard& card, const std::string& id) { card.SetItemData(id, no++, currentNo); });
    if (_lastCard) _lastCard->SetIndex(-1);
    ScrollTo(currentNo).Forget();
}

Task<> RoadList::ScrollTo(int no)
{
    // Cards have their places only after a frame in which they were shown.
    co_await WaitUntil([this] { return IsActive(); }, Life());
    co_await NextFrame(Life());

    const auto& cards = _cards->Owner().Children();
    if (cards.empty()) co_return;
    _scrollView->Show(cards[size_t(std::clamp(no, 0, int(cards.size()) - 1))]->Get<Rectangle>());
}

void RoadList::Fields(FieldList& f) { f("_scrollView", _scrollView)("_cards", _cards)("_lastCard", _lastCard); }
