#include "App/TourPlayer.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Progress/SeasonSettlement.h"
#include "Common/ShellMessages.h"
#include "Engine/Interface/Button.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Gameplay/Merge/Visual/MergeGridView.h"
#include "Meta/Account/AccountRestart.h"
#include "Meta/Daily/LoginEvents.h"
#include "Meta/Merge/Screen/MergeEggPanel.h"
#include "MiniGames/Arcade/Dialogs/MiniGameLeaveDialog.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "Server/Hosting/InProcessServer.h"

// The scene of the level is still loaded then, and both would stop and restore the time.
TEST(Interruptions, AMiniGameAfterALevelGoesOnWhenTheFocusReturns)
{
    TourPlayer player("--wallet Level=22");
    player.Does(R"(press Btn_Play
        press PlayDialog/Play
        win
        press WinDialog/Continue
        home
        press Btn_Play
        press PlayMiniGameMenuDialog/Play
        wait MiniGameFrame
        away +1m)");
    EXPECT_EQ(player.Project().Loop().TimeScale(), 1);
}

TEST(Interruptions, TheProgramMayEndWhileAMiniGameLoads)
{
    TourPlayer player("--wallet Level=23");
    player.Does("press Btn_Play\npress PlayMiniGameMenuDialog/Play\nwait MiniGameFrame");
    // Or the loading would end within the time that quitting is given.
    player.Project().Add<Pause>(player.Project().Loop());
    player.Quit();
}

TEST(Interruptions, AMergeLessonGivesWayToADialogThatWasOpenedJustBeforeIt)
{
    TourPlayer player("--wallet Level=22");
    player.Does("press Btn_Merge\nwait TutorialMessage");
    player.Look().Find("MergeDialog/Advert").front()->FindInChildren<Button>()->Submit();
    player.Does(R"(gone TutorialMessage
        press MergeAdDialog/Close
        gone MergeAdDialog
        press MergeDialog/Close)");
}

TEST(Interruptions, AMenuTutorialWhoseButtonHasSlidAwayCanBeClosed)
{
    TourPlayer player("--wallet Level=14");
    player.Does("set-wallet Level=15\nrestart\ntext @TournamentLesson");
    player.Get<Topic<SwitchTabIndex>>().Publish({TeamTabIndex});
    player.Does("press TutorialView/GotIt\ngone TutorialView");
}

// The question and the lost focus both stop the time, and each puts back what it has found.
TEST(Interruptions, AMiniGameGoesOnWhenTheFocusWasLostAsItsExitAskedOrWasAnswered)
{
    TourPlayer player("--wallet Level=23");
    player.Does(R"(press Btn_Play
        press PlayMiniGameMenuDialog/Play
        wait MiniGameFrame
        pause 3)");
    auto clickAndLookAway = [&](const Component& in, const char* button) {
        in.Owner().Child(button)->Get<Button>().Click();
        for (const bool hasFocus : {false, true})
        {
            player.Get<Topic<FocusChanged>>().Publish({hasFocus});
            player.Step(10);
        }
        return player.Project().Loop().TimeScale();
    };
    EXPECT_EQ(clickAndLookAway(player.Find<MiniGameFrame>(), "Content/Frame/Safe/Exit"), 0);
    player.Pass(1);
    EXPECT_EQ(clickAndLookAway(player.Find<MiniGameLeaveDialog>(), "Window/Content/Stay"), 1);
}

TEST(Interruptions, InTheOnlineBuildAStartAndAWinWhoseAnswersAreLostCountOnce)
{
    TourPlayer player("--online-build --wallet Level=2,Heart=3");
    for (const char* procedure : {"generic_sink", "records_add"})
        player.Get<Server::InProcessServer>().FailNext(procedure, Server::InProcessServer::Failure::AnswerLost, 2);
    player.Does(R"(press Btn_Play
        press PlayDialog/Play
        board
        wallet Heart=2
        win
        wait ConnectFailDialog 60
        press ConnectFailDialog/Retry
        press WinDialog/Continue
        home
        restart --online-build
        home
        wallet Level=3 Heart=3)");
}

TEST(Interruptions, InTheOnlineBuildADaysClaimThatIsCutShortCountsOnceForWeekAndMonth)
{
    TourPlayer player("--online-build --wallet Level=10");
    player.Get<Server::InProcessServer>().FailNext(
        "events_skip_mission", Server::InProcessServer::Failure::AnswerLost, 3);
    player.Does(R"(press DailyReward
        mark
        press DailyRewardDialog/Claim
        wait ConnectFailDialog 60
        restart --online-build
        home
        wallet Coin+50)");
    for (const UserEvent* event : {player.Get<LoginEvents>().Daily(), player.Get<LoginEvents>().Monthly()})
        EXPECT_EQ(event->CurrentLevelIndex, 1) << event->Id;
}

TEST(Interruptions, InTheOnlineBuildTheDailyRewardOpensByItselfAlsoWhenItsWeekIsJoinedAMomentLate)
{
    TourPlayer player("--online-build --wallet Level=8");
    player.Does("set-wallet Level=10\npause 1");
    player.Get<LoginEvents>().FirstSeen = false;
    auto& server = player.Get<Server::InProcessServer>();
    server.Hold("events_join");
    player.Get<Topic<MenuOpened>>().Publish();
    player.Pass(0.3);
    server.Release("events_join");
    player.Does("wait DailyRewardDialog");
}

TEST(Interruptions, InTheOnlineBuildASeasonIsEnteredOnceHoweverLateTheServerAnswers)
{
    TourPlayer player("--online-build --wallet Level=5");
    auto& server = player.Get<Server::InProcessServer>();
    server.Hold("generic_source");
    for (int looks = 0; looks < 2; ++looks) player.Get<SeasonSettlement>().Settle();
    player.Pass(1);
    server.Release("generic_source");
    player.Pass(1);
    EXPECT_EQ(player.Get<UserWallet>()["ZestlePassTs"], server.Now() / 3600);
}

TEST(Interruptions, InTheOnlineBuildAnEggIsLaidOnceHoweverLateTheServerAnswers)
{
    TourPlayer player("--online-build --wallet Level=24,Egg=1");
    player.Does("press Btn_Merge\nwait MergeDialog\npause 2");
    auto& server = player.Get<Server::InProcessServer>();
    server.Hold("generic_sink");
    for (int taps = 0; taps < 2; ++taps) player.Find<MergeEggPanel>().AddEgg(false);
    player.Pass(1);
    server.Release("generic_sink");
    player.Pass(1);
    EXPECT_EQ(server.Count("generic_sink"), 1);
    player.Does("wallet Egg=0");
}

TEST(Interruptions, InTheOnlineBuildAnAccountIsLeftOnlyWhenItsChangesAreAnswered)
{
    TourPlayer player("--online-build --wallet Level=5");
    player.Does("mark");
    auto& server = player.Get<Server::InProcessServer>();
    for (const char* procedure : {"generic_source", "set_tutorial_data"}) server.Hold(procedure);
    player.Get<IBankApi>().Source(BankItem{"Gem", 7}).Forget();
    player.Get<IStorageApi>().Set(player.Get<TutorialData>(), true).Forget();
    player.Get<AccountRestart>().SwitchTo("").Forget();  // to the account of the device
    for (const char* procedure : {"generic_source", "set_tutorial_data"})
    {
        player.Pass(3);
        EXPECT_EQ(player.Get<UserWallet>()["Level"], 5) << procedure;
        server.Release(procedure);
    }
    player.Does("pause 1\nhome\nwallet Level=5 Gem+7");
}

TEST(Interruptions, AMergeBoardThatWasPlayedOnWithAnotherDeviceIsShownAsItWasLeftThere)
{
    TourPlayer player("--wallet Level=30,Cake=1");
    player.Does("press Btn_Merge\nwait MergeDialog\npause 2");
    auto& record = player.Get<MergeGridData>();
    const std::vector<std::string> newer(20, "Cake1");
    record.SetGridData("Episode2", newer, -1);
    player.Get<Topic<DoneWalletUpdate>>().Publish();
    player.Pass(1);
    EXPECT_EQ(player.Find<MergeGridView>().GetCell({2, 1})->Middle()->Id(), Core::PieceId::Cake1);
    player.Does("press MergeDialog/Close\ngone MergeDialog");
    EXPECT_EQ(record.GetGridData("Episode2").Cells->at(7), "Cake1");
}

// By the clock as it is afterwards, the win would lie before the day on which the event was joined.
TEST(Interruptions, AnEventsPrizeThatWaitsInTheQueueOutlastsAClockSetBack)
{
    TourPlayer player("--wallet Level=30");
    player.Does(R"(clock +7d
        pause 5
        network off
        press Btn_Play
        press PlayDialog/Play
        lessons
        made Propeller 17
        win 0
        wait WinDialog 30
        press WinDialog/Continue
        wait TournamentChestDialog 30
        wallet Rocket=1
        clock -9d
        network on
        pause 60
        restart
        home
        wallet Rocket=1)");
}

// A booster could land on a cell of the forced first move, which then made no match. Unlimited ones are always chosen.
TEST(Interruptions, AWarmUpThatIsTriedAgainTakesNoBoosters)
{
    TourPlayer player("--wallet Level=20");
    player.Does(R"(set-wallet InfiniteRocket=30
        restart --warm-up 1
        lessons
        press Hud/Settings
        press SettingsPanel/Quit
        press QuitPanelDialog/Quit
        mark
        press ReplayDialog/Play
        wait TutorialHand
        wallet Heart-1)");
    EXPECT_TRUE(player.Get<CurrentLevel>().Boosters.empty());
}
