#include "Gameplay/UI/Hints/HintManager.h"
#include "Board/Pieces/BoardAssets.h"
#include "Common/Menu/SettingKeys.h"
#include "Engine/Data/Random.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Gameplay/Visual/GridView.h"

static constexpr double DelayBetweenHints = 4, DelayBeforeOnlyHint = 1;  // seconds
static constexpr int PlaysOfHint = 3;

HintManager::HintManager()
    : _hintActive(_level->Get<PlayerPrefsPro>().GetInt(SettingKey::Hints, 1) == 1),
      _chooser(
          *_level->Get<Core::BoardAssets>().Recipes, [this](Vector2Int cell) { return KindAt(cell); },
          _level->Get<::Random>().Next(0, std::numeric_limits<int>::max()))
{
    // At once, not at the next tick: the pushed piece must be back in its place before a move takes it.
    _level->Get<Topic<Core::BeforeMovePlay>>().Subscribe(Life(), [this](const auto&) { Restart(); });
    _level->Get<Topic<Core::OnReplayClicked>>().Subscribe(Life(), [this](const auto&) { Restart(); });
}

void HintManager::Tick()
{
    if (!_hintActive) return;
    if (IsPlayerBusy()) return Restart();
    switch (_hintState)
    {
    case HintState::Check: return GetHints();
    case HintState::Wait: return WaitHint();
    case HintState::Create: return CreateHint();
    case HintState::Show: return ShowHint(_tokenSource.Token()).Forget();
    case HintState::Playing: return;
    }
}

bool HintManager::IsPlayerBusy() const
{
    return !_gridView->Inited() || _gridView->Moving || _gridView->IsGameEnded() || _gridView->HasPowerUp() ||
           _tutorialManager->IsTutorialActive() || _powerUpTutorial->IsShowing();
}

void HintManager::Restart()
{
    _lastMoveTime = _level->Loop().Time();
    if (std::exchange(_hintState, HintState::Check) != HintState::Check) DestroyHint();
}

Core::PieceId HintManager::KindAt(Vector2Int cell) const
{
    const CellView* view = _gridView->GetCell(cell);
    const PieceViewHandle piece = view ? view->Middle() : PieceViewHandle();
    return piece ? piece->Id() : Core::PieceId::None;
}

// ---- finding one ----

void HintManager::GetHints()
{
    _hintState = HintState::Wait;
    _hints.clear();
    try
    {
        _gridView->Services().GridController.GetHint(_hints);
        _chooser.Prune(_hints);
    }
    catch (...)  // those found so far will do
    {
        Log::Exception(std::current_exception(), "looking for hints");
    }
}

void HintManager::WaitHint()
{
    if (_level->Loop().Time() - _lastMoveTime > (_hints.size() == 1 ? DelayBeforeOnlyHint : DelayBetweenHints))
        _hintState = HintState::Create;
}

void HintManager::CreateHint()
{
    if (_hints.empty()) return Restart();

    std::vector<Core::PieceId> preferred;
    if (_levelData->OnlyHintForGoals)
        for (const Core::LevelGoalData& goal : _levelData->Goals) preferred.push_back(goal.Id);
    _hint = _chooser.GetBestHint(_hints, preferred);

    _hintObj = _level->Get<SceneTree>().Make(*_level, _gridView->Owner(), "HintParent");
    CreateHintBorder();
    _showTime = 0;
    _hintState = HintState::Show;
}

// ---- showing it ----

// A plain three needs no frame: its pieces say it all.
void HintManager::CreateHintBorder()
{
    static constexpr std::pair<Vector2Int, BorderType> Sides[]{{{0, -1}, BorderType::UpHint},
        {{0, 1}, BorderType::DownHint}, {{-1, 0}, BorderType::LeftHint}, {{1, 0}, BorderType::RightHint}};
    if (_hint->ShapeType == Core::Shapes::None || _hint->ShapeType == Core::Shapes::Three) return;

    const std::vector<Vector2Int>& cells = _hint->Coordinates;
    for (Vector2Int cell : cells)
        for (auto [step, side] : Sides)
        {
            if (std::ranges::find(cells, cell + step) != cells.end()) continue;
            if (const auto border = _gridView->Services().ItemsCollection.GetBorder(side))
                border->Copy(*_level, *_hintObj)
                    .SetPosition(_gridView->GetWorldPosition(cell, Core::PieceLayer::Background));
        }
}

Task<> HintManager::ShowHint(CancelToken token)
{
    _hintState = HintState::Playing;
    PlayColorTween(token);
    PlayMoveTween();
    co_await _push.Done(token);
    co_await Delay(1, token);
    if (++_showTime < PlaysOfHint) co_return void(_hintState = HintState::Show);

    std::exchange(_hintObj, {})->Destroy();
    co_await Delay(DelayBetweenHints, token);
    _hintState = HintState::Check;
}

void HintManager::PlayColorTween(const CancelToken& token)
{
    if (_hint->Result != Core::PieceId::None) return;  // boosters have a life of their own
    auto play = [&](Vector2Int cell) {
        const PieceViewHandle piece = _gridView->GetCell(cell)->Middle();
        if (piece && piece->AnimationController()) piece->AnimationController()->PlayHintAnimation(token).Forget();
    };
    play(_hint->PieceToMove);
    for (Vector2Int cell : _hint->Coordinates)
        if (cell != _hint->PieceToMove && KindAt(cell) == KindAt(_hint->PieceToMove)) play(cell);
}

void HintManager::PlayMoveTween()
{
    auto place = [this](Vector2Int cell) { return _gridView->GetWorldPosition(cell, Core::PieceLayer::Middleground); };
    const Vector3 way = place(HintChooser::FindHintMoveIndex(*_hint)) - place(_hint->PieceToMove);
    if (const PieceViewHandle piece = _gridView->GetCell(_hint->PieceToMove)->Middle())
        _push = Punch(piece->Owner(), Property::Position, way * 0.1f, 0.5, 1, 0, {.Loops = 2});
}

void HintManager::DestroyHint()
{
    std::exchange(_push, {}).Complete();
    _tokenSource.Cancel();
    _tokenSource.Renew();
    if (Ref<SceneObject> frame = std::exchange(_hintObj, {})) frame->Destroy();
}
