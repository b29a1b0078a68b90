#include "App/GameWorld.h"
#include "App/GraphicsCardModel.h"
#include "Common/Network/ConnectFailDialog.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Draw/UnmadePicture.h"
#include "Engine/Web/Web.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Sync/OnlineObjectLoading.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Boot/PreLoad.h"
#include "Meta/Boot/SplashController.h"

#include <climits>

struct Boot : GameWorld
{
    void PressRetry()
    {
        for (Button* button : Get<SceneTree>().Root().AllInChildren<Button>())
            if (button->IsActive() && button->Owner().Name == "Retry") return button->Submit();
        FAIL() << "no retry is offered";
    }
    bool HasLoaded()
    {
        return StepUntil([&] { return !Find<SplashController>(); });
    }
};

TEST_F(Boot, OffersARetryAfterEveryFailureUntilTheServerAnswers)
{
    ForgetPlayerData(Running->Project());  // what the device holds would do without a server
    Get<Web>().IsUnplugged = true;
    PreLoad::LoadNextScene(Running->Project());
    for (int failure = 0; failure < 2; ++failure)
    {
        ASSERT_TRUE(StepUntil([&] { return Find<ConnectFailDialog>(); }, 90));
        const Ref<ConnectFailDialog> dialog = *Find<ConnectFailDialog>();
        Step(60);
        Get<Web>().IsUnplugged = failure == 0;
        Get<OnlineObjectLoading>().ForceOnline = true;
        PressRetry();
        ASSERT_TRUE(StepUntil([&] { return !dialog; }));
    }
    ASSERT_TRUE(HasLoaded());
    EXPECT_TRUE(StepUntil([&] { return Find<GridView>() && Find<GridView>()->Inited(); }));
    EXPECT_FALSE(Get<LoadingPanel>().IsActive());
    EXPECT_FALSE(Find<ConnectFailDialog>());
}

TEST_F(Boot, TheSplashHidesAnUnfinishedSceneForASecond)
{
    auto& tree = Get<SceneTree>();
    auto& sprite = tree.Make(Running->Project(), tree.Root(), "Unfinished").Add<Sprite>();
    sprite.Shown = std::make_shared<UnmadePicture>(Get<Pictures>().Packing());
    sprite.Size = {1, 1};
    sprite.Layer = "Sky";  // nothing covers it
    GraphicsCardModel painter;
    Get<Screen>().DrawWith(&painter);

    PreLoad::LoadNextScene(Running->Project());
    ASSERT_TRUE(StepUntil([&] { return Find<GridView>(); }));
    Step(70);
    EXPECT_TRUE(Find<SplashController>());
    Step(60);
    EXPECT_FALSE(Find<SplashController>());
    Get<Screen>().DrawWith(nullptr);
}

TEST_F(Boot, TheQuotesBeginAnewAfterTheLargestIndexAndAfterADamagedOne)
{
    for (const auto& [stored, next] : {std::pair{3, 4}, {INT_MAX, 0}, {-7, 1}})
    {
        Get<PlayerPrefsPro>().SetInt("QuoteIndex", stored);
        PreLoad::LoadNextScene(Running->Project());
        EXPECT_EQ(Get<PlayerPrefsPro>().GetInt("QuoteIndex"), next);
        ASSERT_TRUE(HasLoaded());
    }
    EXPECT_EQ(Errors(), "");
}
