#include "App/Gallery/Parts/Lists/ScrollSnap.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Tasks/Waits.h"

const NameTable& NamesOf(ItemSizeType) { return EnumTable<ItemSizeType>(); }

void ScrollSnap::Started()
{
    if (ScreensContainer) View().Content = ScreensContainer;
    else ScreensContainer = View().Content;
    if (_autoInit) StartExecute().Forget();
}

Task<> ScrollSnap::StartExecute()
{
    const int start = ++_starts;  // a newer call takes over
    _inited = false;
    if (_needWait) co_await Delay(0.1, Life());
    if (start != _starts) co_return;

    View().Stop();
    _positions.clear();
    const int first = PageOf(StartingScreen - 1);
    Screens = int(std::ceil(float(Screens) / float(_limit)));
    if (Screens < 1) co_return;

    const float size = PageSize();
    if (_along == Direction::Vertical)
    {
        ScreensContainer->SetAnchoredPosition({0, ScreensContainer->AnchoredPosition().Y});
        co_await NextFrame(Life());
        if (start != _starts) co_return;
    }
    for (int page = 0; page < Screens; ++page)
    {
        Vector2 place = Place();
        (_along == Direction::Horizontal ? place.X : place.Y) = PlaceOf(page, size);
        _positions.push_back(place);
    }
    _inited = true;
    _row = first;
    FitToView();
    Chosen();
}

void ScrollSnap::PointerDrag(PointerEvent& event)
{
    if (_snapOnDrag) Pager::PointerDrag(event);
}

void ScrollSnap::PointerDragEnd(PointerEvent& event)
{
    if (_snapOnDrag && !_positions.empty()) Pager::PointerDragEnd(event);
}

void ScrollSnap::Fields(FieldList& f)
{
    Pager::Fields(f);
    f.FIELDS(ScreensContainer, Screens, StartingScreen);
    f("itemSizeType", _itemSizeType)("itemSizeObj", _itemSizeObj)("constItemSize", _constItemSize);
    f("needWait", _needWait)("overridePosValue", _overridePosValue)("moveThreshold", _moveThreshold);
    f("autoInit", _autoInit)("snapOnDrag", _snapOnDrag);
}

// ---- sideways ----

void HorizontalScrollSnap::SetTarget(int item)
{
    if (Owner().IsActive()) ScrollSnap::SetTarget(item);
}

void HorizontalScrollSnap::Started()
{
    View().Horizontal = true;
    View().Vertical = false;
    ScrollSnap::Started();
}

float HorizontalScrollSnap::PageSize() const
{
    if (_itemSizeType == ItemSizeType::Constant) return _constItemSize;
    if (_itemSizeType == ItemSizeType::ObjectBased) return _itemSizeObj->Size().X + _constItemSize;
    return (ScreensContainer->SizeDelta().X - _overrideEndPos) / float(Screens);
}

float HorizontalScrollSnap::PlaceOf(int page, float pageSize) const
{
    const float place = _overridePosValue - pageSize * float(page) - pageSize / 2;
    return _direction == HorizontalDirection::Left_Right ? place : -place;
}

void HorizontalScrollSnap::Fields(FieldList& f)
{
    ScrollSnap::Fields(f);
    f("direction", _direction)("rowCount", _limit)("overrideEndPos", _overrideEndPos);
}

// ---- up and down ----

void VerticalScrollSnap::Started()
{
    if (!_freezeTouch) View().Horizontal = false;
    if (!_freezeTouch) View().Vertical = true;
    _pace = _moveMethod2 ? ScrollPace::Even : ScrollPace::Settling;
    ScrollSnap::Started();
}

void VerticalScrollSnap::SetTarget(int item, float slideTimeOverride)
{
    if (slideTimeOverride > 0) _slideTime = slideTimeOverride;
    SetTarget(item);
}

float VerticalScrollSnap::PageSize() const
{
    if (_itemSizeType == ItemSizeType::Constant) return _constItemSize;
    if (_itemSizeType == ItemSizeType::ObjectBased) return _itemSizeObj->Size().Y;
    return ScreensContainer->SizeDelta().Y / float(Screens);
}

float VerticalScrollSnap::PlaceOf(int page, float pageSize) const
{
    const float first =
        _overidePosBaseOnContainer && _itemSizeObj ? _overridePosValue * _itemSizeObj->Size().Y : _overridePosValue;
    const float place = first - pageSize * float(page);
    return _direction == VerticalDirection::Down_Top ? place : -place;
}

void VerticalScrollSnap::Update()
{
    ScrollSnap::Update();
    if (!IsInited()) return;
    const Vector2 place = View().NormalisedPosition(), inside{place.X, std::clamp(place.Y, 0.0f, 1.0f)};
    if (std::abs(place.Y - inside.Y) > 1e-4f) View().SetNormalisedPosition(inside);
    // A slide to a page behind either end is over as soon as it is there.
    const bool isThere = (View().RestingPlace() - Place()).Length() < 0.001f;
    if (_checkOutOfBound && View().IsGliding() && isThere) View().Stop();
}

void VerticalScrollSnap::Fields(FieldList& f)
{
    ScrollSnap::Fields(f);
    f.FIELDS(_freezeTouch);
    f("direction", _direction)("colCount", _limit)("checkOutOfBound", _checkOutOfBound);
    f("OveridePosBaseOnContainer", _overidePosBaseOnContainer)("moveMethod2", _moveMethod2);
}
