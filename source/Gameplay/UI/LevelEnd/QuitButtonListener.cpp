#include "Gameplay/UI/LevelEnd/QuitButtonListener.h"
#include "Common/Controls/BackButton.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Gameplay/Visual/GridView.h"

QuitButtonListener::QuitButtonListener(Scope& level)
    : _level(level), _gridView(level.Get<GridView>()), _pointer(level.Get<Pointer>())
{
    level.Get<Topic<Core::NeedQuitPanel>>().Subscribe(Life(), [this](const Core::NeedQuitPanel&) { Open(); });
    level.Get<Topic<Core::UserQuit>>().Subscribe(Life(), [this](const Core::UserQuit&) { _hasQuit = true; });
}

void QuitButtonListener::Tick()
{
    if (!_pointer.BackPressed() || !_level.Get<StateManager>().Is(GameStates::Level) || _gridView.IsGameEnded()) return;
    if (_level.Get<LoadingPanel>().IsActive()) return;     // the level cannot be seen yet
    if (!_gridView.Inited()) return;                       // its first lesson would cover the question
    if (_level.Get<LoadingPanel>().IsRCBlocked()) return;  // a lesson or a panel is about to open
    SceneTree& scene = _level.Get<SceneTree>();
    if (TutorialHighlight::IsOpen(scene) || BackButton::HasWork(scene.Root())) return;  // the key closes that
    Open();
}

void QuitButtonListener::Open()
{
    if (!_opening.IsPending() && !_instance && !_hasQuit) _opening = Create();
}

Task<> QuitButtonListener::Create()
{
    co_await NextFrame(Life());
    if (_gridView.IsGameEnded()) co_return;  // by a move of the same moment
    _instance = co_await _level.Get<QuitPanelDialog::Factory>().Create();
}
