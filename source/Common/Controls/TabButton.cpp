#include "Common/Controls/TabButton.h"

#include "Common/Controls/TabController.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"

void TabButton::Created()
{
    Owner().Get<Button>().AddListener([this] { _tabs->ActivateItem(_index); }, Life());
}

void TabButton::Fields(FieldList& f) { f.FIELDS(_tabs, _index); }
