#pragma once
#include "Common/Controls/Directions.h"
#include "Engine/Interface/ScrollView.h"

enum class ItemSizeType : uint8_t { Default, Constant, ObjectBased };
const NameTable& NamesOf(ItemSizeType);

class Pointer;

// Lets the scroll view on its object rest at whole pages only: let go, the content moves on to the nearest one, or one
// further when it was pulled far enough.
//
// Alone, `{"type": "VerticalScrollSnap"}`, it makes a list rest on a row: each item of the view's content is a page,
// whatever its size, and comes to lie in the middle, or just before it where an even number of them fits. A throw or
// the wheel carries it over as many rows as in any list.
//
// With a ScreensContainer it turns equal pages, as the menu does. It is told how many and how large they are, and
// starts with StartExecute. Slides take real time.
class ScrollSnap : public Component,
                   public IPointerDragReady,
                   public IPointerDrag,
                   public IPointerDragEnd,
                   public IPointerScroll
{
public:
    int Screens = 1;                  // set to the number of items; StartExecute makes it that of pages
    int StartingScreen = 1;           // the item, from 1, whose page is shown first
    Ref<Rectangle> ScreensContainer;  // the content that is moved; none: that of the view, with its items as pages
    std::function<void(int page)> OnSelectedIndexChanged;  // also when the same page was chosen again

    Task<> StartExecute();  // ends when there are pages; may be called again
    void SetTargetImmidiate(int item) { ShowAtOnce(item).Forget(); }
    bool IsInited() const { return _inited; }
    int SelectedIndex() const { return _selectedIndex; }

    void Created() override;
    void Started() override;
    void Update() override;
    void OnDisabled() override;
    void PointerDragReady(PointerEvent& event) override;
    void PointerDrag(PointerEvent& event) override;
    void PointerDragEnd(PointerEvent& event) override;
    void PointerScroll(PointerEvent&) override
    {
        if (_hasRows && _lerp) StopAt(Place());
        _isMoving = true;
        _wheelTime = Now();
    }
    void Fields(FieldList& f) override;

protected:
    explicit ScrollSnap(Direction along) : _along(along) {}

    virtual int PageOf(int item) const = 0;
    virtual float PageSize() const = 0;
    virtual float PlaceOf(int page, float pageSize) const = 0;        // of the content, along its axis
    virtual void FindSlideStart(Vector3& from) const { (void)from; }  // where a slide counts from; else where it is now
    virtual void SlideBegins() {}
    virtual bool IsOutOfBounds() const { return false; }

    float Along(Vector2 v) const { return _along == Direction::Horizontal ? v.X : v.Y; }
    Vector3 Place() const { return ScreensContainer->Owner().LocalPosition(); }
    Task<> SlideTo(int item);
    Task<> ShowAtOnce(int item);
    ScrollView& View() const { return *_scroll_rect; }

    ItemSizeType _itemSizeType = ItemSizeType::Default;
    Ref<Rectangle> _itemSizeObj;  // its size, for ObjectBased
    float _constItemSize = 0, _overridePosValue = 0;
    float _slideTime = 0.5f;  // seconds
    int _limit = 1;           // items across a page

private:
    void FindRows();
    bool IsEvenCountWhole(const std::vector<Vector2>& middles, float rowLength) const;
    void FitRows();
    void RestOnRow();
    int ClosestTo(Vector3 place) const;
    Vector3 FindClosestFrom(Vector3 place);
    void Slide();
    void PutOnPage();
    void StopAt(Vector3 place);
    void BeginSlide(Vector3 target, bool byCode);
    void TellSelected() const
    {
        if (OnSelectedIndexChanged) OnSelectedIndexChanged(_selectedIndex);
    }
    double Now() const { return Owner().Loop().RealTime(); }
    bool IsLocked() const { return Now() - _setTargetTime < 0.5; }  // by code, against the finger

    const Direction _along;
    bool _needWait = true, _autoInit = false, _snapOnDrag = true;
    float _moveThreshold = 100;  // pulled further it moves on by a page

    Service<const Pointer> _pointer;
    Ref<ScrollView> _scroll_rect;
    bool _hasRows = false;            // its pages are the items of the view's content
    Vector2 _viewSize;                // when they were last put into place
    bool _isMoving = false;           // from the finger or the wheel until it has come to rest
    std::vector<Vector3> _positions;  // of the content, for each page
    Vector3 _lerp_target, _startPos;  // where it was last sent; where it was grabbed or came to rest
    bool _lerp = false, _hasTarget = false, _inited = false;
    int _selectedIndex = 0, _lastSelectedIndex = 0, _starts = 0;
    double _timer = -1e9, _setTargetTime = -1e9, _wheelTime = -1e9;
};

// Pages side by side.
class HorizontalScrollSnap : public ScrollSnap
{
public:
    HorizontalScrollSnap() : ScrollSnap(Direction::Horizontal) {}
    void SetTarget(int item)
    {
        if (Owner().IsActive()) SlideTo(item).Forget();
    }
    void Started() override;
    void Fields(FieldList& f) override;

private:
    int PageOf(int item) const override { return int(std::floor(float(item) / float(_limit))); }
    float PageSize() const override;
    float PlaceOf(int page, float pageSize) const override;

    HorizontalDirection _direction = HorizontalDirection::Left_Right;
    float _overrideEndPos = 0;
};

// Pages one below the other.
class VerticalScrollSnap : public ScrollSnap
{
public:
    VerticalScrollSnap() : ScrollSnap(Direction::Vertical) {}
    void SetTarget(int item, float slideTimeOverride = 0);  // above 0 it holds from now on
    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    int PageOf(int item) const override { return int(std::ceil(float(item) / float(_limit))); }
    float PageSize() const override;
    float PlaceOf(int page, float pageSize) const override;
    void FindSlideStart(Vector3& from) const override
    {
        if (_moveMethod2) from = _startPosition;
    }
    void SlideBegins() override { _startPosition = Place(); }
    bool IsOutOfBounds() const override;

    VerticalDirection _direction = VerticalDirection::Top_Down;
    bool _checkOutOfBound = true, _overidePosBaseOnContainer = false, _freezeTouch = false;
    bool _moveMethod2 = false;  // an even slide, from where it began
    Vector3 _startPosition;
};
