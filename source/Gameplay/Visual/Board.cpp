#include "Gameplay/Visual/Board.h"
#include "Board/Pieces/BoardAssets.h"
#include "Engine/Base/Need.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/SceneTree.h"
#include "Gameplay/Pieces/PiecePreparer.h"
#include "Gameplay/Pieces/Pieces.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/MatchThreeGridView.h"

using namespace Core;

namespace
{
// The service of an outer scope if there is one, else a new one in the level.
template <class T, class... Args> T& GetOrAdd(Scope& level, Args&&... args)
{
    T* found = level.Find<T>();
    return found ? *found : level.Add<T>(std::forward<Args>(args)...);
}
// What may come to a board that does not begin with it: new pieces, what its goals ask for, boosters, won coins.
std::vector<PieceId> SoonNeeded(const LevelData& level, const ItemsDataCollection& kinds)
{
    std::vector<PieceId> pieces = level.SpawnablePieces;
    pieces.insert(pieces.end(), level.EndGamePieces.begin(), level.EndGamePieces.end());
    for (const LevelGoalData& goal : level.Goals) pieces.push_back(goal.Id);
    for (size_t i = 0; i < EnumLimit<PieceId>; ++i)
        if (const PieceId id = PieceId(i); kinds.Contains(id) && kinds.GetPieceData(id)->Type == PieceType::Booster)
            pieces.push_back(id);
    pieces.push_back(PieceId::Coin);
    return pieces;
}

}  // namespace

void AddLevelTopics(Scope& level)
{
    level.AddTopics<BeforeMovePlay, AfterMovePlay, NeedTargetSet, NeedTargetUpdate, DoneTargetUpdate, NeedGridView,
        GridViewLoaded, NeedLevelData, LevelDataLoaded, TutorialManagerLoaded, NeedQuitPanel, UserQuit, OnReplayClicked,
        NeedSwapModeChange, PlaySeabirdAnim, PieceStateChange, OnRandomSeedUpdated>();
}

GridView& ComposeBoard(
    Scope& level, SceneObject& place, const LevelData& data, int seed, const LevelModel::MakeRules& makeRules)
{
    if (!level.Find<Topic<BeforeMovePlay>>()) AddLevelTopics(level);
    auto& assets = GetOrAdd<BoardAssets>(level, level.Get<Assets>());
    GetOrAdd<::ItemsCollection>(level, level.Get<Assets>());
    GetOrAdd<CurrentLevel>(level);
    auto& numbers = GetOrAdd<InstanceNumbers>(level);
    auto& progression = GetOrAdd<IProgressionData>(level);

    auto& own = level.Add<LevelData>(data);  // in play its moves and seeds change
    auto& model = level.Add<LevelModel>(
        own, assets, seed, level.Get<Topic<OnRandomSeedUpdated>>(), numbers, progression, makeRules);
    level.Provide(model.Controller);
    level.Provide(model.Random);
    level.Provide(model.InputLocks);
    level.Provide(model.Goals);
    level.Provide(model.Grid);
    level.Add<AnimRandom>(seed);

    SceneObject& board = level.Get<SceneTree>().Make(level, place, "Board");
    AddPieceFactories(level, board);
    level.Add<PiecePreparer>(
        level.Get<CustomPieceFactory>(), SoonNeeded(own, *assets.Pieces), board, level.Find<Screen>());
    if (level.All<AnimationHandler>().empty()) AddAnimationHandlers(level);
    for (AnimationHandler* handler : level.All<AnimationHandler>())
        handler->Init(
            level.All<AnimationHandler>(), level.Get<Topic<NeedTargetUpdate>>(), level.Find<IEndGameTrailFactory>());
    level.Add<GridViewServices>(level);
    GridView& view = board.Add<MatchThreeGridView>();
    const Json settings = level.Get<Assets>().ReadJson("board/animations");
    FromJson(view, Need(settings.Find("MatchThreeGridView"), "the board in board/animations"),
        Reading("board/animations.json MatchThreeGridView", true));
    level.Provide(view);

    // The board's middle stands at the given place. The view counts from its first cell and the number of cells,
    // whatever their size.
    auto offset = [&](int cells) { return float(cells) * 0.5f - view.CellSize() * float(cells - 1) * 0.5f; };
    board.SetLocalPosition({offset(own.Width), -offset(own.Height), 0});
    return view;
}
