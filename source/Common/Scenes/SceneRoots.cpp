#include "Common/Scenes/SceneRoots.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

void GameParent::Init(SceneRoots& roots, Topic<FocusChanged>& focus)
{
    roots.Game = *this;
    focus.Subscribe(Life(), [this](const FocusChanged& changed) {
        // Hidden behind the menu or a mini-game, this scene has no say in the time.
        SetPaused(!changed.HasFocus && _menuParent && _menuParent->IsActive());
    });
}

void GameParent::SetPaused(bool paused)
{
    if (std::exchange(_isPaused, paused) != paused) Owner().Loop().TimeScale = paused ? 0 : 1;
}

void GameParent::SetActive(bool state)
{
    if (!state) SetPaused(false);
    if (_menuParent) _menuParent->SetActive(state);
    if (_uiParent) _uiParent->SetActive(state);
}

void GameParent::Fields(FieldList& f) { f("_menuParent", _menuParent)("_uiParent", _uiParent); }

void MainMenuParent::SetActive(bool state)
{
    if (_menuParent) _menuParent->SetActive(state);
    if (!_uiCanvasGroup) return;
    _uiCanvasGroup->Opacity = state ? 1.0f : 0.0f;
    _uiCanvasGroup->Interactable = _uiCanvasGroup->BlocksPointer = state;
    _uiCanvasGroup->Owner().SetActive(state);
}

void MainMenuParent::Fields(FieldList& f)
{
    f("_menuParent", _menuParent)("_uiCanvasGroup", _uiCanvasGroup)("_pages", _pages)("_dialogs", _dialogs);
}

void MiniGameParent::Init(SceneRoots& roots, Topic<FocusChanged>& focus)
{
    roots.MiniGame = *this;
    focus.Subscribe(
        Life(), [this](const FocusChanged& changed) { SetPaused(!changed.HasFocus && _parent->IsActive()); });
}

void MiniGameParent::SetPaused(bool paused)
{
    if (paused == _ownTimeScale.has_value()) return;
    double& timeScale = Owner().Loop().TimeScale;
    if (paused) _ownTimeScale = std::exchange(timeScale, 0);
    else timeScale = *std::exchange(_ownTimeScale, std::nullopt);
}

void MiniGameParent::Fields(FieldList& f) { f("Parent", _parent); }
