#include "Gameplay/UI/LevelEnd/QuitButtonListener.h"
#include "Common/Controls/BackButton.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Gameplay/Visual/GridView.h"

QuitButtonListener::QuitButtonListener()
{
    _needPanel->Subscribe(Life(), [this](const Core::NeedQuitPanel&) { Open(); });
    _quit->Subscribe(Life(), [this](const Core::UserQuit&) { _hasQuit = true; });
}

void QuitButtonListener::Tick()
{
    if (!_pointer->BackPressed() || !_states->Is(GameStates::Level) || _gridView->IsGameEnded()) return;
    if (_loading->IsActive()) return;     // the level cannot be seen yet
    if (!_gridView->Inited()) return;     // its first lesson would cover the question
    if (_loading->IsRCBlocked()) return;  // a lesson or a panel is about to open
    if (TutorialHighlight::IsOpen(*_scene) || BackButton::HasWork(_scene->Root())) return;  // the key closes that
    Open();
}

void QuitButtonListener::Open()
{
    if (!_opening.IsPending() && !_instance && !_hasQuit) _opening = Create();
}

Task<> QuitButtonListener::Create()
{
    co_await NextFrame(Life());
    if (_gridView->IsGameEnded()) co_return;  // by a move of the same moment
    _instance = co_await _dialogs->Create();
}
