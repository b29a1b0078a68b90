#include "Meta/Teams/TeamBadge.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Scene/SceneObject.h"

void TeamBadge::Created()
{
    _updates->Subscribe(Life(), [this](const TeamBadgeUpdate& update) { Show(update); });
    Show({});
}

void TeamBadge::Show(const TeamBadgeUpdate& update)
{
    _badgePanel->SetActive(update.NotifCount > 0);
    _txtNotifCount->SetText(std::to_string(update.NotifCount));
    _greenBadgePanel->SetActive(update.GreenBadge);
}

void TeamBadge::Fields(FieldList& f) { f.FIELDS(_badgePanel, _greenBadgePanel, _txtNotifCount); }
