#include "Meta/Teams/Forms/TeamLogoSelectItem.h"

#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Meta/Widgets/Avatars/Emblem.h"
#include "Meta/Widgets/Avatars/EmblemView.h"

void TeamLogoSelectItem::Show(const Emblem& logo, std::function<void()> selected)
{
    _image->Show(logo);
    Owner().Get<Button>().AddListener(std::move(selected), Life());
}

void TeamLogoSelectItem::Fields(FieldList& f) { f.FIELDS(_image); }
