#include "App/Gallery/Parts/Lists/ItemBoard.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Template.h"

namespace
{
template <class Part> Part& FindOrAdd(SceneObject& object)
{
    if (auto* part = object.Find<Part>()) return *part;
    return object.Add<Part>();
}
template <class Part> void RemoveFrom(SceneObject& object)
{
    if (auto* part = object.Find<Part>()) object.Remove(*part);
}
void DestroyChildren(SceneObject& of, auto&& mayGo)
{
    for (size_t i = of.Children().size(); i-- > 0;)
        if (i < of.Children().size() && mayGo(*of.Children()[i])) of.Children()[i]->DestroyNow();
}
}  // namespace

// ---- items ----

Rectangle* ItemBoard::Content() const
{
    return _sliderBoardContent ? _sliderBoardContent.Get() : Owner().Find<Rectangle>();
}

SceneObject* ItemBoard::AddItem() { return _boardItem ? AddItem(*_boardItem) : nullptr; }

SceneObject* ItemBoard::AddItem(const Template& item) { return AddItemDI(Owner().In(), item); }

SceneObject* ItemBoard::AddItemDI(Scope& services, const Template& item)
{
    if (!Content()) return nullptr;
    SceneObject& content = Content()->Owner();
    SceneObject& added = item.Copy(services, content);
    if (!IsList()) return &added;

    float taken = Length(Content()->SizeDelta());
    if (taken > 0) taken += _gapSpaceSize - _overrideLastItemPos;
    auto& rectangle = added.Get<Rectangle>();
    AnchorItem(rectangle);
    taken = SetItemPosition(rectangle, int(content.Children().size()), true, taken, false);
    SetLength(taken > 0 ? taken + _overrideLastItemPos : taken);
    return &added;
}

void ItemBoard::DeleteAllItems()
{
    if (!Content() || Content()->Owner().Children().empty()) return;
    DestroyChildren(Content()->Owner(), [this](const SceneObject& child) { return IsDeletableItem(child); });
    RefreshItems();
}

// ---- layout ----

void ItemBoard::RefreshItems(bool tweenPos)
{
    if (!Content()) return;
    ChooseAxes();
    if (!IsList())
    {
        AnchorContent();
        return ArrangeGrid();
    }
    RemoveFrom<GridLayout>(Content()->Owner());
    RemoveFrom<FitToContent>(Content()->Owner());
    RemoveFrom<LayoutItem>(Content()->Owner());
    ArrangeList(tweenPos);
}

void ItemBoard::ChooseAxes()
{
    if (!_sliderScrollRect) return;
    _sliderScrollRect->Horizontal = !_freezeScrolling && IsHorizontal();
    _sliderScrollRect->Vertical = !_freezeScrolling && !IsHorizontal();
}

// A list fills its view across and hangs on one side along; a grid hangs on one point.
void ItemBoard::AnchorContent()
{
    Vector2 point{float(_horizontalAlignment) / 2, 1 - float(_verticalAlignment) / 2}, min = point, max = point;
    if (IsList() && IsHorizontal()) min.Y = 0, max.Y = 1, point.Y = 0.5f;
    if (IsList() && !IsHorizontal()) min.X = 0, max.X = 1, point.X = 0.5f;
    Content()->SetAnchors(min, max);
    Content()->SetPivot(point);
    Content()->SetSizeDelta({});
    Content()->SetAnchoredPosition({});
}

void ItemBoard::ArrangeList(bool tweenPos)
{
    Vector2 contentSizeBack = Content()->SizeDelta();
    AnchorContent();
    const auto& children = Content()->Owner().Children();
    if (children.empty()) return;
    float taken = 0;
    int number = 0;
    for (SceneObject* child : children)
    {
        auto* item = child->Find<Rectangle>();
        if (!item || !IsRefreshableItem(*item)) continue;
        AnchorItem(*item);
        taken = SetItemPosition(*item, number++, child == children.back(), taken, tweenPos);
    }
    if (taken > 0) taken += _overrideLastItemPos;
    if (!tweenPos) return SetLength(taken);
    Content()->SetSizeDelta(contentSizeBack);  // until they have arrived
    Animate(*this, 0, 1, SlideTime, [](float) {}).OnEnd([this, taken] {
        if (Content()) SetLength(taken);
    });
}

void ItemBoard::AnchorItem(Rectangle& item) const
{
    Vector2 size = item.Size(), delta = item.SizeDelta();
    bool isFitted = _overrideSizeType == OverrideSizeType::FitToParent;
    if (_overrideSizeType == OverrideSizeType::FitToObject && _fitObjectRect) size = delta = _fitObjectRect->Size();
    if (IsHorizontal())
    {
        float edge = _horizontalDirection == HorizontalDirection::Right_Left;
        item.SetAnchors({edge, isFitted ? 0 : 0.5f}, {edge, isFitted ? 1 : 0.5f});
        item.SetSizeDelta({delta.X, isFitted ? 0 : size.Y});
    }
    else
    {
        float edge = _verticalDirection == VerticalDirection::Top_Down;
        item.SetAnchors({isFitted ? 0 : 0.5f, edge}, {isFitted ? 1 : 0.5f, edge});
        item.SetSizeDelta({isFitted ? 0 : size.X, delta.Y});
    }
    item.SetPivot({0.5f, 0.5f});
}

// Answers how long the list is with it.
float ItemBoard::SetItemPosition(Rectangle& item, int number, bool isFinal, float taken, bool tweenPos)
{
    auto isForced = [this](BoardAxes axis) { return (int(_constraint) & int(axis)) != 0; };
    float start = taken + (number == 0 ? _overrideFirstItemPos : 0), length = Length(item.SizeDelta());
    float centre = start + length / 2;
    Vector2 place = item.AnchoredPosition();
    if (IsHorizontal())
        place = {_horizontalDirection == HorizontalDirection::Left_Right ? centre : -centre,
            isForced(BoardAxes::Y) ? 0 : place.Y};
    else
        place = {
            isForced(BoardAxes::X) ? 0 : place.X, _verticalDirection == VerticalDirection::Down_Top ? centre : -centre};
    if (tweenPos) Slide(item.Owner(), place, SlideTime, {.Curve = InQuad});
    else item.SetAnchoredPosition(place);
    return start + length + (isFinal ? 0 : _gapSpaceSize);
}

void ItemBoard::ArrangeGrid()
{
    SceneObject& content = Content()->Owner();
    FindOrAdd<LayoutItem>(content).Ignored = true;
    auto& fitter = FindOrAdd<FitToContent>(content);
    fitter.Width = fitter.Height = true;

    auto& grid = FindOrAdd<GridLayout>(content);
    if (!_keepGridSpacing) grid.Spacing = {_gapSpaceSize, _gapSpaceSize};
    if (_boardItem) grid.CellSize = _boardItem->Root().Get<Rectangle>().SizeDelta();
    bool byRows = _gridStartAxis == GridStartAxis::Auto ? !IsHorizontal() : _gridStartAxis == GridStartAxis::Horizontal;
    grid.StartAxis = byRows ? Direction::Horizontal : Direction::Vertical;
    grid.Align = Alignment(int(_verticalAlignment) * 3 + int(_horizontalAlignment));
    grid.Rows = _rowLimit;
    grid.Columns = std::max(1, _colLimit);
    grid.StartCorner = GridCorner(2 * int(_verticalDirection) + int(_horizontalDirection));
    Rebuild(&grid);
}

void ItemBoard::Fields(FieldList& f)
{
    BaseBoard::Fields(f);
    f("sliderScrollRect", _sliderScrollRect)("sliderBoardContent", _sliderBoardContent)("scrollType", _scrollType);
    f("freezeScrolling", _freezeScrolling)("horizontalDirection", _horizontalDirection);
    f("horizontalAlignment", _horizontalAlignment);
    f("rowLimit", _rowLimit)("verticalDirection", _verticalDirection);
    f("verticalAlignment", _verticalAlignment)("colLimit", _colLimit);
    f("gridStartAxis", _gridStartAxis)("overrideFirstItemPos", _overrideFirstItemPos);
    f("overrideLastItemPos", _overrideLastItemPos);
    f("gapSpaceSize", _gapSpaceSize)("keepGridSpacing", _keepGridSpacing)("Constraint", _constraint);
    f("overrideSizeType", _overrideSizeType)("fitObjectRect", _fitObjectRect);
}

const NameTable& NamesOf(DirectionType)
{
    static const NameTable names{"vertical", "horizontal"};
    return names;
}
const NameTable& NamesOf(HorizontalDirection) { return EnumTable<HorizontalDirection>(); }
const NameTable& NamesOf(VerticalDirection) { return EnumTable<VerticalDirection>(); }
const NameTable& NamesOf(HorizontalAlignment) { return EnumTable<HorizontalAlignment>(); }
const NameTable& NamesOf(VerticalAlignment) { return EnumTable<VerticalAlignment>(); }
const NameTable& NamesOf(GridStartAxis) { return EnumTable<GridStartAxis>(); }
const NameTable& NamesOf(OverrideSizeType) { return EnumTable<OverrideSizeType>(); }
const NameTable& NamesOf(BoardAxes)
{
    static const NameTable names = NameTable::Flags({{"X", BoardAxes::X}, {"Y", BoardAxes::Y}});
    return names;
}
