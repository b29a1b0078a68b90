#include "Common/Controls/BaseBoard.h"
#include "Engine/Data/Assets.h"

void BaseBoard::SetCount(size_t count)
{
    std::erase_if(_rows, [](const Ref<SceneObject>& row) { return !row; });
    for (; _rows.size() > count; _rows.pop_back())
    {
        _rows.back()->SetActive(false);  // the layout forgets it now; its own click may still be running
        _rows.back()->SetIndex(0);       // behind the last row it would leave a gap
        _rows.back()->Destroy();
    }
    while (_rows.size() < count) _rows.emplace_back(Need(AddItem(), "an item to copy"));
    if (_empty) _empty->SetActive(count == 0);
    RefreshItems();
}

SceneObject* BaseBoard::AddItem() { return _boardItem ? &_boardItem->Copy(Owner().In(), Owner()) : nullptr; }

void BaseBoard::Fields(FieldList& f) { f("boardItem", _boardItem)("Empty", _empty); }
