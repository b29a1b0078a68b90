#include "Common/Scenes/MiniGameParent.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

void MiniGameParent::Created()
{
    _roots->MiniGame = *this;
    _focus->Subscribe(Life(), [this](const FocusChanged& changed) {
        if (!changed.HasFocus && _parent->IsActive()) _pause.emplace(Owner().Loop());
        else _pause.reset();
    });
}

void MiniGameParent::Fields(FieldList& f) { f("Parent", _parent); }
