#pragma once
#include "Engine/Scene/Scene.h"

class Template;

// Shows a list of items, each on a copy of one row template. Rows are kept when the items change, so a row must show
// all of its item, and get its listeners when it is made. A layout group beside this places them; for hundreds of rows
// see RecyclingList.
//
//     {"name": "Content", "components": [{"type": "RowList", "Row": "friends/row"}]}
//     _list->Show<FriendRow>(friends);                                   // calls row.UpdateContent(item)
//     _list->Show<RewardIcon>(prizes, [](RewardIcon& icon, const BankItem& prize) { icon.Set(prize); });
class RowList : public Component
{
public:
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

    void Fields(FieldList& f) override;

private:
    std::shared_ptr<const Template> _row;
    Ref<SceneObject> _empty;  // shown while there are no rows; optional
    std::vector<Ref<SceneObject>> _rows;
};
