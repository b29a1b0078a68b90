#pragma once
#include "Board/Level/LevelModel.h"

class Assets;

namespace Core
{
// The authored data of assets/board, checked and ready for any number of levels, also on several threads.
class BoardAssets
{
public:
    explicit BoardAssets(Assets& assets, const std::string& pieces = "board/pieces");

    // For boards that nobody looks at, every kind with a template can be shown.
    operator Catalogues() const { return {*Pieces, *Recipes, _shown, *Priorities}; }

    const std::shared_ptr<const ItemsDataCollection> Pieces;
    const std::shared_ptr<const ItemsData> Recipes;
    const std::shared_ptr<const IdPrioritizingData> Priorities;
    const std::shared_ptr<const ExtraMoveSteps> ExtraMoves;

private:
    struct AllPieces : ItemsCollection
    {
        explicit AllPieces(const ItemsDataCollection& pieces) : Pieces(pieces) {}
        bool Contains(PieceId id) const override { return Pieces.Contains(id); }
        const ItemsDataCollection& Pieces;
    };
    AllPieces _shown;
};
}  // namespace Core
