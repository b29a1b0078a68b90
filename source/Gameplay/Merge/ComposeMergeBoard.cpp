#include "Gameplay/Merge/ComposeMergeBoard.h"
#include "Board/Pieces/BoardAssets.h"
#include "Engine/Base/Clock.h"
#include "Engine/Interface/HitArea.h"
#include "Engine/Scene/SceneTree.h"
#include "Gameplay/Merge/Changes/MergeCreatePieceAnimation.h"
#include "Gameplay/Merge/Changes/MergeEggAnimation.h"
#include "Gameplay/Merge/Changes/MergeFailedAnimation.h"
#include "Gameplay/Merge/Changes/MergePowerUpAnimation.h"
#include "Gameplay/Merge/Changes/MergeSelectAnimation.h"
#include "Gameplay/Merge/Changes/MergeValidMoveAnimation.h"
#include "Gameplay/Merge/MergeContext.h"
#include "Gameplay/Merge/MergeTutorialManager.h"
#include "Gameplay/Merge/Rules/MergeCatalogue.h"
#include "Gameplay/Merge/Rules/MergeEpisode.h"
#include "Gameplay/Merge/Rules/MergeLogic.h"
#include "Gameplay/Merge/Visual/CanvasPieceFactory.h"
#include "Gameplay/Merge/Visual/MergeInputController.h"
#include "Gameplay/Merge/Visual/MergeMagnet.h"
#include "Gameplay/Merge/Visual/MergeTrailFactory.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"
#include "Gameplay/Visual/Board.h"
#include "Gameplay/Visual/Changes/DamageAnimation.h"
#include "Gameplay/Visual/Changes/DestroyAnimation.h"
#include "Gameplay/Visual/Changes/NothingAnimation.h"

static void AddMergeModel(Scope& board)
{
    auto& assets = board.Get<Assets>();
    const auto& shared = board.Get<Core::BoardAssets>();
    const auto& looks = board.Add<ItemsCollection>(assets, board.Get<MergeContext>().LooksFolder());
    const auto& recipes = board.Get<Core::ItemsData>();
    const auto& level = board.Add<Core::LevelData>(*board.Get<MergeGameplayData>().LevelData);
    const int seed = int(uint32_t(board.Get<Clock>().Local().time_since_epoch().count()));

    auto makeRules = [&](Core::LevelModel& model) {
        return std::make_unique<Core::MergeLogic>(model.Grid, recipes, board.Get<MergeCommons>());
    };
    auto& numbers = board.Add<Core::InstanceNumbers>();
    auto& unreported = board.Add<Core::IProgressionData>();  // merging is no level of the player's reports
    auto& model =
        board.Add<Core::LevelModel>(level, Core::Catalogues{*shared.Pieces, recipes, looks, *shared.Priorities}, seed,
            board.Get<Topic<Core::OnRandomSeedUpdated>>(), numbers, unreported, makeRules);
    board.Provide(model.Controller);
    board.Provide(model.Random);
    board.Provide(model.InputLocks);
    board.Provide(model.Goals);
    board.Provide(model.Grid);
    board.Add<Core::AnimRandom>(seed);
    board.Add<MergeEpisode>();
}

// Gives a handler or the view what merge-board/animations says under the name of its class.
template <class T> static void ReadMergeSettings(T& object, const Json& settings, Assets& assets)
{
    const std::string name = ShortTypeName(typeid(object));
    Reading reading("merge-board/animations.json " + name, true);
    reading.Sources = &assets;
    if (const Json* own = settings.Find(name)) FromJson(object, *own, reading);
}

static void AddMergeAnimations(Scope& board, SceneObject& cells, SceneObject* trailStart, const Json& settings)
{
    auto& assets = board.Get<Assets>();
    auto& looks = board.Get<ItemsCollection>();
    board.Add<CustomEffectFactory>(board, looks, cells);
    board.Add<CanvasPieceFactory, CustomPieceFactory>(board, looks, *board.Get<Core::BoardAssets>().Pieces, cells);
    auto& trails = board.Add<MergeTrailFactory, IEndGameTrailFactory>(
        board, assets.Load<Template>("merge-board/trail"), board.Get<SceneTree>().Make(board, cells, "EndGameTrail"));

    board.Add<MergeEggAnimation, AnimationHandler>();
    board.Add<MergeCreatePieceAnimation, AnimationHandler>(trailStart);
    board.Add<MergePowerUpAnimation, AnimationHandler>();
    board.Add<MergeValidMoveAnimation, AnimationHandler>();
    board.Add<MergeFailedAnimation, AnimationHandler>();
    board.Add<MergeSelectAnimation, AnimationHandler>();
    board.Add<DestroyAnimation, AnimationHandler>();
    board.Add<DamageAnimation, AnimationHandler>();
    board.Add<NothingAnimation, AnimationHandler>();
    for (AnimationHandler* handler : board.All<AnimationHandler>())
    {
        ReadMergeSettings(*handler, settings, assets);
        handler->Init(board.All<AnimationHandler>(), board.Get<Topic<Core::NeedTargetUpdate>>(), &trails);
    }
}

// The board stands in the menu: it starts no level, reports none, and leaves the loading overlay alone.
static void AddMergeViewServices(Scope& board)
{
    auto& services = board.Add<GridViewServices>(board);
    services.DoneLoadGame = nullptr;
    services.AppQuitting = nullptr;
    services.Progression = nullptr;
    services.LoadingPanel = nullptr;
    services.Analytics = nullptr;
    services.States = nullptr;
}

MergeGridView& ComposeMergeBoard(Scope& board, SceneObject& place, SceneObject* trailStart)
{
    const Json settings = board.Get<Assets>().ReadJson("merge-board/animations");
    SceneObject& cells = board.Get<SceneTree>().Make(board, place, "Cells");
    AddLevelTopics(board);
    AddMergeModel(board);
    AddMergeAnimations(board, cells, trailStart, settings);
    AddMergeViewServices(board);

    auto& view = cells.Add<MergeGridView>();
    ReadMergeSettings(view, settings, board.Get<Assets>());
    board.Provide(view);
    board.Provide<GridView>(view);
    board.Add<MergeMagnet>(view);

    cells.Add<HitArea>().Size = view.SizeOf(board.Get<Core::LevelData>());
    auto& lessons = board.Add<MergeTutorialManager, TutorialManager>(view);
    lessons.Input = cells.Add<MergeInputController>();
    return view;
}
