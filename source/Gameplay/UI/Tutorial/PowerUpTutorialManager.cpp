#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"
#include "Common/Layout/ToScreen.h"
#include "Common/Menu/SettingKeys.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/UI/PowerUps/PowerUpItem.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Gameplay/Visual/GridView.h"

static const PowerUpSettings* NewPowerUp(const PowerUpsSettings& all, const CurrentLevel& level, UserWallet& wallet)
{
    if (level.LevelType == LevelType::Tutorial) return nullptr;  // played again, its board has no step for it
    for (const auto& [type, powerUp] : all.Settings)
        if (powerUp.UnlockLevel == level.Level) return wallet[powerUp.Key()] > 0 ? &powerUp : nullptr;
    return nullptr;
}

static bool IsFirstWarmUp(const CurrentLevel& level, const PlayerPrefsPro& preferences)
{
    return level.TutorialLevel == 0 && (level.Level == 0 || preferences.GetInt(SettingKey::ShowTutorial) == 1);
}

PowerUpTutorialManager::PowerUpTutorialManager()
    : _step(NewPowerUp(_level->Get<PowerUpsSettings>(), _level->Get<CurrentLevel>(), _level->Get<UserWallet>())),
      _teachesTargets(IsFirstWarmUp(_level->Get<CurrentLevel>(), _level->Get<PlayerPrefsPro>()))
{
    _level->Get<Topic<Core::AfterMovePlay>>().Subscribe(
        _teaching.Token(), [this](const auto& move) { OnMoveFinished(move); });
}

void PowerUpTutorialManager::Start()
{
    if (_step) TeachPowerUp().Forget();
}

void PowerUpTutorialManager::Dispose()
{
    _teaching.Cancel();
    DisposeTutorial();
}

void PowerUpTutorialManager::DisposeTutorial()
{
    if (Ref<TutorialHighlight> highlight = std::exchange(_highlight, {})) highlight->Dispose();
    if (Ref<TutorialMessage> message = std::exchange(_message, {})) message->Dispose();
}

// ---- a new power-up ----

Task<> PowerUpTutorialManager::TeachPowerUp()
{
    _isPending = true;
    const Task<> lesson = StartTask();
    co_await lesson.Ended();
    _isPending = false;
}

Task<> PowerUpTutorialManager::StartTask()
{
    const std::vector<PowerUpItem*> buttons = _menu->Owner().AllInChildren<PowerUpItem>();
    const auto found = std::ranges::find(buttons, _step->PowerUpType, &PowerUpItem::PowerUpType);
    if (found == buttons.end()) co_return;
    const Ref<PowerUpItem> button = *found;

    co_await WaitForLesson();
    if (_gridView->IsGameEnded()) co_return;
    co_await PointAt(*button);
    co_await button->OnClickedForUse.Next(_teaching.Token());
    co_await OnClick();
}

// No touch gets through meanwhile: a panel that opened before the lesson would cover the lesson's button. The dark
// would hide how the chosen boosters take shape.
Task<> PowerUpTutorialManager::WaitForLesson()
{
    constexpr double Pause = 1;  // seconds
    const FrameLoop& loop = _gridView->Owner().Loop();
    const double due = loop.Time() + Pause;
    const TouchBlock untilDue(_loadingPanel);
    co_await WaitWhile(
        [&] { return loop.Time() < due || !_gridView->Inited() || _gridView->BoostersTakeShape(); }, _teaching.Token());
}

Task<> PowerUpTutorialManager::PointAt(PowerUpItem& button)
{
    auto& place = button.Owner().Get<Rectangle>();
    _highlight = co_await _highlightFactory->Create();
    _highlight->UnmaskOn(place, false);

    _message = co_await _messageFactory->Create();
    _message->Show(_texts->GetText(_step->Key() + "_Tutorial1"), {0, -220}, false);

    const Bounds pixels = ToScreen(button.Owner(), place.Inside());
    SceneObject& arrow = _level->Get<Assets>().Load<Template>("tutorial/arrow")->Copy(*_level, _message->Owner());
    arrow.SetPosition({pixels.Centre().X, pixels.Max.Y});
}

Task<> PowerUpTutorialManager::OnClick()
{
    Log::Info("Here: 1");  // the first of two steps is done; the second is on the board
    DisposeTutorial();
    const auto& steps = _levelData->LevelTutorials;
    const auto where = std::ranges::find_if(steps, [](const Core::LevelTutorial& step) { return step.MoveIndex < 0; });
    if (where == steps.end()) co_return;

    _isTutorialActive = true;
    const Task<> shown = _tutorialManager->ShowTutorial(*where);
    co_await shown.Ended();
    Log::Info("Tutorial Skiped");
    _isTutorialActive = false;
}

// ---- the goals ----

void PowerUpTutorialManager::OnMoveFinished(const Core::AfterMovePlay& move)
{
    if (move.RemainingMove() >= _levelData->MoveCount() || _gridView->IsGameEnded()) return;
    if (std::exchange(_teachesTargets, false)) ShowTargetsTutorial().Forget();
}

Task<> PowerUpTutorialManager::ShowTargetsTutorial()
{
    const TouchBlock untilShown(_loadingPanel);
    co_await Delay(0.3, _teaching.Token());
    co_await WaitWhile([this] { return _menu->IsCounting(); }, _teaching.Token());

    _highlight = co_await _highlightFactory->Create();
    _highlight->UnmaskOn(_menu->GoalsPanel(), true);

    _message = co_await _messageFactory->Create();
    _message->Show(_texts->GetText("TargetTutorial"), {0, 160}, true);
    _message->OnDisposed.Subscribe(_teaching.Token(), [this](const TutorialMessage::Disposed&) { DisposeTutorial(); });
}
