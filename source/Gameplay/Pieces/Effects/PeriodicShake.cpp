#include "Gameplay/Pieces/Effects/PeriodicShake.h"
#include "Engine/Data/Random.h"
#include <cmath>

void PeriodicShake::PlayShake(const ShakeParams& with)
{
    _running.Cancel();
    _running.Renew();
    Rest();
    Shake(with, _running.Token()).Forget();
}

void PeriodicShake::Rest()
{
    if (_rest) Owner().SetLocalPosition(*_rest);
    _rest.reset();
}

Task<> PeriodicShake::Shake(ShakeParams with, CancelToken token)
{
    co_await RealDelay(with.Delay, token);
    Random& random = Owner().In().Get<Random>();
    float x = random.Next(-1000.0f, 1000.0f), y = random.Next(-1000.0f, 1000.0f);
    _rest = Owner().LocalPosition();
    for (double passed = 0; passed < with.Duration;)
    {
        co_await NextFrame(token);
        passed += Owner().Loop().RealDelta();
        auto part = float(std::min(passed / with.Duration, 1.0));
        float reach =
            with.Magnitude * (1 - std::clamp(4 * part - 3, 0.0f, 1.0f));  // the shake calms down in its last quarter
        Owner().SetLocalPosition(
            {std::sin(x + part * with.Speed) * reach, std::cos(y + part * with.Speed) * reach, _rest->Z});
    }
    Rest();
}
