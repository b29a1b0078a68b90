#include "Common/Scenes/MainMenuParent.h"

#include "Common/Dialogs/Spawnable.h"

#include <algorithm>

void MainMenuParent::SetActive(bool state)
{
    if (_menuParent) _menuParent->SetActive(state);
    if (!_uiCanvasGroup) return;
    _uiCanvasGroup->Opacity = state ? 1.0f : 0.0f;
    _uiCanvasGroup->Interactable = _uiCanvasGroup->BlocksPointer = state;
    _uiCanvasGroup->Owner().SetActive(state);
}

bool MainMenuParent::ShowsDialog() const
{
    return std::ranges::any_of(_dialogs->AllInChildren<SpawnableComponent>(),
        [](const SpawnableComponent* dialog) { return dialog->IsActive(); });
}

void MainMenuParent::Fields(FieldList& f) { f.FIELDS(_menuParent, _uiCanvasGroup, _pages, _dialogs); }
