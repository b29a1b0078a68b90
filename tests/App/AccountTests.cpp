/*
 * Runs the whole game without a window against a server in the same process, to see what becomes
 * of accounts, progress, friends and update offers as devices change, get killed or lose the
 * network. Devices holds one server and at most one running game. Use ends that game and starts
 * another on the named data folder, so a folder keeps what its device knew. Most account tests
 * play, call SendAll so that the server has everything, and then compare Progress across devices.
 */
#include "App/GameWorld.h"
#include "App/RemoteServer.h"
#include "Common/Dialogs/ToastView.h"
#include "Common/Level/LevelsData.h"
#include "Common/Network/ConnectFailDialog.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Web/Web.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Network/IConnection.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/AccountRestart.h"
#include "Meta/Account/SignIn/AccountLink.h"
#include "Meta/Account/SignIn/SignInSheet.h"
#include "Meta/Account/Update/UpdateDialog.h"
#include "Meta/Account/Update/WaitForUpdateDialog.h"
#include "Meta/Boot/SplashController.h"
#include "Meta/Friends/Adding/AddFriendsDialog.h"
#include "Meta/Friends/Adding/DeepLinkController.h"
#include "Meta/Friends/FriendManager.h"
#include "Meta/Friends/FriendsLeaderboard.h"
#include "Meta/Home/PlayButtonTap.h"
#include "Meta/Widgets/PlayerRow.h"
#include <set>

// Several devices, each a data folder, that take turns on one server.
struct Devices : GameWorld
{
    // Comes first because the members below use its path, and because members are destroyed in
    // reverse order: the server is gone before its folder.
    TemporaryFolder Folders;
    Files ServerFiles{Folders.Path(), "assets"};
    const Assets ServerAssets{ServerFiles};
    // Kept as a member so that a test can change it and start Remote again with it.
    Server::ServerSettings Settings = Server::ServerSettings::Read(ServerAssets);
    std::optional<RemoteServer> Remote;

    void SetUp() override
    {
        // A file in the shared folder, so a server started anew within a test finds the accounts
        // of the one before.
        Settings.File = Folders.Path() / "server.db";
        Settings.HasSampleWorld = false;
        Settings.AcceptsStandInTokens = true;
        // Port 0 lets the system pick a free one. A new server may thus have another port, and a
        // game learns it only through Use.
        Remote.emplace(ServerAssets, Settings, 0);
    }
    // Running belongs to the base, which is destroyed after the members here. Without this the
    // game would outlive its server and its folder.
    void TearDown() override { Running.reset(); }

    void Use(const std::string& device, const std::string& link = {})
    {
        Launch launch;
        launch.Headless = true;
        launch.Language = "en";
        launch.Server = "127.0.0.1:" + std::to_string(Remote->Http.Port());
        launch.Data = Folders.Path() / device;
        launch.Link = link;
        // Ends the old game first. The assignment alone would build the new one while the old one
        // still runs, perhaps on the same folder.
        Running.reset();
        Running = std::make_unique<Game>(launch);
        Step(30);
    }

    // What a kill in this frame would leave, as a device of that name.
    void KillInto(const std::string& device)
    {
        // The name must be new within the test: without an option to overwrite, copy throws on a
        // file that is there already.
        copy(Get<Files>().Data(), Folders.Path() / device, std::filesystem::copy_options::recursive);
    }

    // Each level adds 1 to the level and 70 coins, so three levels bring 210. The board is stored
    // with the number of its level, 2 after three levels and 39 after forty. No result is awaited,
    // so requests may still be queued on return; SendAll waits for them.
    void Play(int levels, const std::string& mergeCell)
    {
        Get<IBankApi>().Source(BankItem{"TutorialLevel", 5}).Forget();
        for (int level = 0; level < levels; ++level)
        {
            Get<IRecordApi>().AddRecord(BankItemsDTO({{"Level", 1}, {"Coin", 70}})).Forget();
            Get<MergeGridData>().SetGridData("Episode1", {mergeCell}, level);
            Get<IStorageApi>().Set(Get<MergeGridData>(), true).Forget();
        }
    }
    void SendAll()
    {
        // A failed ASSERT leaves just this helper, and the test that called it goes on.
        ASSERT_TRUE(StepUntil([&] { return !Get<OfflineDataValidator>().ExistAnyPendingRequest(); }, 60));
    }

    // One text for level, coins and the first cell of the board, so a single comparison shows a
    // mix of two accounts. Missing and empty cells read the same.
    std::string Progress()
    {
        const auto cells = Get<MergeGridData>().GetGridData("Episode1").Cells;
        return Format("level {0}, {1} coins, {2}", Get<UserWallet>()["Level"], Get<UserWallet>()["Coin"],
            cells && !cells->empty() ? cells->front() : "no board");
    }

    // Wait steps the game until the task is done. Only then may await_resume be called directly,
    // to hand out the result.
    template <class T> T Await(const Task<T>& task)
    {
        Wait(task);
        return task.operator co_await().await_resume();
    }

    // Takes the first active button whose object has that name. Hidden ones are passed over, and
    // finding none fails the test.
    static void Press(Component& dialog, std::string_view name)
    {
        for (Button* button : dialog.Owner().AllInChildren<Button>())
            if (button->IsActive() && button->Owner().Name == name) return button->Submit();
        FAIL() << name << " is not shown";
    }

    // The task cannot end before the sheet is confirmed, so it is kept while the sheet is filled
    // in and awaited last.
    AccountLink::Answer SignInAs(const std::string& account)
    {
        Task<AccountLink::Answer> answer = Get<AccountLink>().SignIn(GoogleSignIn);
        Step(30);
        Find<SignInSheet>()->Owner().FindInChildren<InputField>()->Set(account);
        Press(*Find<SignInSheet>(), "Confirm");
        return Await(answer);
    }
    void FinishLoading()
    {
        ASSERT_TRUE(StepUntil([&] { return !Find<SplashController>(); }));
    }

    // A copy, so that it can still be used after the next Use has ended this game.
    UserHeader Me() { return *Get<MyProfile>().Profile(); }
    // Waits until the rows shown are exactly these players. Their order does not count, and a
    // missing leaderboard counts as empty.
    bool RanksWith(std::set<std::string> ids)
    {
        return StepUntil([&] {
            std::set<std::string> shown;
            if (auto* ranking = Find<FriendsLeaderboard>())
                for (PlayerRow* row : ranking->Owner().AllInChildren<PlayerRow>())
                    if (row->IsActive()) shown.insert(row->UserId());
            return shown == ids;
        });
    }
};

TEST_F(Devices, ALinkedAccountMovesToAnotherDeviceAndLeavesThatOnesAccountWhole)
{
    Use("phone");
    Play(3, "MP3");
    ASSERT_TRUE(AccountLink::IsLinked(SignInAs("shirin")));
    SendAll();
    const std::string onPhone = Progress();

    Use("tablet");
    // Keeps the tablet's guest account from before the switch, to ask the server for it at the
    // end.
    KillInto("tablet before");
    Play(40, "MP7");  // still queued when the server answers, and with the newer board
    const std::string onTablet = Progress();
    EXPECT_EQ(SignInAs("shirin").Result.Status, LinkStatus::SwitchAccount);
    // The switch has been answered but not finished. A kill here must still lead to the phone's
    // account on the next start.
    KillInto("killed");
    FinishLoading();
    EXPECT_EQ(Progress(), onPhone);
    SendAll();

    // The killed device starts twice, since its first start could show the right progress and yet
    // store something else.
    for (const char* device : {"tablet", "killed", "killed", "phone"})
    {
        Use(device);
        EXPECT_EQ(Progress(), onPhone) << device;
    }
    Use("tablet before");
    // Wiped and loaded again, the old copy can know the forty levels only from the server. That
    // proves they reached the tablet's own account before it was left.
    ForgetPlayerData(Running->Project());
    Wait(LoadPlayerData(Running->Project()));
    EXPECT_EQ(Progress(), onTablet);
    EXPECT_EQ(Errors(), "");
}

TEST_F(Devices, ASwitchWaitsForTheServerRatherThanLoseProgressOrMakeAGuest)
{
    Use("phone");
    Play(3, "MP3");
    const std::string customId = SignInAs("shirin").Result.CustomId;
    SendAll();
    const std::string onPhone = Progress();

    Use("tablet");
    Get<Web>().IsUnplugged = true;
    Play(1, "MP1");
    const std::string onTablet = Progress();
    // With no network the switch must fail before it wipes anything, so the tablet keeps its
    // progress.
    EXPECT_FALSE(Await(Get<AccountRestart>().SwitchTo(customId)).IsSuccessful());
    EXPECT_EQ(Progress(), onTablet);

    ForgetPlayerData(Running->Project(), customId);  // the network goes just after the wipe
    Wait(Get<IConnection>().Disconnect());
    // Two failed loads in a row, then one with the network back. The phone's progress after it
    // shows that the account to load was remembered and no new guest was made.
    for (bool isOffline : {true, true, false})
    {
        Get<Web>().IsUnplugged = isOffline;
        EXPECT_EQ(Await(LoadPlayerData(Running->Project())), !isOffline);
    }
    EXPECT_EQ(Progress(), onPhone);
}

TEST_F(Devices, AResetKeepsTheLinkedAccountAndSurvivesAKill)
{
    Use("phone");
    Play(3, "MP3");
    SignInAs("shirin");
    SendAll();
    const std::string linkedId = Me().Id;

    Use("tablet");
    SignInAs("shirin");
    FinishLoading();
    const Task<> reset = Get<AccountRestart>().ResetProgress();
    // The key marks the moment when the reset has been asked for and its outcome is unknown.
    ASSERT_TRUE(StepUntil([&] { return Get<PlayerPrefsPro>().HasKey("PlayerDataInDoubt"); }));
    KillInto("killed");  // the server is asked, and nothing is wiped yet
    Wait(reset);
    FinishLoading();

    for (const char* device : {"tablet", "killed"})
    {
        Use(device);
        EXPECT_EQ(Me().Id, linkedId) << device;
        // Level and board are gone while the coins stay: 1210 is 1000 and the 3 * 70 that Play
        // won.
        EXPECT_EQ(Progress(), "level 0, 1210 coins, no board") << device;
    }
}

TEST_F(Devices, AResetWhoseAnswerIsLostLeavesAWholeAccount)
{
    Use("phone");
    Play(3, "MP3");
    SendAll();
    const std::string before = Progress();

    const Task<> reset = Get<AccountRestart>().ResetProgress();
    ASSERT_TRUE(StepUntil([&] { return Get<PlayerPrefsPro>().HasKey("PlayerDataInDoubt"); }));
    Remote.reset();  // the request is under way, and may or may not have arrived
    // The loss may show as a dialog or as a fresh load, depending on how far the request got.
    // Cancelling the dialog must lead to a load as well.
    ASSERT_TRUE(StepUntil([&] { return Find<ConnectFailDialog>() || Find<SplashController>(); }));
    Step(30);
    if (!Find<SplashController>()) Press(*Find<ConnectFailDialog>(), "Cancel");
    Wait(reset);
    EXPECT_TRUE(StepUntil([&] { return Find<SplashController>(); })) << "plays on with data that may be gone";

    Remote.emplace(ServerAssets, Settings, 0);
    Use("phone");
    // Either outcome is right, but not a mix of both, such as level 0 with the old board.
    EXPECT_TRUE(Progress() == before || Progress() == "level 0, 1210 coins, no board") << Progress();
}

TEST_F(Devices, PlayersBecomeFriendsBySearchAndByLinkAndRankTogether)
{
    Use("host");
    Play(3, "MP3");
    SendAll();
    const UserHeader host = Me();

    Use("searcher");
    Play(2, "MP2");
    SendAll();
    const UserHeader searcher = Me();
    OpenMenu();
    Wait(Find<FriendsLeaderboard>()->Owner().In().Get<AddFriendsDialog::Factory>().Create());
    Step(30);
    Find<AddFriendsDialog>()->Owner().FindInChildren<InputField>()->Set(host.Username);
    Press(*Find<AddFriendsDialog>(), "Search");
    ASSERT_TRUE(StepUntil([&] { return Find<AddFriendsDialog>()->Owner().FindInChildren<PlayerRow>()->IsActive(); }));
    Press(*Find<AddFriendsDialog>(), "Add");
    ASSERT_TRUE(StepUntil([&] { return Get<FriendList>().FindFriendById(host.Id); }));

    Use("invited", DeepLinkController::InviteLink("http://site", host.Username));
    Play(1, "MP1");
    SendAll();
    const UserHeader invited = Me();
    OpenMenu();
    ASSERT_TRUE(StepUntil([&] { return Get<FriendList>().FindFriendById(host.Id); }));

    // Opening the link of someone who has asked already makes them friends at once, which the
    // toast reports.
    Use("host", DeepLinkController::InviteLink("http://site", invited.Username));  // whose request it accepts
    OpenMenu();
    EXPECT_TRUE(StepUntil([&] {
        const auto* toast = Find<ToastView>();
        return toast && toast->Text->GetText() == "You and " + invited.Username + " are friends!";
    }));
    Wait(Get<FriendManager>().AddFriendById(searcher.Id));
    EXPECT_TRUE(RanksWith({host.Id, searcher.Id, invited.Id}));

    Use("invited");
    OpenMenu();
    // The searcher is missing here: both are friends of the host, but not of each other.
    EXPECT_TRUE(RanksWith({host.Id, invited.Id}));
    EXPECT_EQ(Errors(), "");
}

TEST_F(Devices, OnlyANewerVersionIsOfferedAndAMandatoryOneCannotBeClosed)
{
    struct Case
    {
        int Version;
        bool IsMandatory, IsOffered;
    };
    // Version 0 is older than the game, so it is not offered although it is mandatory. 9999 is
    // newer, and there the flag decides about the close button.
    for (const Case& newest : {Case{0, true, false}, {9999, false, true}, {9999, true, true}})
    {
        // The game goes before its server, and a new server is needed because the settings are
        // handed over when it is made.
        Running.reset();
        Remote.reset();
        Settings.Version = newest.Version;
        Settings.IsVersionMandatory = newest.IsMandatory;
        Remote.emplace(ServerAssets, Settings, 0);
        Use("phone");
        OpenMenu();
        ASSERT_EQ(StepUntil([&] { return Find<UpdateDialog>(); }, 2), newest.IsOffered);
        if (newest.IsOffered) EXPECT_EQ(Find<UpdateDialog>()->Options().CloseButton->IsActive(), !newest.IsMandatory);
    }
}

TEST_F(Devices, PastTheLastLevelThePlayButtonTellsWhetherAnUpdateHasMore)
{
    for (const bool serverHasMore : {false, true})
    {
        // Another device for the second round, so that it does not start with the prefs and the
        // wallet of the first.
        Use(serverHasMore ? "phone" : "tablet");
        const int last = Get<LevelsData>().LevelCount();
        Get<IBankApi>().Source(BankItemsDTO({{"TutorialLevel", 5}, {"Level", last}})).Forget();
        OpenMenu();
        Get<PlayerPrefsPro>().SetInt("Champ_UnlockLevel", last + 10);
        // A last level beyond those the game holds means that an update has more. When it equals
        // LevelCount there is nothing to update to, and the player is told to wait.
        Get<PlayerPrefsPro>().SetInt("Champ_MaxLevel", serverHasMore ? last + 10 : last);
        for (Button* button : Find<PlayButtonTap>()->Owner().AllInChildren<Button>())
            if (button->Owner().Name == "Play") button->Click();
        EXPECT_EQ(Find<UpdateDialog>() != nullptr, serverHasMore);
        EXPECT_EQ(Find<WaitForUpdateDialog>() != nullptr, !serverHasMore);
    }
}
