#pragma once
#include "Engine/Motion/Timeline.h"

struct RewardFlight;

// The motions of the play button.
class PlayButton : public Component
{
public:
    void PlayIdle() { _idleAnim->Play(); }
    void PlayHit() { _hitAnim->Play(); }
    Task<> PlayLevelUp();

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Timeline> _idleAnim, _hitAnim, _levelUpAnim;
    Service<Topic<RewardFlight>> _flights;
};
