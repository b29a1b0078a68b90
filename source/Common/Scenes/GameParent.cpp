#include "Common/Scenes/GameParent.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

void GameParent::Created()
{
    _roots->Game = *this;
    _focus->Subscribe(Life(), [this](const FocusChanged& changed) {
        // Hidden behind the menu or a mini-game, this scene has no say in the time.
        if (!changed.HasFocus && _menuParent && _menuParent->IsActive()) _pause.emplace(Owner().Loop());
        else _pause.reset();
    });
}

void GameParent::SetActive(bool state)
{
    if (!state) _pause.reset();
    if (_menuParent) _menuParent->SetActive(state);
    if (_uiParent) _uiParent->SetActive(state);
}

void GameParent::Fields(FieldList& f) { f.FIELDS(_menuParent, _uiParent); }
