#include <gtest/gtest.h>

#include "Meta/Merge/Screen/MergeEggPanel.h"

TEST(MergeEggPanel, OffersTheOneThingThatHelps)
{
    using enum MergeEggPanel::Mode;
    const std::pair<MergeEggPanel::Stock, MergeEggPanel::Mode> cases[] = {
        {{}, Add},
        {{.Eggs = 1, .Gems = 5}, Add},
        {{.Gems = 5}, Buy},
        {{.Gems = 5, .MagnetSeconds = 3}, Buy},
        {{.Gems = 5, .MagnetSeconds = 3, .CanMerge = true}, Magnet},
        {{.Eggs = 7, .MagnetSeconds = 2}, Magnet},
        {{.Eggs = 7, .Gems = 5, .MagnetSeconds = 2, .WaitingPrizes = 1, .CanMerge = true}, Claim},
    };
    for (int row = 0; const auto& [stock, mode] : cases) EXPECT_EQ(MergeEggPanel::ModeFor(stock), mode) << row++;
}
