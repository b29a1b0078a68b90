#include "Gameplay/Pieces/Pieces.h"
#include "Gameplay/Core/BoardAssets.h"
#include "Gameplay/Pieces/CustomEffectFactory.h"
#include "Gameplay/Pieces/CustomPieceFactory.h"
#include "Gameplay/Pieces/PieceAnimationController.h"
#include "Gameplay/Pieces/PieceHealth.h"
#include "Gameplay/Pieces/PieceStateChanger.h"

void AddPieceComponents(ComponentTypes& types)
{
    types.Add<PieceView>();
    types.Add<PieceHealth>();
    types.Add<PieceStateChanger>();
    types.Add<PieceAnimationData>();
    types.Add<PieceAnimationController>();
    types.Add<PooledEffect>();
}

void AddPieceFactories(Scope& level, SceneObject& board)
{
    auto& items = level.Get<ItemsCollection>();
    level.Add<CustomEffectFactory, IEffectFactory>(level, items, board);
    level.Add<CustomPieceFactory, IPieceFactory>(level, items, *level.Get<Core::BoardAssets>().Pieces, board);
}
