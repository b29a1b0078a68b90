/*
 * Loads the four sets of board data, then builds _shown on the loaded pieces, so Pieces must be
 * declared before it.
 */
#include "Board/Pieces/BoardAssets.h"
#include "Engine/Data/Assets.h"

namespace Core
{
BoardAssets::BoardAssets(Assets& assets, const std::string& pieces)
    : Pieces(assets.Load<ItemsDataCollection>(pieces)), Recipes(assets.Load<ItemsData>("board/recipes")),
      Priorities(assets.Load<IdPrioritizingData>("board/spawn-priorities")),
      ExtraMoves(assets.Load<ExtraMoveSteps>("board/extra-moves")), _shown(*Pieces)
{}
}  // namespace Core
