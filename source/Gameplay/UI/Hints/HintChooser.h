#pragma once
#include "Board/Matching/HintCoordinate.h"
#include "Board/Pieces/Catalogues.h"
#include "Board/Utility/AnimRandom.h"
#include <functional>

// Picks the move to hint at from all that are possible.
class HintChooser
{
public:
    using Hints = std::vector<Core::HintCoordinate>;
    using KindAt = std::function<Core::PieceId(Vector2Int)>;  // of the piece in the middle of a cell

    HintChooser(const Core::ItemsData& itemsData, KindAt kindAt, int seed);

    // Leaves out each move that another one contains, and all but the best shape of one swap.
    void Prune(Hints& hints) const;
    // Takes the most valuable one out of a list that is not empty. Of equals, it avoids the one it took last.
    Core::HintCoordinate GetBestHint(Hints& hints);
    // Takes one as above. When any of those left moves a piece of a preferred kind, it answers the best of these
    // instead.
    Core::HintCoordinate GetBestHint(Hints& hints, const std::vector<Core::PieceId>& preferred);

    static Vector2Int FindHintMoveIndex(const Core::HintCoordinate& hint);  // where its piece goes

private:
    bool IsContainAll(const Core::HintCoordinate& other, const Core::HintCoordinate& hint) const;
    int GetHintValue(const Core::HintCoordinate& hint) const;  // smaller is better
    int GetShapeIndex(Core::Shapes shape) const;

    const Core::ItemsData& _itemsData;
    KindAt _kindAt;
    std::vector<Core::Shapes> _sortedShapes;  // in the order of their recipes
    Core::AnimRandom _random;
    int _lastRandom = -1;
};
