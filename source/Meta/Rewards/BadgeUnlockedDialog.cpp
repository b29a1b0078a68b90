#include "Meta/Rewards/BadgeUnlockedDialog.h"

#include "Common/Menu/RewardTargets.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Base/Log.h"
#include "Meta/Rewards/FlightTargets.h"
#include "Meta/Widgets/Avatars/AvatarList.h"
#include "Meta/Widgets/Avatars/EmblemView.h"

void BadgeUnlockedDialog::Created()
{
    AnimatedDialog::Created();
    _btnClaim->AddListener([this] { ClaimBadge(); }, Life());
    Log::Info("BadgeName: {0}", _params.Badge);
    _imgBadgeIcon->Show(_avatarList->GetBadge(_params.Badge));
}

Task<> BadgeUnlockedDialog::MoveBadgeToProfile()
{
    const SceneObject* tab = _targets->Find(RewardTarget::ProfileTab);
    if (!tab) co_return;

    FlyAlongCurve(*_badgePanel, tab->Position(), false, _moveDuration, _finalScale);
    co_await Delay(_moveDuration - 0.1, Life());
    if (_collectSFX) _collectSFX->PlayForget();
}

void BadgeUnlockedDialog::Fields(FieldList& f)
{
    f.FIELDS(_imgBadgeIcon, _btnClaim, _badgePanel, _moveDuration, _finalScale, _collectSFX);
}
