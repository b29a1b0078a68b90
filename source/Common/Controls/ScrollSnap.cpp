#include "Common/Controls/ScrollSnap.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(ItemSizeType) { return EnumTable<ItemSizeType>(); }

void ScrollSnap::Started()
{
    _scroll_rect = Owner().Get<ScrollView>();
    _scroll_rect->Ends = ScrollEnds::Clamped;
    _scroll_rect->TakesWheel = false;  // it would leave the content between two pages
    if (_autoInit) StartExecute().Forget();
}

Task<> ScrollSnap::StartExecute()
{
    int start = ++_starts;  // a newer call takes over
    _inited = false;
    if (_needWait) co_await Delay(0.1, Life());
    if (start != _starts) co_return;

    _lerp = false;
    _positions.clear();
    _selectedIndex = PageOf(StartingScreen - 1);
    Screens = int(std::ceil(float(Screens) / float(_limit)));
    if (Screens < 1) co_return;
    _selectedIndex = std::clamp(_selectedIndex, 0, Screens - 1);

    float size = PageSize();
    if (_along == Direction::Vertical)
    {
        ScreensContainer->SetAnchoredPosition({0, ScreensContainer->AnchoredPosition().Y});
        co_await NextFrame(Life());
        if (start != _starts) co_return;
    }
    for (int page = 0; page < Screens; ++page)
    {
        Vector3 place = Place();
        (_along == Direction::Horizontal ? place.X : place.Y) = PlaceOf(page, size);
        _positions.push_back(place);
    }
    _lerp_target = _positions[size_t(_selectedIndex)];
    _lerp = true;  // the clock of slides goes on: the next frame shows the page
    SlideBegins();
    _inited = true;
    TellSelected();
}

// ---- slides ----

void ScrollSnap::Update()
{
    if (_inited && _lerp) Slide();
}

void ScrollSnap::Slide()
{
    auto ratio = float((Now() - _timer) / _slideTime);
    if (ratio < 1)
    {
        Vector3 from = Place();
        FindSlideStart(from);
        ScreensContainer->Owner().SetLocalPosition(Lerp(from, _lerp_target, std::max(ratio, 0.0f)));
        if (IsOutOfBounds()) StopAt(Place());
        return;
    }
    ScreensContainer->Owner().SetLocalPosition(_lerp_target);
    StopAt(_lerp_target);
}

void ScrollSnap::StopAt(Vector3 place)
{
    _lerp = _hasTarget = false;
    _startPos = place;
    _lastSelectedIndex = _selectedIndex;
}

void ScrollSnap::BeginSlide(Vector3 target, bool byCode)
{
    _lerp_target = target;
    _lerp = true;
    _hasTarget = byCode;
    _timer = Now();
    if (_scroll_rect) _scroll_rect->Stop();  // a throw would pull against it
}

Task<> ScrollSnap::SlideTo(int item)
{
    int page = PageOf(item);
    co_await WaitWhile([this] { return !_inited; }, Life());
    if (page < 0 || page >= int(_positions.size())) co_return;
    _setTargetTime = Now();
    _selectedIndex = page;
    BeginSlide(_positions[size_t(page)], true);
    SlideBegins();
    TellSelected();
}

Task<> ScrollSnap::ShowAtOnce(int item)
{
    int page = PageOf(item);
    co_await WaitWhile([this] { return !_inited; }, Life());
    if (page < 0 || page >= int(_positions.size())) co_return;
    _selectedIndex = page;
    ScreensContainer->Owner().SetLocalPosition(_positions[size_t(page)]);
    StopAt(_positions[size_t(page)]);
    TellSelected();
}

// ---- drags ----

void ScrollSnap::PointerDrag(PointerEvent&)
{
    if (!_snapOnDrag || IsLocked()) return;
    if (_lerp) StopAt(Place());
}

void ScrollSnap::PointerDragEnd(PointerEvent&)
{
    if (!_snapOnDrag || _positions.empty()) return;
    if (IsLocked() && _lerp) return Log::Info("FailedEnd");  // the slide goes on
    if (_hasTarget) return;
    BeginSlide(FindClosestFrom(Place()), false);
    TellSelected();
}

// Slide or drag, it ends on its page: nobody sees it, and the drag's end is not told any more.
void ScrollSnap::OnDisabled()
{
    if (!_inited || !ScreensContainer) return;
    ScreensContainer->Owner().SetLocalPosition(_positions[size_t(_selectedIndex)]);
    StopAt(_positions[size_t(_selectedIndex)]);
}

Vector3 ScrollSnap::FindClosestFrom(Vector3 place)
{
    auto distance = [&](int page) { return (_positions[size_t(page)] - place).SquaredLength(); };
    _selectedIndex = 0;
    for (int page = 1; page < int(_positions.size()); ++page)
        if (distance(page) < distance(_selectedIndex)) _selectedIndex = page;

    const Vector3 here = _positions[size_t(_selectedIndex)];
    const float moved = Along(place - _startPos);
    if (_selectedIndex != _lastSelectedIndex || (place - _startPos).Length() <= _moveThreshold || moved == 0)
        return here;
    for (int next : {_selectedIndex - 1, _selectedIndex + 1})
        if (next >= 0 && next < int(_positions.size()) && Along(_positions[size_t(next)] - here) * moved > 0)
        {
            _selectedIndex = next;
            return _positions[size_t(next)];
        }
    ScreensContainer->Owner().SetLocalPosition(here);  // there is no page further on
    return here;
}

void ScrollSnap::Fields(FieldList& f)
{
    f("itemSizeType", _itemSizeType)("itemSizeObj", _itemSizeObj)("constItemSize", _constItemSize);
    f("ScreensContainer", ScreensContainer)("Screens", Screens);
    f("StartingScreen", StartingScreen)("needWait", _needWait);
    f("overridePosValue", _overridePosValue)("moveThreshold", _moveThreshold)("autoInit", _autoInit);
    f("snapOnDrag", _snapOnDrag)("slideTime", _slideTime);
}

// ---- sideways ----

void HorizontalScrollSnap::Started()
{
    ScrollSnap::Started();
    View().Horizontal = true;
    View().Vertical = false;
}

float HorizontalScrollSnap::PageSize() const
{
    if (_itemSizeType == ItemSizeType::Constant) return _constItemSize;
    if (_itemSizeType == ItemSizeType::ObjectBased) return _itemSizeObj->Size().X + _constItemSize;
    return (ScreensContainer->SizeDelta().X - _overrideEndPos) / float(Screens);
}

float HorizontalScrollSnap::PlaceOf(int page, float pageSize) const
{
    float place = _overridePosValue - pageSize * float(page) - pageSize / 2;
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
    ScrollSnap::Started();
    if (_freezeTouch) return;
    View().Horizontal = false;
    View().Vertical = true;
}

void VerticalScrollSnap::SetTarget(int item, float slideTimeOverride)
{
    if (slideTimeOverride > 0) _slideTime = slideTimeOverride;
    SlideTo(item).Forget();
}

float VerticalScrollSnap::PageSize() const
{
    if (_itemSizeType == ItemSizeType::Constant) return _constItemSize;
    if (_itemSizeType == ItemSizeType::ObjectBased) return _itemSizeObj->Size().Y;
    return ScreensContainer->SizeDelta().Y / float(Screens);
}

float VerticalScrollSnap::PlaceOf(int page, float pageSize) const
{
    float first =
        _overidePosBaseOnContainer && _itemSizeObj ? _overridePosValue * _itemSizeObj->Size().Y : _overridePosValue;
    float place = first - pageSize * float(page);
    return _direction == VerticalDirection::Down_Top ? place : -place;
}

// By more than rounding.
static bool IsOutside(float normalised) { return normalised < -1e-4f || normalised > 1 + 1e-4f; }

bool VerticalScrollSnap::IsOutOfBounds() const { return _checkOutOfBound && IsOutside(View().NormalisedPosition().Y); }

void VerticalScrollSnap::Update()
{
    ScrollSnap::Update();
    if (!IsInited()) return;
    Vector2 place = View().NormalisedPosition();
    if (IsOutside(place.Y)) View().SetNormalisedPosition({place.X, std::clamp(place.Y, 0.0f, 1.0f)});
}

void VerticalScrollSnap::Fields(FieldList& f)
{
    ScrollSnap::Fields(f);
    f("direction", _direction)("colCount", _limit)("checkOutOfBound", _checkOutOfBound);
    f("OveridePosBaseOnContainer", _overidePosBaseOnContainer);
    f("_freezeTouch", _freezeTouch)("moveMethod2", _moveMethod2);
}
