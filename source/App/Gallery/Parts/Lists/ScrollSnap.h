#pragma once
#include "App/Gallery/Parts/Lists/Directions.h"
#include "Common/Controls/Pager.h"
#include "Engine/Interface/Layout.h"

enum class ItemSizeType : uint8_t { Default, Constant, ObjectBased };
const NameTable& NamesOf(ItemSizeType);

// A pager that is told how many items there are and how large, instead of finding its pages in the content: several
// items may share a page, and the pages may follow one another either way. It starts with StartExecute.
class ScrollSnap : public Pager
{
public:
    int Screens = 1;                  // set to the number of items; StartExecute makes it that of pages
    int StartingScreen = 1;           // the item, from 1, whose page is shown first
    Ref<Rectangle> ScreensContainer;  // the content of the view; none: the one it has

    Task<> StartExecute();  // ends when there are pages; may be called again
    bool IsInited() const { return _inited; }
    void SetTarget(int item) override { Pager::SetTarget(PageOf(item)); }
    void SetTargetImmidiate(int item) override { Pager::SetTargetImmidiate(PageOf(item)); }

    void Started() override;
    void PointerDrag(PointerEvent& event) override;
    void PointerDragEnd(PointerEvent& event) override;
    void Fields(FieldList& f) override;

protected:
    explicit ScrollSnap(Direction along) : _along(along) {}

    virtual int PageOf(int item) const = 0;
    virtual float PageSize() const = 0;
    virtual float PlaceOf(int page, float pageSize) const = 0;  // of the content, along its axis
    bool HasPlaces() const override { return _inited; }
    std::vector<Vector2> FindPlaces() const override { return _positions; }

    ItemSizeType _itemSizeType = ItemSizeType::Default;
    Ref<Rectangle> _itemSizeObj;  // its size, for ObjectBased
    float _constItemSize = 0, _overridePosValue = 0;
    int _limit = 1;  // items across a page

private:
    const Direction _along;
    bool _needWait = true, _autoInit = false, _snapOnDrag = true;
    std::vector<Vector2> _positions;  // of the content, for each page
    bool _inited = false;
    int _starts = 0;
};

// Pages side by side.
class HorizontalScrollSnap : public ScrollSnap
{
public:
    HorizontalScrollSnap() : ScrollSnap(Direction::Horizontal) {}
    void SetTarget(int item) override;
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
    using ScrollSnap::SetTarget;
    void SetTarget(int item, float slideTimeOverride);  // above 0 it holds from now on
    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    int PageOf(int item) const override { return int(std::ceil(float(item) / float(_limit))); }
    float PageSize() const override;
    float PlaceOf(int page, float pageSize) const override;

    VerticalDirection _direction = VerticalDirection::Top_Down;
    bool _checkOutOfBound = true, _overidePosBaseOnContainer = false, _freezeTouch = false;
    bool _moveMethod2 = false;  // slides evenly
};
