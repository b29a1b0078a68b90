#include "Engine/Data/Random.h"
#include "Engine/Interface/Group.h"
#include "MiniGames/Arcade/EffectableButton.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/WitchYouSaw/WitchYouSaw.h"

TEST(PuppetDeal, ExactlyOneAnswerIsRightInEitherMode)
{
    WitchYouSawData data;
    data.Sprites.resize(16);
    Random random(1);
    for (const bool didntSaw : {false, true})
        for (int count : {2, 6, data.Round(0).ImageCount})
            for (int again = 0; again < 50; ++again)
            {
                const WitchYouSawDeal deal = data.Deal(random, count, 6, 4, didntSaw);
                for (int id = 0; id < 4; ++id)
                {
                    const bool wasShown = std::ranges::count(deal.Shown, deal.Answers.at(size_t(id))) > 0;
                    ASSERT_EQ(wasShown != didntSaw, id == deal.CorrectAnswer) << count << " pictures";
                }
            }
}

using PuppetShow = MiniGameWorld;

TEST_F(PuppetShow, AnswersCountOnlyOnceAndOnlyWhileTheyAreSeen)
{
    SceneObject& game = Enter<WitchYouSaw>(MiniGameNames::FruitKnife).Owner();
    auto press = [&](bool right) {
        const auto shown = game.Child("Theatre/Figures")->AllInChildren<Image>();
        for (EffectableButton* answer : game.AllInChildren<EffectableButton>())
        {
            const PictureRef& picture = answer->Owner().Get<Image>().Shown;
            if (std::ranges::any_of(shown, [&](Image* one) { return one->Shown == picture; }) == right)
                answer->Owner().Get<Button>().Click();
        }
    };
    auto waitForQuestion = [&] {
        return StepUntil([&] { return game.Child("Answers")->Get<Group>().Opacity > 0.9f; });
    };
    Begin();

    for (int round = 0; round < 2; ++round)
    {
        press(false);  // unseen
        ASSERT_TRUE(waitForQuestion());
        press(true);
        press(true);
        Step(60);
    }
    ASSERT_TRUE(waitForQuestion());
    press(false);
    EXPECT_EQ(ClaimCoins(), 3 + 4);
    EXPECT_EQ(Errors(), "");
}
