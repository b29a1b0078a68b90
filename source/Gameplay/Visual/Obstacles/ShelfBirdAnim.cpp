#include "Gameplay/Visual/Obstacles/ShelfBirdAnim.h"
#include "Engine/Data/Random.h"

void ShelfBirdAnim::Fields(FieldList& f) { f.FIELDS(_birdSkeleton, _birdAnimsData, _birdHitAnim); }

void ShelfBirdAnim::OnEnabled() { PlayIdleAnim(Interrupt()).Forget(); }

void ShelfBirdAnim::PlayHitAnim()
{
    if (IsActive()) PlayHitThenIdle(Interrupt()).Forget();
}

// Ends what plays, and answers the token for what plays next.
CancelToken ShelfBirdAnim::Interrupt()
{
    _cts.Cancel();
    _cts.Renew();
    return _cts.Token();
}

// Every round takes a frame: the pool resets the figure after it has shown it, and a time of 0 must not freeze the
// game.
Task<> ShelfBirdAnim::PlayIdleAnim(CancelToken token)
{
    while (!_birdAnimsData.empty())
    {
        co_await NextFrame(token);
        co_await PlayAnimInternal(_random->Pick(_birdAnimsData), token);
    }
}

Task<> ShelfBirdAnim::PlayHitThenIdle(CancelToken token)
{
    co_await PlayAnimInternal(_birdHitAnim, token);
    co_await PlayIdleAnim(token);
}

Task<> ShelfBirdAnim::PlayAnimInternal(BirdAnimData entry, CancelToken token)
{
    _birdSkeleton->Play(entry.Clip, entry.Loop);
    co_await Delay(_random->Next(entry.TimeRange.X, entry.TimeRange.Y), token);
}
