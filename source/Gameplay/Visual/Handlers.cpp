#include "Engine/Data/Assets.h"
#include "Gameplay/Visual/Board.h"
#include "Gameplay/Visual/Changes/BackwardMoveAnimation.h"
#include "Gameplay/Visual/Changes/CreatePieceAnimation.h"
#include "Gameplay/Visual/Changes/DamagableStateAnimation.h"
#include "Gameplay/Visual/Changes/DamageAnimation.h"
#include "Gameplay/Visual/Changes/DestroyAnimation.h"
#include "Gameplay/Visual/Changes/EndGameAnimation.h"
#include "Gameplay/Visual/Changes/FillAnimation.h"
#include "Gameplay/Visual/Changes/HitAnimation.h"
#include "Gameplay/Visual/Changes/LaunchAnimation.h"
#include "Gameplay/Visual/Changes/MatchAnimation.h"
#include "Gameplay/Visual/Changes/MatchFailedAnimation.h"
#include "Gameplay/Visual/Changes/MergeAnimation.h"
#include "Gameplay/Visual/Changes/MoveFailedAnimation.h"
#include "Gameplay/Visual/Changes/NothingAnimation.h"
#include "Gameplay/Visual/Changes/PowerUpAnimation.h"
#include "Gameplay/Visual/Changes/PreLaunchAnimation.h"
#include "Gameplay/Visual/Changes/SelectPieceAnimation.h"
#include "Gameplay/Visual/Changes/ShuffleAnimation.h"
#include "Gameplay/Visual/Changes/ValidMoveAnimation.h"
#include "Gameplay/Visual/MatchThreeGridView.h"
#include "Gameplay/Visual/Obstacles/Obstacles.h"
#include "Gameplay/Visual/ParticleStartPos.h"
#include "Gameplay/Visual/VisualLockedPieces.h"

void AddBoardComponents(ComponentTypes& types)
{
    types.Add<MatchThreeGridView>();
    types.Add<EndGameTrail>();
    types.Add<ParticleStartPos>();
    AddObstacleComponents(types);
}

namespace
{
// With its times, eases and sounds, as authored.
template <class Handler> void Add(Scope& level, const Json& settings)
{
    AnimationHandler& handler = level.Add<Handler, AnimationHandler>();
    std::string name = ShortTypeName(typeid(Handler));
    const Json* own = settings.Find(name);
    if (!own) return;
    Reading reading("board/animations.json " + name, true);
    reading.Sources = &level.Get<Assets>();
    FromJson(handler, *own, reading);
}

template <class... Handlers> void AddAll(Scope& level, const Json& settings) { (Add<Handlers>(level, settings), ...); }
}  // namespace

void AddAnimationHandlers(Scope& level)
{
    level.Add<VisualLockedPieces>();
    level.Add<PowerUpPlaying>();
    level.Add<ActiveDiscoCounts>();
    AddAll<ValidMoveAnimation, MatchAnimation, MergeAnimation, FillAnimation, DestroyAnimation, DamageAnimation,
        CreatePieceAnimation, PreLaunchAnimation, LaunchAnimation, PowerUpAnimation, HitAnimation,
        DamagableStateAnimation, BackwardMoveAnimation, MatchFailedAnimation, MoveFailedAnimation, NothingAnimation,
        ShuffleAnimation, SelectPieceAnimation, EndGameAnimation>(
        level, level.Get<Assets>().ReadJson("board/animations"));
}
