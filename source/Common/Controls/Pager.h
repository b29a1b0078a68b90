#pragma once
#include "Common/Controls/RowSnap.h"

// Turns pages, each an item of the scroll view's content and as large as the view. Let go, it slides on to the nearest
// one, or one further when it was pulled far enough.
class Pager : public RowSnap, public IPointerDragEnd
{
public:
    std::function<void(int page)> OnSelectedIndexChanged;  // also when the same page was chosen again

    int SelectedIndex() const { return _row; }
    void SetTarget(int page) override;

    void Created() override;
    void Update() override;
    void PointerDragEnd(PointerEvent& event) override;
    void Fields(FieldList& f) override { f("slideTime", _slideTime); }

protected:
    void MoveOnTo(Vector2 place) override { View().GlideTo(place, _slideTime, _pace); }
    void Chosen() override;

    double _slideTime = 0.5;  // seconds
    ScrollPace _pace = ScrollPace::Settling;

private:
    double _setTargetTime = -1e9;
};
