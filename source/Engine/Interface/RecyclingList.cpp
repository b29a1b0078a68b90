#include "Engine/Interface/RecyclingList.h"
#include "Engine/Data/Assets.h"

void RecyclingList::Created()
{
    _view = Owner().FindInParents<ScrollView>();
    Need(_view, "the list's scroll view");
}

void RecyclingList::SetRowCount(int count)
{
    _count = std::max(0, count);
    _shown = {};
    const float height = _count > 0 ? float(_count) * (RowHeight + Spacing) - Spacing + 2 * Margin : 0;
    _view->Content->SetHeight(height);
    Refresh();
}

// Each row keeps its object, which may be under the finger.
void RecyclingList::Refresh()
{
    std::erase_if(_rows, [&](Row& row) {
        if (row.Object && row.Index < _count) return false;
        Rest(row);
        return true;
    });
    for (const Row& row : std::vector(_rows)) Show(*row.Object, row.Index);
    Fill();
}

void RecyclingList::ScrollTo(int index)
{
    const float below = Margin + float(index) * (RowHeight + Spacing) + RowHeight / 2;
    _view->GlideTo(_view->PlaceToShow({0, _view->Content->Inside().Max.Y - below}), 0);
    _shown = {index, _view->Content->AnchoredPosition(), _view->View().Size().Y};
    Fill();
}

void RecyclingList::LateUpdate()
{
    // The view shrinks when a button appears below the list: the row must not end up behind it.
    if (_shown.Index && _view->View().Size().Y != _shown.ViewHeight && !IsWhole(*_shown.Index) &&
        (_view->Content->AnchoredPosition() - _shown.Place).Length() < 1)
        ScrollTo(*_shown.Index);
    Fill();
}

void RecyclingList::DestroyRows()
{
    Clear();
    for (auto& idle : _idle)
        if (idle) idle->Destroy();
    _idle.clear();
}

SceneObject* RecyclingList::RowAt(int index) const
{
    auto row = std::ranges::find(_rows, index, &Row::Index);
    return row == _rows.end() ? nullptr : row->Object.Get();
}

// The upper edge of the first row, seen from the view.
float RecyclingList::Top() const
{
    const Rectangle& content = *_view->Content;
    return content.Owner().LocalPosition().Y + content.Inside().Max.Y - Margin;
}

bool RecyclingList::IsWhole(int index) const
{
    const Bounds view = _view->View();
    const float top = Top() - float(index) * (RowHeight + Spacing);
    return top <= view.Max.Y && top - RowHeight >= view.Min.Y;
}

void RecyclingList::Fill()
{
    if (!_row || !_view || !_view->Content) return;
    const float top = Top();
    const Bounds view = _view->View();
    const float step = std::max(1.0f, RowHeight + Spacing);
    const int first = std::clamp(int(std::floor((top - view.Max.Y) / step)), 0, _count);
    const int end = std::clamp(int(std::ceil((top - view.Min.Y) / step)), first, _count);

    std::erase_if(_rows, [&](Row& row) {
        if (row.Object && row.Index >= first && row.Index < end) return false;
        Rest(row);
        return true;
    });
    for (int index = first; index < end; ++index)
        if (!RowAt(index)) Add(index);
    for (auto& idle : _idle)
        if (idle) idle->SetActive(false);  // only now: most were needed again at once
}

void RecyclingList::Rest(Row& row)
{
    if (row.Object) _idle.push_back(std::move(row.Object));
}

void RecyclingList::Add(int index)
{
    while (!_idle.empty() && !_idle.back()) _idle.pop_back();
    const bool isNew = _idle.empty();
    SceneObject& object = isNew ? _row->Copy(Owner().In(), _view->Content->Owner()) : *_idle.back();
    if (!isNew) _idle.pop_back();
    _rows.push_back({index, object});
    Show(object, index);
}

void RecyclingList::Show(SceneObject& object, int index)
{
    auto& rectangle = object.Get<Rectangle>();
    rectangle.SetAnchors({0, 1}, {1, 1});
    rectangle.SetSizeDelta({0, RowHeight});
    const float top = Margin + float(index) * (RowHeight + Spacing);
    rectangle.SetAnchoredPosition({0, -top - RowHeight * (1 - rectangle.Pivot().Y)});
    object.SetActive(true);
    if (SetRow) SetRow(object, index);
}

void RecyclingList::Fields(FieldList& f)
{
    f.FIELDS(RowHeight, Spacing, Margin);
    f("Row", _row);
}
