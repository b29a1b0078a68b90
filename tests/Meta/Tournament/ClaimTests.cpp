#include "App/GameWorld.h"
#include "Common/Network/ConnectFailDialog.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/SceneRoots.h"
#include "Meta/Tournament/Level/LevelTournamentDialog.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/TeamChest/InTeamTournamentDialog.h"
#include "Server/Hosting/InProcessServer.h"

// Claims that go wrong, for a player who has won a level tournament and a team chest. Those that go well are toured.
struct ClaimTests : GameWorld
{
    using Failure = Server::InProcessServer::Failure;

    void SetUp() override
    {
        Launch launch;
        launch.Headless = launch.OpensGame = true;
        launch.Data = Data;
        launch.Language = "en";
        launch.Account = "leader";
        launch.Now = UtcTime(std::chrono::seconds(1714564800));
        Running = std::make_unique<Game>(launch);
        Step(180);
    }

    template <class T> T& InMenu() { return Get<SceneRoots>().Menu->Owner().In().Get<T>(); }
    Server::InProcessServer& TheServer() { return Get<Server::InProcessServer>(); }

    template <class Dialog> Ref<Dialog> OpenEnded()
    {
        InMenu<typename Dialog::Factory>().Create().Forget();
        Step(180);
        return *Find<Dialog>();
    }
    static void PressClaim(TournamentDialog& dialog)
    {
        dialog.Claim().Owner().Child("Result/Claim")->Get<Button>().Click();
    }
};

TEST_F(ClaimTests, ARefusedClaimEndsTheLevelTournamentWithoutItsPrize)
{
    const Ref<LevelTournamentDialog> dialog = OpenEnded<LevelTournamentDialog>();
    const int coins = Get<UserWallet>()["Coin"];
    TheServer().FailNext("level_tournament_claim", Failure::Fault);
    PressClaim(*dialog);
    PressClaim(*dialog);

    EXPECT_TRUE(StepUntil([&] { return !dialog; }));
    EXPECT_EQ(TheServer().Count("level_tournament_claim"), 1);
    EXPECT_FALSE(InMenu<TournamentMarks>().ProfileHas(ProfileMark::LevelId));
    EXPECT_EQ(Get<UserWallet>()["StarCup"], 0);
    EXPECT_EQ(Get<UserWallet>()["Coin"], coins);
}

TEST_F(ClaimTests, APrizeWhoseAnswerWasLostArrivesOnce)
{
    const Ref<LevelTournamentDialog> dialog = OpenEnded<LevelTournamentDialog>();
    const int coins = Get<UserWallet>()["Coin"];
    TheServer().FailNext("level_tournament_claim", Failure::AnswerLost);
    PressClaim(*dialog);
    ASSERT_TRUE(StepUntil([&] { return Find<ConnectFailDialog>(); }, 60));
    for (Button* button : Find<ConnectFailDialog>()->Owner().AllInChildren<Button>())
        if (button->IsActive() && button->Owner().Name == "Retry") button->Click();

    Step(600);
    EXPECT_EQ(TheServer().Count("level_tournament_claim"), 2);
    EXPECT_EQ(Get<UserWallet>()["Coin"], coins + 500);
}

TEST_F(ClaimTests, ATeamChestThatDoesNotOpenLeavesAWayOutAndThePrizeForLater)
{
    const Ref<InTeamTournamentDialog> dialog = OpenEnded<InTeamTournamentDialog>();
    const SceneObject& close = dialog->Options().CloseButton->Owner();
    ASSERT_FALSE(close.IsActive());
    TheServer().FailNext("in_team_tournament_open_chest", Failure::Fault);
    PressClaim(*dialog);

    EXPECT_TRUE(StepUntil([&] { return close.IsActive(); }));
    EXPECT_FALSE(Get<LoadingPanel>().IsRCBlocked());
    EXPECT_EQ(TheServer().Count("in_team_tournament_claim"), 0);
    EXPECT_FALSE(InMenu<TournamentMarks>().DeviceHas(DeviceMark::ChestFinished));
}

TEST_F(ClaimTests, ATeamChestThatHasNotEndedAfterAllCanBeLeft)
{
    const Ref<InTeamTournamentDialog> dialog = OpenEnded<InTeamTournamentDialog>();
    const SceneObject& close = dialog->Options().CloseButton->Owner();
    ASSERT_FALSE(close.IsActive());
    PressClaim(*dialog);
    ASSERT_TRUE(StepUntil([&] { return TheServer().Count("in_team_tournament_open_chest") > 0; }));
    Get<Clock>().Set(Get<Clock>().Utc() - std::chrono::days(9));
    EXPECT_TRUE(StepUntil([&] { return close.IsActive(); }));
}
