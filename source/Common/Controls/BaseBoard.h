#pragma once
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Template.h"

// Shows a list of items, each on a copy of one template. It has nothing to do with the board of the puzzle.
//
//     {"name": "Content", "components": [{"type": "ColumnLayout"}, {"type": "BaseBoard", "boardItem": "friends/row"}]}
//     _list->Show<FriendRow>(friends);                                   // calls row.UpdateContent(friend)
//     _list->Show<RewardIcon>(prizes, [](RewardIcon& icon, const BankItem& prize) { icon.Set(prize); });
//
// A layout group beside it places the items, as in `kit/list`. For hundreds of rows see RecyclingList.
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

    void SetItem(std::shared_ptr<const Template> item) { _boardItem = std::move(item); }

    virtual SceneObject* AddItem();                          // behind the rows of Show
    virtual void RefreshItems(bool /*tweenPos*/ = false) {}  // the layout group does so by itself

    void Fields(FieldList& f) override;

protected:
    AssetRef<Template> _boardItem;

private:
    Ref<SceneObject> _empty;  // shown while there are no rows; optional
    std::vector<Ref<SceneObject>> _rows;
};
