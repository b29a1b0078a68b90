#include "Meta/Profile/Editor/ProfileItem.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Widgets/Avatars/Emblem.h"
#include "Meta/Widgets/Avatars/EmblemView.h"

void ProfileItem::Created()
{
    _btnSelect->AddListener([this] { SelectAvatar(); }, Life());
}

void ProfileItem::SetSelected(bool isSelected) { _selectedBorder->SetActive(isSelected); }

void ProfileItem::SelectAvatar()
{
    if (SelectAction) SelectAction();
}

void ProfileItem::Show(const Emblem& picture, bool isLocked)
{
    _picture->Show(picture);
    _lockPanel->SetActive(isLocked);
    for (Image* part : _picture->Owner().AllInChildren<Image>()) part->Grey = isLocked;
}

void ProfileItem::Fields(FieldList& f) { f.FIELDS(_picture, _lockPanel, _btnSelect, _selectedBorder); }
