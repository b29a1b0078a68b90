#include "Common/Scenes/MainMenuParent.h"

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
