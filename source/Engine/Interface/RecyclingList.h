#pragma once
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Template.h"

// Rows of a long list in a scroll view. Only those that are seen exist; they are used again for others.
class RecyclingList : public Component
{
public:
    float RowHeight = 100, Spacing = 0;
    float Margin = 0;                                         // before the first row and behind the last
    std::function<void(SceneObject& row, int index)> SetRow;  // called for every row that comes into sight

    void SetRowTemplate(std::shared_ptr<const Template> row) { _row = std::move(row); }
    void SetRowCount(int count);  // fills the rows in sight anew
    int RowCount() const { return _count; }
    void Refresh();
    // Moves that row into the middle, as far as the ends allow. There it stays until somebody scrolls.
    void ScrollTo(int index);
    void Clear() { SetRowCount(0); }
    void DestroyRows();                   // clears, and keeps no row for later
    SceneObject* RowAt(int index) const;  // none when it is not in sight

    void Created() override;
    void LateUpdate() override;
    void Fields(FieldList& f) override;

private:
    struct Row
    {
        int Index;
        Ref<SceneObject> Object;
    };
    struct Shown  // by ScrollTo, which left the content there
    {
        std::optional<int> Index;
        Vector2 Place;
        float ViewHeight = 0;
    };
    float Top() const;
    bool IsWhole(int index) const;  // and not cut by the view's edges
    void Fill();
    void Add(int index);
    void Show(SceneObject& object, int index);
    void Rest(Row& row);

    ScrollView* _view = nullptr;
    AssetRef<Template> _row;
    std::vector<Row> _rows;  // in sight
    std::vector<Ref<SceneObject>> _idle;
    int _count = 0;
    Shown _shown;
};
