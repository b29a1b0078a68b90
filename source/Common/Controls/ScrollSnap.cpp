#include "Common/Controls/ScrollSnap.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Interface/Pointer.h"

const NameTable& NamesOf(ItemSizeType) { return EnumTable<ItemSizeType>(); }

void ScrollSnap::Created()
{
    _scroll_rect = Owner().Get<ScrollView>();
    _hasRows = !ScreensContainer;
    if (!_hasRows) return;
    ScreensContainer = _scroll_rect->Content;
    _selectedIndex = StartingScreen - 1;
}

void ScrollSnap::Started()
{
    _scroll_rect->Ends = ScrollEnds::Clamped;
    _scroll_rect->TakesWheel = _hasRows;  // it would leave the content between two pages
    if (_autoInit) StartExecute().Forget();
}

Task<> ScrollSnap::StartExecute()
{
    if (_hasRows) co_return;  // they are found whenever they are needed
    int start = ++_starts;    // a newer call takes over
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

// ---- the rows of a list ----

void ScrollSnap::FindRows()
{
    Rebuild(*ScreensContainer);  // new ones have no places yet
    std::vector<Vector2> middles;
    float rowLength = 0;
    for (const SceneObject* row : ScreensContainer->Owner().Children())
        if (const auto* place = row->IsActiveSelf() ? row->Find<Rectangle>() : nullptr)
        {
            middles.push_back(Vector2(row->LocalPosition()) + place->Inside().Centre());
            rowLength = std::max(rowLength, Along(place->Size()));
        }
    if (IsEvenCountWhole(middles, rowLength))
        for (size_t i = 0; i + 1 < middles.size(); ++i) middles[i] = (middles[i] + middles[i + 1]) / 2;

    _positions.clear();
    for (const Vector2 middle : middles) _positions.emplace_back(View().PlaceToShow(middle), Place().Z);
}

// Whether the view has room for two rows, or four: then its middle lies between two, or half a row would be cut off at
// either end.
bool ScrollSnap::IsEvenCountWhole(const std::vector<Vector2>& middles, float rowLength) const
{
    constexpr float Edge = 0.15f;  // of a row, which may be missing from those at the ends
    if (middles.size() < 2) return false;
    const float step = std::abs(Along(middles.back() - middles.front())) / float(middles.size() - 1);
    const float room = Along(View().View().Size()) + step - rowLength;  // the last one needs no gap behind it
    const int whole = step > 0 ? int(room / step + Edge) : 0;
    return whole > 0 && whole % 2 == 0;
}

// When they are shown, and when the view has got another size.
void ScrollSnap::FitRows()
{
    _viewSize = View().View().Size();
    _inited = true;
    FindRows();
    _selectedIndex = std::clamp(_selectedIndex, 0, std::max(0, int(_positions.size()) - 1));
    if (!_positions.empty()) PutOnPage();
}

// A throw ends there at once; a list that a finger has stopped in flight goes on when it is let go. A touchpad turns
// the wheel in many small steps, which count together.
void ScrollSnap::RestOnRow()
{
    constexpr double WheelPause = 0.08;  // seconds after its last step
    if (!_isMoving || !_snapOnDrag || _lerp || _pointer->IsDown() || View().IsGliding()) return;
    if (Now() - _wheelTime < WheelPause) return;
    FindRows();
    const Vector3 place(View().RestingPlace(), Place().Z);
    _isMoving = !_positions.empty() && !(place == _lerp_target);
    if (!_isMoving) return;
    _lastSelectedIndex = ClosestTo(_startPos);
    _lerp_target = FindClosestFrom(place);
    View().GlideTo(_lerp_target);
    StopAt(_lerp_target);
    TellSelected();
}

// ---- slides ----

void ScrollSnap::Update()
{
    if (_hasRows)
    {
        if (!(_viewSize == View().View().Size())) FitRows();
        RestOnRow();
    }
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
    View().Stop();  // a throw would pull against it
}

Task<> ScrollSnap::SlideTo(int item)
{
    int page = PageOf(item);
    co_await WaitWhile([this] { return !_inited; }, Life());
    if (_hasRows) FindRows();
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
    if (_hasRows) FindRows();
    if (page < 0 || page >= int(_positions.size())) co_return;
    _selectedIndex = page;
    PutOnPage();
    TellSelected();
}

void ScrollSnap::PutOnPage()
{
    View().Stop();
    _lerp_target = _positions[size_t(_selectedIndex)];
    ScreensContainer->Owner().SetLocalPosition(_lerp_target);
    StopAt(_lerp_target);
}

// ---- drags ----

void ScrollSnap::PointerDragReady(PointerEvent&)
{
    if (!_lerp && ScreensContainer) _startPos = Place();
}

void ScrollSnap::PointerDrag(PointerEvent&)
{
    _isMoving = true;
    if (!_snapOnDrag || IsLocked()) return;
    if (_lerp) StopAt(Place());
}

void ScrollSnap::PointerDragEnd(PointerEvent&)
{
    if (!_snapOnDrag || _positions.empty() || _hasRows) return;
    if (IsLocked() && _lerp) return Log::Info("FailedEnd");  // the slide goes on
    if (_hasTarget) return;
    BeginSlide(FindClosestFrom(Place()), false);
    TellSelected();
}

// Slide or drag, it ends on its page: nobody sees it, and the drag's end is not told any more.
void ScrollSnap::OnDisabled()
{
    if (!_inited || !ScreensContainer) return;
    if (!_hasRows) return PutOnPage();
    _inited = _lerp = _hasTarget = false;
    _viewSize = {};
}

int ScrollSnap::ClosestTo(Vector3 place) const
{
    auto distance = [&](int page) { return (_positions[size_t(page)] - place).SquaredLength(); };
    int closest = 0;
    for (int page = 1; page < int(_positions.size()); ++page)
        if (distance(page) < distance(closest)) closest = page;
    return closest;
}

Vector3 ScrollSnap::FindClosestFrom(Vector3 place)
{
    _selectedIndex = ClosestTo(place);
    const Vector3 here = _positions[size_t(_selectedIndex)];
    const float moved = Along(place - _startPos);
    if (_selectedIndex != _lastSelectedIndex || (place - _startPos).Length() <= _moveThreshold || moved == 0)
        return here;
    // At the ends of a list, several rows leave the content at the same place.
    for (int step : {-1, 1})
        for (int next = _selectedIndex + step; next >= 0 && next < int(_positions.size()); next += step)
            if (Along(_positions[size_t(next)] - here) * (moved > 0 ? 1.0f : -1.0f) > 0.5f)
            {
                _selectedIndex = next;
                return _positions[size_t(next)];
            }
    if (!_hasRows) ScreensContainer->Owner().SetLocalPosition(here);  // there is no page further on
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
