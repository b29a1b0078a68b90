#include "Common/Scenes/GameParent.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

void GameParent::Created()
{
    _roots->Game = *this;
    _focus->Subscribe(Life(), [this](const FocusChanged& changed) {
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
