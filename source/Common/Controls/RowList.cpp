#include "Common/Controls/RowList.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"

void RowList::SetCount(size_t count)
{
    std::erase_if(_rows, [](const Ref<SceneObject>& row) { return !row; });
    for (; _rows.size() > count; _rows.pop_back())
    {
        _rows.back()->SetActive(false);  // the layout forgets it now; its own click may still be running
        _rows.back()->Destroy();
    }
    while (_rows.size() < count)
        _rows.emplace_back(Need(_row, "the Row of " + Owner().Name).Copy(Owner().In(), Owner()));
    if (_empty) _empty->SetActive(count == 0);
}

void RowList::Fields(FieldList& f) { f("Row", _row)("Empty", _empty); }
