#include "Common/Scenes/SceneRoots.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

void GameParent::Init(SceneRoots& roots, Topic<FocusChanged>& focus)
{
    roots.Game = *this;
    focus.Subscribe(Life(), [this](const FocusChanged& changed) {
        if (IsActive()) SetPaused(!changed.HasFocus);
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

void MiniGameParent::Fields(FieldList& f) { f("Parent", _parent); }
