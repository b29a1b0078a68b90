#include "Common/Scenes/ILoadingPanel.h"
#include <gtest/gtest.h>
#include <optional>

namespace
{
struct Panel : ILoadingPanel
{
    bool IsShown = false;  // what swallows the touches
    bool IsActive() const override { return false; }
    void ActivateRCBlock() override { IsShown = true; }
    void DeactivateRCBlock() override { IsShown = false; }
};
}  // namespace

TEST(TouchBlocks, StandUntilEachHasLetGoWhateverAPassLetsThroughMeanwhile)
{
    Panel panel;
    std::optional<TouchBlock> sequence(std::in_place, &panel), opening(std::in_place, &panel);
    opening.reset();
    EXPECT_TRUE(panel.IsShown) << "the other holder's fell with the first";

    std::optional<TouchPass> question(std::in_place, &panel);
    EXPECT_FALSE(panel.IsShown);
    opening.emplace(&panel);
    EXPECT_TRUE(panel.IsShown) << "what the player's answer opens";
    opening.reset();
    EXPECT_FALSE(panel.IsShown);
    question.reset();
    EXPECT_TRUE(panel.IsShown);

    CancelSource life;  // of a component that is destroyed while a task still needs its memory
    const TouchBlock member(&panel, life.Token());
    sequence.reset();
    EXPECT_TRUE(panel.IsShown && panel.IsRCBlocked());
    life.Cancel();
    EXPECT_FALSE(panel.IsShown || panel.IsRCBlocked());
}
