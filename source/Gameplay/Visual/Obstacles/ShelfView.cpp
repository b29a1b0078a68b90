#include "Gameplay/Visual/Obstacles/ShelfView.h"
#include "Engine/Motion/Timeline.h"

void ShelfView::Begin(PieceView& cell)
{
    _cell = cell;
    Coord = cell.Coord();
    Owner().Name = "Shelf" + Coord.ToString();
    Owner().SetPosition(cell.Owner().Position());
}

void ShelfView::SetShelfParts(std::span<const Ref<ShelfView>> all)
{
    SetParts([&](Vector2Int way) {
        return std::ranges::any_of(all,
            [&](const Ref<ShelfView>& other) { return other && !other->Destroyed && other->Coord == Coord + way; });
    });
}

void ShelfView::Leave()
{
    auto& leaving = Owner().Get<Timeline>();
    leaving.Play();
    Owner().Destroy(leaving.Length());
}
