#include "App/FramePace.h"

#include <algorithm>

double FramePace::NextBegin(int refreshesASecond) const
{
    constexpr int Target = 60, Rounding = 2;  // a screen of 119.9 refreshes says 119
    const int refreshes = refreshesASecond > 0 ? refreshesASecond : Target;
    const int refreshesOfFrame = std::max(1, (refreshes + Rounding) / Target);

    // Begun after the refresh before its own, a frame is shown neither sooner nor later. Where nothing waits for the
    // screen, the length alone counts; it is a little short, so that it never delays a frame that is in step.
    constexpr double InStep = 0.97;
    const double afterRefresh = _end + double(refreshesOfFrame - 1) / refreshes;
    return std::max(afterRefresh, _begin + InStep * refreshesOfFrame / refreshes);
}
