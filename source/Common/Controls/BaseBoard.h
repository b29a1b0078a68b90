#pragma once
#include "Common/Controls/Directions.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Interface/ScrollView.h"

class Template;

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

// Shows a list or a grid of items, each on a copy of one template. It has nothing to do with the board of the puzzle.
//
//     {"name": "Content", "components": [{"type": "BaseBoard", "boardItem": "friends/row"}]}
//     _list->Show<FriendRow>(friends);                                   // calls row.UpdateContent(friend)
//     _list->Show<RewardIcon>(prizes, [](RewardIcon& icon, const BankItem& prize) { icon.Set(prize); });
//
// A layout group on the content places the items, as in `kit/list`. Without one the board does it: each behind the
// last, or with a limit of rows or columns in a grid. For hundreds of rows see RecyclingList.
class BaseBoard : public Component
{
public:
    // Rows are kept when the items change, so a row must show all of its item, and get its listeners when it is made.
    template <class Row> void Show(const auto& items, auto&& fill)
    {
        SetCount(std::size(items));
        size_t index = 0;
        for (const auto& item : items) fill(RowAt(index++).template Get<Row>(), item);
    }
    template <class Row> void Show(const auto& items)
    {
        Show<Row>(items, [](Row& row, const auto& item) { row.UpdateContent(item); });
    }
    void SetCount(size_t count);  // 0 empties the list, so that the next rows are new ones
    size_t Count() const { return _rows.size(); }
    SceneObject& RowAt(size_t index) const { return *_rows.at(index); }

    // One by one, beside the rows of Show. These answer none without a content or a template. What the board itself
    // places stands at its end at once; the rest is right after RefreshItems.
    virtual SceneObject* AddItem();
    virtual SceneObject* AddItem(const Template& item);
    virtual SceneObject* AddItemDI(Scope& services, const Template& item);  // lives in another scope than the board

    virtual void RefreshItems(bool tweenPos = false);
    virtual void DeleteAllItems();
    virtual bool IsRefreshableItem(const Rectangle& child) const;
    virtual bool IsDeletableItem(const SceneObject&) const { return true; }

    Rectangle* Content() const;
    void SetItem(std::shared_ptr<const Template> item) { _boardItem = std::move(item); }

    void Fields(FieldList& f) override;

private:
    static constexpr double SlideTime = 0.3;  // seconds
    bool IsList() const { return _rowLimit < 1 && _colLimit < 1; }
    bool IsHorizontal() const { return _scrollType == DirectionType::Horizontal; }
    float Length(Vector2 size) const { return IsHorizontal() ? size.X : size.Y; }
    bool HasLayout() const { return Content()->Owner().Find<LayoutGroup>(); }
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
    AssetRef<Template> _boardItem;
    Ref<SceneObject> _empty;  // shown while there are no rows; optional
    std::vector<Ref<SceneObject>> _rows;
};
