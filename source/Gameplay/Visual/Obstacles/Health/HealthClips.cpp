#include "Gameplay/Visual/Obstacles/Health/HealthClips.h"

static Task<> EnterState(Skeleton& figure, AnimData state, CancelToken token)
{
    if (!state.StartAnim.empty())
    {
        figure.Play(state.StartAnim, false);
        co_await Delay(state.StartTime, token);
    }
    if (figure.Exists()) figure.Play(state.IdleAnim, true);
}

void HealthClips::PlayForHealth(Skeleton& figure, const std::vector<AnimData>& entries, int health)
{
    if (health >= 1 && size_t(health) <= entries.size()) Play(figure, entries[entries.size() - size_t(health)]);
    else Cancel();
}

void HealthClips::Play(Skeleton& figure, const AnimData& state)
{
    Cancel();
    EnterState(figure, state, _entering.Token()).Forget();
}

void HealthClips::Cancel()
{
    _entering.Cancel();
    _entering.Renew();
}
