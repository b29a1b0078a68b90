#include "Gameplay/Pieces/Pieces.h"
#include "Board/Pieces/BoardAssets.h"
#include "Gameplay/Pieces/Animation/ColumnPowerUp.h"
#include "Gameplay/Pieces/Animation/PieceSound.h"
#include "Gameplay/Pieces/CustomPieceFactory.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"
#include "Gameplay/Pieces/Effects/PeriodicShake.h"
#include "Gameplay/Pieces/Effects/PieceParticle.h"
#include "Gameplay/Pieces/Effects/PieceParticleSpawner.h"
#include "Gameplay/Pieces/Health/PieceHealthText.h"
#include "Gameplay/Pieces/Health/PieceStateChanger.h"
#include "Gameplay/Pieces/Health/SafeHealth.h"
#include "Gameplay/Pieces/Health/SpritePerHealth.h"
#include "Gameplay/Pieces/PieceArea.h"

void AddPieceComponents(ComponentTypes& types)
{
    types.Add<PieceView>();
    types.Add<PieceHealth>();
    types.Add<PieceStateChanger>();
    types.Add<PieceAnimationData>();
    types.Add<PieceAnimationController>();
    types.Add<PieceHealthText>();
    types.Add<PieceParticle>();
    types.Add<PieceSound>();
    types.Add<PieceArea>();
    types.Add<SpritePerHealth>();
    types.Add<SafeHealth>();
    types.Add<BeeNestHealth>();
    types.Add<PooledEffect>();
    types.Add<PeriodicShake>();
    types.Add<ColumnPowerUp>();
}

void AddPieceFactories(Scope& level, SceneObject& board)
{
    auto& items = level.Get<ItemsCollection>();
    auto& effects = level.Add<CustomEffectFactory>(level, items, board);
    using enum EffectType;  // what every level soon needs
    level.Add<PieceParticleSpawner>(
        effects, std::vector{BlueTileParticles, RedTileParticles, GreenTileParticles, YellowTileParticles,
                     PurpleTileParticles, TileParticle, BombLaunchParticle});
    level.Add<CustomPieceFactory>(level, items, *level.Get<Core::BoardAssets>().Pieces, board);
}
