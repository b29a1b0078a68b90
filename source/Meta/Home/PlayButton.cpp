#include "Meta/Home/PlayButton.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/RewardTargets.h"
#include "Engine/Scene/Scene.h"

void PlayButton::Created()
{
    _flights->Subscribe(Life(), [this](const RewardFlight& flight) {
        if (flight.Step == RewardFlight::Phase::Arrive && flight.Target == RewardTarget::PlayButton) PlayHit();
    });
}

Task<> PlayButton::PlayLevelUp()
{
    _idleAnim->Stop();
    co_await _levelUpAnim->Play().Done(Life());
}

void PlayButton::Fields(FieldList& f) { f.FIELDS(_idleAnim, _hitAnim, _levelUpAnim); }
