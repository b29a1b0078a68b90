#pragma once
#include "App/Gallery/Parts/Lists/Directions.h"
#include "Common/Controls/BaseBoard.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Interface/ScrollView.h"

enum class DirectionType : uint8_t { Vertical, Horizontal };
enum class HorizontalAlignment : uint8_t { Left, Center, Right };
enum class VerticalAlignment : uint8_t { Top, Middle, Down };
enum class GridStartAxis : uint8_t { Auto, Vertical, Horizontal };
enum class OverrideSizeType : uint8_t { None, FitToParent, FitToObject };  // how thick the items of a list are
enum class BoardAxes : uint8_t { X = 2, Y = 4 };
const NameTable& NamesOf(DirectionType);
const NameTable& NamesOf(HorizontalAlignment);
const NameTable& NamesOf(VerticalAlignment);
const NameTable& NamesOf(GridStartAxis);
const NameTable& NamesOf(OverrideSizeType);
const NameTable& NamesOf(BoardAxes);

// Places its items itself: each behind the last, or with a limit of rows or columns in a grid. They may be copies of
// any template.
class ItemBoard : public BaseBoard
{
public:
    // These answer none without a content or a template. In a list the item stands at the end at once; the rest is
    // right after RefreshItems.
    SceneObject* AddItem() override;
    virtual SceneObject* AddItem(const Template& item);
    virtual SceneObject* AddItemDI(Scope& services, const Template& item);  // lives in another scope than the board

    void RefreshItems(bool tweenPos = false) override;
    virtual void DeleteAllItems();
    virtual bool IsRefreshableItem(const Rectangle& child) const { return child.Owner().IsActiveSelf(); }
    virtual bool IsDeletableItem(const SceneObject&) const { return true; }

    Rectangle* Content() const;

    void Fields(FieldList& f) override;

private:
    static constexpr double SlideTime = 0.3;  // seconds
    bool IsList() const { return _rowLimit < 1 && _colLimit < 1; }
    bool IsHorizontal() const { return _scrollType == DirectionType::Horizontal; }
    float Length(Vector2 size) const { return IsHorizontal() ? size.X : size.Y; }
    void SetLength(float length) { Content()->SetSizeDelta(IsHorizontal() ? Vector2{length, 0} : Vector2{0, length}); }

    void AnchorContent();
    void ChooseAxes();
    void ArrangeList(bool tweenPos);
    void ArrangeGrid();
    void AnchorItem(Rectangle& item) const;
    float SetItemPosition(Rectangle& item, int number, bool isFinal, float taken, bool tweenPos);

    Ref<ScrollView> _sliderScrollRect;
    Ref<Rectangle> _sliderBoardContent;  // the items are its children; none: those of the board's own object
    DirectionType _scrollType = DirectionType::Vertical;
    bool _freezeScrolling = false;
    HorizontalDirection _horizontalDirection = HorizontalDirection::Left_Right;
    HorizontalAlignment _horizontalAlignment = HorizontalAlignment::Left;
    VerticalDirection _verticalDirection = VerticalDirection::Top_Down;
    VerticalAlignment _verticalAlignment = VerticalAlignment::Top;
    int _rowLimit = 0, _colLimit = 0;
    GridStartAxis _gridStartAxis = GridStartAxis::Auto;
    float _overrideFirstItemPos = 0, _overrideLastItemPos = 0;  // room before the first and behind the last item
    float _gapSpaceSize = 0;
    bool _keepGridSpacing = false;
    BoardAxes _constraint{};  // across the list items stand at 0 instead of where they are
    OverrideSizeType _overrideSizeType = OverrideSizeType::None;
    Ref<Rectangle> _fitObjectRect;
};
