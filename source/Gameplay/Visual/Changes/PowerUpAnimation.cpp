#include "Gameplay/Visual/Changes/PowerUpAnimation.h"
#include "Gameplay/Pieces/Animation/ColumnPowerUp.h"
#include "Gameplay/Pieces/Animation/PowerUpAnimData.h"
#include "Gameplay/Visual/GridViewExtensions.h"
#include "Gameplay/Visual/Wave.h"

using namespace Core;

void PowerUpAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_powerUpAnimData, _explodeCellShakeParams, _rowPowerUpSpeed, _columnPowerUpSpeed);
}

Task<> PowerUpAnimation::Play(GridView& grid, std::shared_ptr<PowerUpChange> change)
{
    _powerUpPlaying->Set(true);
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, change, beside), beside);
}

Task<> PowerUpAnimation::Show(
    GridView& grid, std::shared_ptr<PowerUpChange> change, std::shared_ptr<Tasks> beside) const
{
    auto playing = change->MarkPlaying();
    SetAnimationChanged(grid);
    if (change->UsedPowerup == PowerUpType::ExplodeCell)
    {
        if (auto* shake = grid.Owner().In().Find<PeriodicShake>()) shake->PlayShake(_explodeCellShakeParams);
        co_await PlayPowerUpAnimation(grid, change->UsedPowerup, change->ClickedPiece);
    }
    else if (change->UsedPowerup != PowerUpType::Shuffle) co_await PlayRocketAnimation(grid, change, beside);
    AllowNextAfter(*beside, grid.Life()).Forget();
    co_await PlayInParallel(grid, change->SubChanges());
    SetAnimationChanged(grid);
}

Task<> PowerUpAnimation::AllowNextAfter(Tasks falls, CancelToken level) const
{
    co_await All(std::move(falls)).Ended();
    level.ThrowIfCancelled();
    _powerUpPlaying->Set(false);
}

Task<> PowerUpAnimation::PlayPowerUpAnimation(GridView& grid, PowerUpType type, Vector2Int cell) const
{
    const PowerUpEffect* effect = _powerUpAnimData ? _powerUpAnimData->GetAnimation(type) : nullptr;
    if (!effect || !effect->SequencerController) co_return;
    SceneObject& shown = effect->SequencerController->Copy(grid.Owner().In(), grid.Owner());
    shown.SetPosition(grid.GetWorldPosition(cell, PieceLayer::Middleground));
    shown.Destroy(effect->Duration + 1.5);  // the wave runs on when the effect has begun it
    if (auto* fire = type == PowerUpType::Column ? shown.Find<ColumnPowerUp>() : nullptr)
    {
        const int first = GetFirstRowInColumn(grid, cell.X);
        const Vector3 end = grid.GetWorldPosition({cell.X, first + 1}, PieceLayer::Middleground);
        auto text = [](Vector3 place) { return Format("({0}, {1}, {2})", place.X, place.Y, place.Z); };
        Log::Info("First: {0}  {1} {2}", first, text(end), text(shown.Position()));
        fire->SetFireEndPos(end);
    }
    SetAnimationChanged(grid, effect->Duration);
    co_await DelayIfAny(effect->Duration, grid.Life());
}

Task<> PowerUpAnimation::PlayRocketAnimation(
    GridView& grid, std::shared_ptr<PowerUpChange> change, std::shared_ptr<Tasks> beside) const
{
    const bool isRow = change->UsedPowerup == PowerUpType::Row;
    const Vector2Int tapped = change->ClickedPiece;
    const Vector2Int start =
        isRow ? Vector2Int{0, tapped.Y} : Vector2Int{tapped.X, GetLastRowInColumn(grid, tapped.X) + 1};
    beside->push_back(
        PlayInParallel(grid, change->SubChanges(), TypeQuery::With(ChangeType::Fill).Or(ChangeType::BackwardMove)));
    co_await PlayPowerUpAnimation(grid, change->UsedPowerup, start);
    Wave::Hits hits =
        Wave{.Centre = {float(start.X), float(start.Y)}, .Speed = isRow ? _rowPowerUpSpeed : _columnPowerUpSpeed}.Play(
            grid, *this, *change);
    co_await All(std::move(hits.Struck));
    SetAnimationChanged(grid);
    co_await All(std::move(hits.Launched));
    SetAnimationChanged(grid);
}
