#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/Board.h"
#include "Gameplay/Visual/MatchThreeGridView.h"

void AddBoardComponents(ComponentTypes& types)
{
    types.Add<GridView>();
    types.Add<MatchThreeGridView, GridView>();
    types.Add<EndGameTrail>();
}

void AddAnimationHandlers(Scope&)
{
    // level.Add<DestroyAnimation, AnimationHandler>();
}
