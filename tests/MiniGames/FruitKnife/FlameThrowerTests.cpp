#include "Engine/Interface/HitArea.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/FruitKnife/FlameThrower.h"

using Flame = MiniGameWorld;

TEST_F(Flame, BurnsForOneCycleWhateverIsTappedMeanwhile)
{
    const auto areas = Enter<FlameThrower>("FlameThrower").Owner().All<HitArea>();
    auto burning = [&] { return std::ranges::count_if(areas, &HitArea::IsEnabled); };
    auto tap = [&] {
        Get<Pointer>().Press({300, 700});
        Get<Pointer>().Release();
    };
    Step(60);
    EXPECT_EQ(burning(), 0);

    tap();
    int frames = 0;
    for (Step(); burning() == 2 && frames < 200; Step())
        if (++frames == 20 || frames == 40) tap();
    EXPECT_NEAR(frames * Frame, 0.45 + 0.35, 2 * Frame);
    EXPECT_EQ(burning(), 0);
    EXPECT_EQ(Errors(), "");
}
