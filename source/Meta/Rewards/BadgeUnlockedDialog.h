#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Scene/ActionList.h"

class AudioPlayer;
class AvatarList;
class EmblemView;
class FlightTargets;

// Announces a new badge for the profile; it is opened with the badge's id.
class BadgeUnlockedDialog : public AnimatedUIAsync<BadgeUnlockedDialog>
{
public:
    struct Params
    {
        std::string Badge;  // its id
    };

    void ClaimBadge() { CloseAnimated(); }
    Task<> MoveBadgeToProfile();  // for a template that flies the badge itself; nothing without a profile tab

    void Created() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override { a("MoveBadgeToProfile", &BadgeUnlockedDialog::MoveBadgeToProfile); }

private:
    Ref<EmblemView> _imgBadgeIcon;
    Ref<Button> _btnClaim;
    Ref<SceneObject> _badgePanel;
    float _moveDuration = 0.6f, _finalScale = 0.6f;
    AssetRef<AudioPlayer> _collectSFX;

    const Params _params = Given();
    Service<AvatarList> _avatarList;
    Service<FlightTargets> _targets;
};
