#include "Gameplay/Reports/TreeEquivalency.h"
#include <algorithm>

// Pieces have other numbers in every run, so only their cells are compared.
static bool IsSameFall(const Core::MoveData& playing, const Core::MoveData& recorded)
{
    using enum Core::PlayStatus;
    return playing.Destination == recorded.Destination && playing.PieceToMove.Index == recorded.PieceToMove.Index &&
           (recorded.Status == NotPlayed || playing.Status != NotPlayed);
}

static bool IsSameNewPiece(const Core::NewPieceData& playing, const Core::NewPieceData& recorded)
{
    return playing.Id == recorded.Id && playing.Layer == recorded.Layer && playing.Index == recorded.Index;
}

bool TreeEquivalency::IsEquivalentTo(const Core::Change& playing, const RecordedChange& recorded)
{
    const auto* fill = Core::As<Core::FillChange>(&playing);
    return fill && recorded.IsOfKind(*fill) && recorded.PiecesToCreate &&
           std::ranges::equal(fill->Moves, recorded.Moves, IsSameFall) &&
           std::ranges::equal(fill->PiecesToCreate, *recorded.PiecesToCreate, IsSameNewPiece);
}
