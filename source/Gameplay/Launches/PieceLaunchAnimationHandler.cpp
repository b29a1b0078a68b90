#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"
#include "Engine/Draw/Screen.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/Changes/StruckPiece.h"

using namespace Core;

void PieceLaunchAnimationHandler::Created()
{
    _launches = AnimationHandler::GetHandler(Owner().In().All<AnimationHandler>(), ChangeType::Launch);
    _view = Owner().Find<PieceView>();
    if (_view)
        _view->BackToPool.Subscribe(Life(), [this](const PieceReturned&) {
            _boosterPiece = {};
            UnfreezeCells();
        });
}

Task<> PieceLaunchAnimationHandler::Play(GridView& grid, LaunchPointer launch)
{
    _boosterPiece = *_view;
    return PieceAnimationHandler::Play(grid, launch);
}

Task<> PieceLaunchAnimationHandler::PlayInternal(GridView& grid, LaunchPointer launch)
{
    auto beside = std::make_shared<Tasks>();
    return Handlers().PlayBeside(grid, Launch(grid, launch, _boosterPiece, beside), beside);
}

Task<> PieceLaunchAnimationHandler::PostPlay(GridView& grid, LaunchPointer launch)
{
    UnfreezeCells();
    DestroyBooster(grid, _boosterPiece, *launch);
    return {};
}

// ---- playing ----

Vector2Int PieceLaunchAnimationHandler::CentreOf(const LaunchChange& launch)
{
    if (!launch.BoosterPiece.Index) throw std::logic_error("Index cannot be null on BoosterPiece");
    return *launch.BoosterPiece.Index;
}

TypeQuery PieceLaunchAnimationHandler::Hits()
{
    return TypeQuery::With(ChangeType::Damage)
        .Or(ChangeType::Destroy)
        .Or(ChangeType::Launch)
        .Or(ChangeType::CreatePiece);
}

TypeQuery PieceLaunchAnimationHandler::Fills()
{
    return TypeQuery::WithNo(ChangeType::Damage)
        .Nor(ChangeType::Destroy)
        .Nor(ChangeType::Launch)
        .Nor(ChangeType::CreatePiece);
}

Task<> PieceLaunchAnimationHandler::PlayAll(GridView& grid, const LaunchChange& launch, TypeQuery query) const
{
    return Handlers().PlayInParallel(grid, launch.SubChanges(), query);
}

Task<> PieceLaunchAnimationHandler::WaitForAffectedPieces(GridView& grid, LaunchPointer launch) const
{
    auto isComing = [&](const Change* hit) {
        const auto* destroy = As<DestroyChange>(hit);
        const auto* damage = As<DamageChange>(hit);
        if (!destroy && !damage) return false;
        const PiecePointer& pointer = destroy ? destroy->Piece : damage->Piece;
        return IsOnItsWay(grid, *hit, pointer) && !AnimationHandler::NeverComes(grid, *hit, pointer);
    };
    while (std::ranges::any_of(launch->SubChanges(), isComing)) co_await NextFrame(launch->CancellationToken());
}

Task<> PieceLaunchAnimationHandler::WaitForAnimation(
    GridView& grid, PieceViewHandle booster, Change& launch, PieceAnimation state) const
{
    PieceAnimationController* controller = booster ? booster->AnimationController() : nullptr;
    return controller ? Handlers().WaitForTask(grid, controller->Play(state, launch.CancellationToken()), grid.Life())
                      : Task<>();
}

Task<> PieceLaunchAnimationHandler::Pause(GridView& grid, double seconds)
{
    grid.SetAnimationChanged(seconds);
    co_await DelayIfAny(seconds, grid.Life());
}

// ---- cells ----

void PieceLaunchAnimationHandler::FreezeCell(CellView* cell)
{
    if (!cell || cell->StopFill) return;
    cell->StopFill = true;
    _frozenCells.emplace_back(*cell);
}

void PieceLaunchAnimationHandler::UnfreezeCells()
{
    for (const Ref<CellView>& cell : std::exchange(_frozenCells, {}))
        if (cell) cell->StopFill = false;
}

// ---- the booster ----

void PieceLaunchAnimationHandler::ApplyCoinTarget(
    GridView& grid, LaunchChange& launch, const PieceViewHandle& booster) const
{
    if (booster && grid.IsGameEnded() && grid.IsFinalBoostersLaunched())
        Handlers().ApplyCoinGoalChange(launch, *booster);
}

void PieceLaunchAnimationHandler::DestroyBooster(
    GridView& grid, const PieceViewHandle& booster, LaunchChange& launch) const
{
    if (!booster) return;
    Handlers().ApplyGoalChange(launch, booster);
    grid.DestroyPiece(booster);
    if (launch.PieceToCreate) grid.CreatePiece(*launch.PieceToCreate, false);
}

Task<> PieceLaunchAnimationHandler::PlayDestroy(GridView& grid, PieceViewHandle booster, LaunchPointer launch) const
{
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::Destroy);
    DestroyBooster(grid, booster, *launch);
}

// ---- around the board ----

void PieceLaunchAnimationHandler::React(CharacterAnimation animation) const
{
    if (auto* character = Find<ICharacterManager>()) character->SetAnimState(animation).Forget();
}

void PieceLaunchAnimationHandler::Vibrate(VibrationReason reason) const
{
    if (auto* vibration = Find<VibrationController>()) vibration->Vibrate(reason);
}

void PieceLaunchAnimationHandler::SendScreenWave(Vector3 from) const
{
    auto* screen = Find<Screen>();
    if (Camera* camera = screen ? screen->Main() : nullptr) screen->Wave(camera->ToScreen(from));
}

void PieceLaunchAnimationHandler::PlayNormalPieceSFX(
    const GridView& grid, const LaunchChange& launch, const AssetRef<AudioPlayer>& sound) const
{
    auto isPlain = [&](const DestroyChange* destroy) {
        PieceViewHandle piece = grid.GetPiece(destroy->Piece);
        return piece && piece->Type() == PieceType::Normal;
    };
    if (sound && std::ranges::any_of(launch.GetSubChangesOfType<DestroyChange>(false), isPlain)) sound->PlayForget();
}
