#include "Meta/Profile/ProfileBadge.h"
#include "Common/Menu/MenuMessages.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Rewards/MergePrizeRewards.h"

void ProfileBadge::Created()
{
    _badgeUpdate->Subscribe(Life(), [this](const ProfileBadgeUpdate&) { SetBadgePanel(); });
    SetBadgePanel();
}

void ProfileBadge::SetBadgePanel() { _greenBadgePanel->SetActive(_preferences->HasKey(NewProfileBadgeKey)); }

void ProfileBadge::Fields(FieldList& f) { f.FIELDS(_greenBadgePanel); }
