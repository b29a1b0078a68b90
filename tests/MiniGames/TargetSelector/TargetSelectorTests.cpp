#include "MiniGames/Arcade/EffectableButton.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/TargetSelector/TargetSelectorManager.h"

using FruitStall = MiniGameWorld;

TEST_F(FruitStall, TheWishLiesInOneCrateOfEveryRoundAndTheRoundReachedIsPaid)
{
    auto& game = Enter<TargetSelectorManager>(MiniGameNames::FindMatch);
    auto fruits = [&](bool wished) {
        const PictureRef& wish = game.Owner().Child("Stall/Wish/Fruit")->Get<Image>().Shown;
        std::vector<Button*> found;
        for (EffectableButton* fruit : game.Owner().AllInChildren<EffectableButton>())
            if (fruit->Owner().IsActiveSelf() && (fruit->Owner().Get<Image>().Shown == wish) == wished)
                found.push_back(&fruit->Owner().Get<Button>());
        return found;
    };
    Begin();

    for (int round = 1; round < 50; ++round)  // past the last row of the table
    {
        ASSERT_EQ(game.Record, round);
        ASSERT_EQ(fruits(true).size(), 1u);
        fruits(true).front()->Click();
        Step(30);
    }
    fruits(false).front()->Click();
    fruits(true).front()->Click();  // too late
    EXPECT_EQ(ClaimCoins(), 50);
    EXPECT_EQ(Errors(), "");
}
