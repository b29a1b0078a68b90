#include "Gameplay/Visual/Obstacles/BirdIdleAnim.h"
#include "Engine/Data/Random.h"

void BirdIdleAnim::OnEnabled()
{
    _cts.Renew();
    if (!_birdAnimsData.empty()) PlayAnim(_cts.Token()).Forget();
}

// Every round takes a frame: the pool resets the figure after it has shown it, and a time of 0 must not freeze the
// game.
Task<> BirdIdleAnim::PlayAnim(CancelToken token)
{
    for (auto turn = size_t(_random->Next(0, int(_birdAnimsData.size())));; ++turn)
    {
        co_await NextFrame(token);
        const BirdAnimData& entry = _birdAnimsData[turn % _birdAnimsData.size()];
        _birdSkeleton->Play(entry.Clip, false);
        co_await Delay(entry.Time, token);
    }
}
