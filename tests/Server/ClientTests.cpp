#include "Engine/Services/AppEvents.h"
#include "Framework/ABTest/IABTestApi.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Bank/SetAmount.h"
#include "Framework/Cache/ObjectCache.h"
#include "Framework/Chat/IChatApi.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Exchanges/IExchangeApi.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Friends/IFriendAPI.h"
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Network/Connection.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Prize/IPrizeApi.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Store/StoreDef.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Tournament/ILeaderboardApi.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"
#include "Server/ClientWorld.h"
#include <algorithm>

struct Clients : ClientWorld
{
    static int RankOf(const std::string& id, const std::optional<LeaderboardRecordsDTO>& page)
    {
        for (const LeaderboardRecord& record : *page->Records)
            if (record.UserData.Id == id) return record.Rank;
        return 0;
    }
    static size_t FriendsOf(Scope& game, FriendStateType state)
    {
        return game.Get<FriendList>().GetAllWithState(state)->size();
    }
    std::string TeamNamed(Scope& game, const std::string& name)
    {
        return Done(game.Get<ITeamsApi>().SearchTeam({.Name = "%" + name + "%"})).Result.at(0).Id;
    }
};

TEST_F(Clients, EveryObjectLoadsAndWalletAndEventsEndEqualInBothBuilds)
{
    for (bool isOfflineFirst : {true, false})
    {
        Network.OfflineFirst = isOfflineFirst;
        StartServer();
        Scope& game = StartGame();
        for (OnlineStorageObject* object : game.All<OnlineStorageObject>())
            EXPECT_NE(object->State, OnlineObjectState::Failed) << object->GetRPC();

        if (isOfflineFirst) Inside->FailNext("records_add", Server::InProcessServer::Failure::AnswerLost);
        JoinDTO chest;
        chest.Id = "Chest";
        Done(game.Get<IEventsApi>().Join(chest));
        Done(game.Get<IRecordApi>().AddRecord(BankItemsDTO({{"Level", 1}, {"Coin", 40}, {"CurrentStar", 9}})));
        Done(game.Get<IEventsApi>().Skip({"Chest", 0, "open1"}));
        Inside->ExpireSessions();
        Done(game.Get<IBankApi>().Sink(BankItemsDTO({"Coin", 900})));
        game.Get<MergeGridData>().SetItemUnlocked("Episode1", "MP3");
        Done(game.Get<IStorageApi>().Set(game.Get<MergeGridData>(), true));
        EXPECT_TRUE(Done(game.Get<IPrizeApi>().GetPendingPrizes()).Result.empty());
        Done(game.Get<IABTestApi>().RemoveUserFromAllTests());
        Pass(20);

        SyncUserWallet stored;
        FromJson(stored, Inside->CallAs(IdOf(game), "wallet_get"));
        EXPECT_EQ(stored["Coin"], 390);
        EXPECT_EQ(stored.Wallet.ToString(), game.Get<UserWallet>().Wallet().ToString());
        EXPECT_EQ(Inside->Count("records_add"), isOfflineFirst ? 2 : 1);
        EXPECT_NE(Inside->CallAs(IdOf(game), "get_merge_data").find("MP3"), std::string::npos);
    }
}

TEST_F(Clients, HeartsFollowTheServersClockWhateverIsDoneToTheDevices)
{
    StartServer("new", true);
    Scope& game = StartGame();
    Done(game.Get<IBankApi>().Sink(BankItemsDTO({"Heart", 3})));
    Pass(20);
    for (int hours : {24, -216, 24, 24})
    {
        game.Get<Web>().IsUnplugged = hours < 0;
        Time.Set(Time.Utc() + std::chrono::hours(hours));
        Pass(5);
        game.Get<Web>().IsUnplugged = false;
        Pass(20);
        EXPECT_EQ(game.Get<UserWallet>()["Heart"], 2) << hours;
    }
}

TEST_F(Clients, TwoPlayersFoundATeamChatHelpAndPart)
{
    StartServer();
    Scope &anna = StartGame(), &ben = StartGame();
    auto &annasTeams = anna.Get<ITeamsApi>(), &bensTeams = ben.Get<ITeamsApi>();
    std::string bensNews;
    ben.Get<ITeamManager>().JoinRequestAccepted.Subscribe({}, [&](auto&) { bensNews += "accepted "; });
    ben.Get<ITeamManager>().UserKicked.Subscribe({}, [&](auto&) { bensNews += "kicked "; });

    std::string team = Done(annasTeams.CreateTeam({"Logo3", "IsFault", "", TeamType::Closed})).Result.Id;
    Done(anna.Get<ITeamManager>().JoinTeamChat());
    Done(annasTeams.UpdateTeam({team, "Logo4", "Two of us", "", TeamType::Closed}));
    EXPECT_EQ(Done(bensTeams.JoinTeam(team)).Result.FindMember(IdOf(ben))->Role, TeamRole::JoinRequest);
    Pass(1);
    auto bensRow = [&] { return *anna.Get<MyTeam>().Team->FindMember(IdOf(ben)); };
    const std::string group = "POST /groups/" + team;
    const TeamMember asking = bensRow();
    Inside->FailNext(group + "/promote", Server::InProcessServer::Failure::AnswerLost);
    EXPECT_FALSE(Await(annasTeams.Promote(asking)).IsSuccessful());
    Done(annasTeams.Promote(asking));
    Pass(1);
    EXPECT_EQ(bensRow().Role, TeamRole::Member);

    auto& chat = ben.Get<IChatApi>();
    std::string first = Done(chat.SendMessage({.userId = IdOf(ben), .content = "helo"})).Result;
    Done(chat.UpdateMessage(first, {.userId = IdOf(ben), .content = "hello"}));
    Done(chat.DeleteMessage(Done(chat.SendMessage({.userId = IdOf(ben), .content = "oops"})).Result));
    auto history = Await(anna.Get<IChatApi>().LoadChatHistory(2)).messages;
    ASSERT_EQ(history.size(), 1u);
    EXPECT_EQ(FromJson<MessageData>(history[0].Content).content, "hello");

    for (const char* procedure : {"gift_request", "gift_send"})
        Inside->FailNext(procedure, Server::InProcessServer::Failure::AnswerLost);
    EXPECT_FALSE(Await(ben.Get<IExchangeApi>().RequestGift({.Currency = "Heart"})).IsSuccessful());
    Done(ben.Get<IExchangeApi>().RequestGift({.Currency = "Heart"}));
    Pass(1);
    const SendExchangeDTO help{anna.Get<ExchangesInbox>().Items.at(0).Id, 1};
    EXPECT_FALSE(Await(anna.Get<IExchangeApi>().SendGift(help)).IsSuccessful());
    Done(anna.Get<IExchangeApi>().SendGift(help));
    Pass(1);
    EXPECT_EQ(ben.Get<ExchangesInbox>().Items.at(0).ReceivedAmount, 1);
    ASSERT_EQ(ben.Get<UserInventory>().Items.size(), 1u);
    Done(ben.Get<IInventoryApi>().ClaimItem(ben.Get<UserInventory>().Items.begin()->first));
    EXPECT_EQ(Done(annasTeams.GetMembers(team)).Result.at(0).GetHelps(), 1);

    const TeamMember kicked = bensRow();
    Inside->FailNext(group + "/kick", Server::InProcessServer::Failure::AnswerLost);
    EXPECT_FALSE(Await(annasTeams.Kick(kicked)).IsSuccessful());
    Done(annasTeams.Kick(kicked));
    Pass(1);
    EXPECT_EQ(bensNews, "accepted kicked ");
    EXPECT_FALSE(ben.Get<MyTeam>().HasTeam());
    EXPECT_TRUE(Done(annasTeams.LeaveTeam()).Result);
    EXPECT_EQ(Await(bensTeams.JoinTeam(team)).Exception->FaultKey(), "FaultNoSuchTeam");
}

TEST_F(Clients, AGiftWhoseAnswerWasLostIsTaken)
{
    Network.OfflineFirst = false;
    for (const bool claimsAgain : {false, true})
    {
        SCOPED_TRACE(claimsAgain);
        StartServer();
        Scope &anna = StartGame(), &ben = StartGame();
        Done(ben.Get<ITeamsApi>().JoinTeam(Done(anna.Get<ITeamsApi>().CreateTeam({.Name = "Two"})).Result.Id));
        Done(ben.Get<IBankApi>().Sink(BankItemsDTO({"Heart", 3})));
        Done(ben.Get<IExchangeApi>().RequestGift({.Currency = "Heart"}));
        Pass(1);
        Done(anna.Get<IExchangeApi>().SendGift({anna.Get<ExchangesInbox>().Items.at(0).Id, 1}));
        Pass(1);

        const std::string gift = ben.Get<UserInventory>().Items.begin()->first;
        Inside->FailNext("inventory_claim", Server::InProcessServer::Failure::AnswerLost);
        EXPECT_FALSE(Await(Caught(ben.Get<IInventoryApi>().ClaimItem(gift))).IsSuccessful());
        if (claimsAgain) Done(ben.Get<IInventoryApi>().ClaimItem(gift));
        Pass(1);
        EXPECT_TRUE(ben.Get<UserInventory>().Items.empty());
        EXPECT_EQ(ben.Get<UserWallet>()["Heart"], 3);
    }
}

TEST_F(Clients, PlayersFindAndBefriendEachOther)
{
    StartServer();
    Scope &anna = StartGame(), &ben = StartGame();
    ChangeProfileDTO profile;
    profile.DisplayName = "Annabel";
    profile.SetAvatar({.Avatar = "Avatar3"});
    Done(anna.Get<IUsersApi>().ChangeProfile(profile));
    auto& users = ben.Get<IUsersApi>();
    UserHeader found = Done(users.SearchUsers("annabel", 5)).Result.Users.at(0);
    EXPECT_EQ(Done(users.GetProfileByUsername(found.Username)).Result.Avatar().Avatar, "Avatar3");
    EXPECT_TRUE(Done(users.GetProfileByUserId(found.Id)).Result.IsOnline);
    EXPECT_EQ(Done(users.GoogleSignIn("switch")).Result.Status, LinkStatus::SwitchAccount);

    Inside->DropSockets();
    Pass(31);
    Done(ben.Get<IFriendAPI>().AddFriendByUsername(found.Username));
    Pass(1);
    EXPECT_EQ(FriendsOf(anna, FriendStateType::RequestReceived), 1u);
    Done(anna.Get<IFriendAPI>().AddFriendById(IdOf(ben)));
    Pass(1);
    EXPECT_EQ(FriendsOf(ben, FriendStateType::Friends), 1u);
    RequestRecordsDTO both{"Level_Leaderboard", 100, {}, std::vector{IdOf(anna), IdOf(ben)}};
    EXPECT_EQ(Done(ben.Get<ILeaderboardApi>().GetRecordsByIds(both)).Result.Records->size(), 2u);
    Done(anna.Get<IFriendAPI>().DeleteFriend(IdOf(ben)));
    Pass(1);
    EXPECT_EQ(FriendsOf(anna, FriendStateType::Friends), 0u);
}

TEST_F(Clients, ComputerPlayersAcceptAPersonHelpAndAnswer)
{
    StartServer("returning");
    Scope& game = StartGame();
    auto& teams = game.Get<ITeamsApi>();
    std::vector<int> sizes;
    for (auto listed = Done(teams.GetTeamsToJoin()); const TeamData& team : listed.Result)
        sizes.push_back(team.MemberCount);
    std::ranges::sort(sizes);
    EXPECT_EQ(sizes, (std::vector{1, 2, 3, 4, 5, 6, 6, 8, 8, 10, 12, 50}));
    EXPECT_EQ(Await(teams.JoinTeam(TeamNamed(game, "Grand"))).Exception->FaultKey(), "FaultLevelTooLow");
    EXPECT_EQ(Await(teams.JoinTeam(TeamNamed(game, "ستاره"))).Exception->FaultKey(), "FaultTeamFull");

    TeamData owls = Done(teams.JoinTeam(TeamNamed(game, "Owls"))).Result;
    Done(game.Get<IFriendAPI>().AddFriendById(owls.Members[0].Id));
    Pass(20);
    EXPECT_EQ(FriendsOf(game, FriendStateType::Friends), 1u);
    EXPECT_EQ(Json::Parse(Inside->CallAs(IdOf(game), "exchanges_get"))["Items"].Items().size(), 1u);
    Done(game.Get<IExchangeApi>().RequestGift({.Currency = "Heart"}));
    Done(game.Get<IChatApi>().SendMessage({.userId = IdOf(game), .content = "hello"}));
    Pass(20);
    EXPECT_EQ(game.Get<UserInventory>().Items.size(), 1u);
    EXPECT_EQ(Await(game.Get<IChatApi>().LoadChatHistory(50)).messages.size(), 2u);

    Time.Set(Time.Utc() + std::chrono::hours(24 * 400));  // the request has long expired, but was helped in its time
    Pass(1);
    EXPECT_EQ(Json::Parse(Inside->CallAs(IdOf(game), "inventory_get"))["Items"].Members().size(), 5u);

    for (const int days : {0, 1, 1, 1, 1, 1, -404})  // the clock was wrong, and they go on as ever
    {
        if (days < 0) Done(game.Get<IFriendAPI>().AddFriendById(owls.Members[1].Id));
        Time.Set(Time.Utc() + std::chrono::hours(24 * days));
        Done(game.Get<IChatApi>().SendMessage({.userId = IdOf(game), .content = "still there?"}));
        Pass(20);
    }
    EXPECT_EQ(FriendsOf(game, FriendStateType::Friends), 2u);
    const Json requests = Json::Parse(Inside->CallAs(IdOf(game), "exchanges_get"))["Items"];
    EXPECT_LE(requests.Items().back()["CreateTS"].AsWhole(), Time.Utc().time_since_epoch() / std::chrono::seconds(1));
    EXPECT_EQ(Await(game.Get<IChatApi>().LoadChatHistory(50)).messages.size(), 16u);
}

TEST_F(Clients, TheSampleAccountsAreInTheirStatesOnEveryDayOfTwoWeeks)
{
    for (int day = 0; day < 14; day += day < 7 ? 1 : 6)
    {
        SCOPED_TRACE(day);
        Time.Set(Wednesday + std::chrono::hours(25 * day));
        StartServer("member");
        Scope& member = StartGame();
        EXPECT_EQ(member.Get<UserWallet>()["Heart"], 0);
        EXPECT_EQ(member.Get<MyTeam>().Team->MemberCount, 12);
        EXPECT_EQ(member.Get<MyTeam>().Team->Members.size(), 14u);
        EXPECT_EQ(member.Get<ExchangesInbox>().Items.size(), 3u);
        EXPECT_EQ(member.Get<ExchangesInbox>().Items.at(0).DonatedAmount, 1);
        EXPECT_EQ(member.Get<FriendList>().GetAll().size(), 6u);
        EXPECT_EQ(member.Get<UserEventList>().GetActiveByAlias("DailyRewardNew")->CurrentLevelIndex, 6);
        EXPECT_EQ(Await(member.Get<IChatApi>().LoadChatHistory(100)).messages.size(), 59u);
        EXPECT_EQ(Done(member.Get<ITournamentApi>().GetInTeamTournament()).Result.RecordsDto->Records->size(), 11u);
        Done(member.Get<ITournamentApi>().OpenInTeamTournamentChest(0));

        StartServer("leader");
        Scope& leader = StartGame();
        auto& leaders = leader.Get<ITournamentApi>();
        EXPECT_EQ(leader.Get<StoreDefs>().GetDef().DefinitionId(), "store_defs_b");
        auto level = Done(leaders.GetLevelTournament()).Result;
        EXPECT_EQ(RankOf(IdOf(leader), level.RecordsDto), 1);
        EXPECT_EQ(Done(leaders.ClaimLevelTournament(level.Id)).Result.Prize.Rewards.size(), 3u);
        auto chest = Done(leaders.GetInTeamTournament()).Result;
        EXPECT_EQ(Done(leaders.ClaimInTeamTournament(chest.Id)).Result.Prize.Rewards.size(), 1u);
        auto battle = Done(leaders.GetTeamsTournament()).Result;
        EXPECT_EQ(battle.TeamRecords->Records->size(), 10u);
        EXPECT_EQ(battle.TeamRecords->Records->at(1).Name, "Sweet Crew");
        EXPECT_EQ(Done(leaders.ClaimTeamsTournament()).Result.Id, battle.Id);

        StartServer("champion");
        Scope& champion = StartGame();
        auto& champions = champion.Get<ITournamentApi>();
        auto league = Done(champions.GetRoyalLeagueTournament()).Result;
        EXPECT_EQ(RankOf(IdOf(champion), league.RecordsDto), 3);
        EXPECT_EQ(RankOf(IdOf(champion), Done(champions.GetLevelTournament()).Result.RecordsDto), 15);
        EXPECT_TRUE(champion.Get<MyProfile>().Profile()->FindMetaData("Royal_League_Id"));
        Done(champions.ClaimRoyalLeagueTournament(league.Id));
    }
}

// Also when the leader's game has not heard of the member, and asks for the team to be deleted.
TEST_F(Clients, ALeaderWhoLeavesHandsTheTeamToItsMember)
{
    for (const bool hasHeard : {true, false})
    {
        SCOPED_TRACE(hasHeard);
        StartServer();
        Scope &anna = StartGame(), &ben = StartGame();
        std::string team = Done(anna.Get<ITeamsApi>().CreateTeam({"Logo3", "Two of us", "", TeamType::Open})).Result.Id;
        if (hasHeard) Done(anna.Get<ITeamManager>().JoinTeamChat());
        Done(ben.Get<ITeamsApi>().JoinTeam(team));
        Done(ben.Get<ITeamManager>().JoinTeamChat());
        Pass(1);

        EXPECT_EQ(Done(anna.Get<ITeamsApi>().LeaveTeam()).Result, !hasHeard);
        Pass(1);
        const std::vector<TeamMember>& members = ben.Get<MyTeam>().Team->Members;  // as the channel has reported them
        ASSERT_EQ(members.size(), 1u);
        EXPECT_EQ(members[0].Role, TeamRole::Leader);
    }
}

TEST_F(Clients, APlayerGoesOnWhereTheirOtherDeviceEnded)
{
    SetUpPhoneAndTablet();
    Scope& phone = StartGame("phone");
    phone.Get<MergeGridData>().SetItemUnlocked("Episode1", "MP3");
    Done(phone.Get<IStorageApi>().Set(phone.Get<MergeGridData>(), true));
    Done(phone.Get<IBankApi>().Source(BankItem{"CurrentStar", 100}));
    Done(phone.Get<IEventsApi>().Skip({"Chest", 0, "open1"}));
    Pass(1);
    Games.clear();

    Scope& tablet = StartGame("tablet");
    Pass(1);
    EXPECT_TRUE(tablet.Get<MergeGridData>().IsItemUnlocked("MP3"));
    EXPECT_EQ(tablet.Get<UserEventList>().GetActive("Chest")->CurrentLevelIndex, 1);
}

// Both games run on. The tablet lay in the background, and the network is back only a while after the player.
TEST_F(Clients, AReturningPlayerGoesOnWhereTheirOtherDeviceIs)
{
    SetUpPhoneAndTablet();
    Scope &phone = StartGame("phone"), &tablet = StartGame("tablet");
    phone.Get<MergeGridData>().SetItemUnlocked("Episode1", "MP3");
    Done(phone.Get<IStorageApi>().Set(phone.Get<MergeGridData>(), true));
    Done(phone.Get<IBankApi>().Source(BankItem{"Gem", 7}));
    Pass(1);

    tablet.Get<Web>().IsUnplugged = true;
    tablet.Get<Topic<AppResumed>>().Publish();
    Pass(1);
    tablet.Get<Web>().IsUnplugged = false;
    Pass(2 * OfflineDataValidator::RetryPause);
    EXPECT_TRUE(tablet.Get<MergeGridData>().IsItemUnlocked("MP3"));
    EXPECT_EQ(tablet.Get<UserWallet>()["Gem"], phone.Get<UserWallet>()["Gem"]);

    Done(phone.Get<IBankApi>().Source(BankItem{"Gem", 7}));
    Pass(301);
    EXPECT_EQ(tablet.Get<UserWallet>()["Gem"], phone.Get<UserWallet>()["Gem"]) << "its window was never hidden";
}

// Neither device hears of the other before both have claimed.
TEST_F(Clients, AnItemThatIsMergedAndClaimedOnBothDevicesIsPaidOnce)
{
    SetUpPhoneAndTablet();
    for (const char* device : {"phone", "tablet"})
    {
        Scope& game = StartGame(device);
        game.Get<Web>().IsUnplugged = true;
        auto& board = game.Get<MergeGridData>();
        board.AddClaimedPrize("Episode1", "MP3");
        Done(game.Get<IStorageApi>().Set(board, true));
        Done(game.Get<IBankApi>().Sink(BankItemsDTO(BankItem{"Coin", 100}).RecordedIn(board)));
        Done(game.Get<IBankApi>().Source(BankItemsDTO(BankItem{"Gem", 1}).RecordedIn(board)));
        Done(game.Get<IBankApi>().Source(BankItem{"Key", 1}));
    }
    for (const OwnedScope& game : Games) game->Get<Web>().IsUnplugged = false;
    Pass(2 * OfflineDataValidator::RetryPause);
    SyncUserWallet wallet;
    FromJson(wallet, Inside->CallAs(IdOf(*Games[0]), "wallet_get"));
    EXPECT_EQ(wallet["Coin"], 900);
    EXPECT_EQ(wallet["Gem"], 1);
    EXPECT_EQ(wallet["Key"], 2);
}

// The damaged board is read anew and is the tablet's by then; what waits on the phone was based on an older one.
TEST_F(Clients, AWriteThatWaitsBesideADamagedFileGivesWayToo)
{
    SetUpPhoneAndTablet();
    auto claim = [](Scope& game) {
        auto& board = game.Get<MergeGridData>();
        board.AddClaimedPrize("Episode1", "MP1");
        game.Get<IStorageApi>().Set(board, true).Forget();
        game.Get<IBankApi>().Source(BankItemsDTO(BankItem{"Gem", 1}).RecordedIn(board)).Forget();
    };
    Scope& phone = StartGame("phone");
    phone.Get<Web>().IsUnplugged = true;
    claim(phone);
    const Path file = phone.Get<ObjectCache>().GetFilePath("MergeGridData");
    Pass(1);
    Games.clear();
    for (const char* name : {"", ".previous"}) std::filesystem::remove(Path(file) += name);

    Scope& tablet = StartGame("tablet");
    claim(tablet);
    Done(tablet.Get<IStorageApi>().Set(tablet.Get<MergeGridData>(), true));
    Pass(1);
    StartGame("phone");
    Pass(2 * OfflineDataValidator::RetryPause);
    SyncUserWallet wallet;
    FromJson(wallet, Inside->CallAs(IdOf(tablet), "wallet_get"));
    EXPECT_EQ(wallet["Gem"], 1);
}

// In an online build each change is a call of its own, and those that fail are repeated.
TEST_F(Clients, QuickChangesOfADocumentReachASlowServerInTheirOrder)
{
    using Failure = Server::InProcessServer::Failure;
    constexpr int Moves = 40;
    Network.OfflineFirst = false;
    StartServer();
    Scope& game = StartGame();
    Inside->MostPollsToAnswer = 40;
    auto& board = game.Get<MergeGridData>();
    for (int move = 0; move < Moves; ++move)
    {
        if (move % 4 == 0) Inside->FailNext("set_merge_data", move % 8 ? Failure::ServerError : Failure::AnswerLost);
        board.SetItemUnlocked("Episode1", std::to_string(move));
        game.Get<IStorageApi>().Set(board, true).Forget();
        Pass(0.1);
        ASSERT_EQ(board.GetEpisodeUnlockedItems("Episode1")->size(), size_t(move + 1));
    }
    Pass(60);
    EXPECT_EQ(game.Get<Connection>().CountUnanswered(), 0);
    EXPECT_EQ(Json::Parse(Inside->CallAs(IdOf(game), "get_merge_data"))["Value"].Text(), ToJson(board));
}

TEST_F(Clients, APrizeThatAnotherDeviceHasClaimedIsNotPaidAgainInAnOnlineBuild)
{
    Network.OfflineFirst = false;
    SetUpPhoneAndTablet();
    for (const char* device : {"phone", "tablet"}) StartGame(device);
    for (const OwnedScope& game : Games)
    {
        auto& board = game->Get<MergeGridData>();
        for (const char* item : {"MP1", "MP2"})
        {
            board.AddClaimedPrize("Episode1", item);
            game->Get<IStorageApi>().Set(board, true).Forget();
            game->Get<IBankApi>().Source(BankItemsDTO(BankItem{"Gem", 1}).RecordedIn(board)).Forget();
        }
        EXPECT_EQ(game->Get<UserWallet>()["Gem"], 2) << "as long as nothing is known of the other device";
        Pass(5);
        EXPECT_EQ(game->Get<UserWallet>()["Gem"], 2);
        EXPECT_EQ(game->Get<Connection>().CountUnanswered(), 0);
    }
}

TEST_F(Clients, APrizeIsNotLostWithTheCallOnWhichItDepends)
{
    Network.OfflineFirst = false;
    StartServer();
    Scope& game = StartGame();
    auto& bank = game.Get<IBankApi>();
    Inside->FailNext("generic_source", Server::InProcessServer::Failure::NoAnswer, 2);
    SetAmount(bank, game.Get<UserWallet>(), "LoginTs", 476000).Forget();
    bank.Source(BankItemsDTO(BankItem{"Gem", 50}).OnlyWhile("LoginTs", 476000)).Forget();
    Pass(30);
    EXPECT_EQ(game.Get<UserWallet>()["Gem"], 50);
}

TEST_F(Clients, APriceIsAskedForOnlyOnceTheServerHasWhatPaysIt)
{
    Network.OfflineFirst = false;
    SetUpPhoneAndTablet();
    Scope& game = StartGame("phone");
    Inside->Hold("generic_source");
    game.Get<IBankApi>().Source(BankItem{"Gem", 1}).Forget();
    game.Get<IBankApi>().Source(BankItem{"CurrentStar", 100}).Forget();
    const Task<PrizesResponse> opening = game.Get<IEventsApi>().Skip({"Chest", 0, "open1"});
    Pass(1);
    Inside->Release("generic_source");
    Done(opening);
}

// Whoever opens the chest has the counters leave its prizes out from then on. So they must neither run ahead nor go
// back.
TEST_F(Clients, AnEventsPrizesComeWithItsAnswerAndNoReadTellsOfThemBefore)
{
    Network.OfflineFirst = false;
    SetUpPhoneAndTablet();
    Scope& game = StartGame("phone");
    const UserWallet& wallet = game.Get<UserWallet>();
    Done(game.Get<IBankApi>().Source(BankItem{"CurrentStar", 100}));
    Pass(1);
    const int coins = wallet["Coin"];

    Inside->Hold("events_skip_mission");
    const Task<PrizesResponse> opening = game.Get<IEventsApi>().Skip({"Chest", 0, "open1"});
    Pass(1);
    game.Get<Topic<NeedWalletUpdate>>().Publish();
    Pass(1);
    EXPECT_EQ(wallet["Coin"], coins);

    Inside->Hold("wallet_get");
    Inside->Release("events_skip_mission");
    Done(opening);
    EXPECT_EQ(wallet["Coin"], coins + 250);

    Inside->Release("wallet_get");
    Pass(1);
    EXPECT_EQ(wallet["Coin"], coins + 250);
    EXPECT_LT(wallet["CurrentStar"], 100);  // the price is taken by the server only
}

TEST_F(Clients, WhatIsReadDuringARefusedClaimIsShownAfterIt)
{
    Network.OfflineFirst = false;
    SetUpPhoneAndTablet();
    Scope &phone = StartGame("phone"), &tablet = StartGame("tablet");
    const UserWallet& wallet = phone.Get<UserWallet>();
    const int coins = wallet["Coin"];

    Inside->Hold("events_skip_mission");
    const auto opening = Caught(phone.Get<IEventsApi>().Skip({"Chest", 0, "open1"}));  // without a star
    Done(tablet.Get<IBankApi>().Source(BankItem{"Coin", 10}));
    phone.Get<Topic<NeedWalletUpdate>>().Publish();
    Pass(1);
    Inside->Release("events_skip_mission");
    EXPECT_TRUE(Await(opening).IsFault());
    Pass(1);
    EXPECT_EQ(wallet["Coin"], coins + 10);
}

TEST_F(Clients, APriceDoesNotOvertakeThePrizeThatPaysItWhenOneCallIsLost)
{
    using Failure = Server::InProcessServer::Failure;
    Network.OfflineFirst = false;
    StartServer();
    Scope& game = StartGame();
    for (const Failure failure : {Failure::ServerError, Failure::AnswerLost})
    {
        Inside->FailNext("generic_source", failure);
        game.Get<IBankApi>().Source(BankItem{"Penny", 5}).Forget();
        Done(game.Get<IBankApi>().Sink(BankItem{"Penny", 5}));
        EXPECT_EQ(game.Get<UserWallet>()["Penny"], 0);
    }
}

// An open merge board looks for a newer one whenever the wallet is announced, and saves nothing until then.
TEST_F(Clients, AMergeBoardThatGivesWayToTheOtherDevicesIsAnnouncedAtOnce)
{
    SetUpPhoneAndTablet();
    Scope &phone = StartGame("phone"), &tablet = StartGame("tablet");
    phone.Get<MergeGridData>().SetItemUnlocked("Episode1", "MP3");
    for (int move = 0; move < 3; ++move) Done(phone.Get<IStorageApi>().Set(phone.Get<MergeGridData>(), true));
    Pass(1);

    bool isShown = false;
    tablet.Get<Topic<DoneWalletUpdate>>().Subscribe(
        {}, [&](const DoneWalletUpdate&) { isShown = tablet.Get<MergeGridData>().IsItemUnlocked("MP3"); });
    Done(tablet.Get<IStorageApi>().Set(tablet.Get<MergeGridData>(), true));
    Pass(1);
    EXPECT_TRUE(isShown);
}

TEST_F(Clients, StartingOverHoldsForTheOtherDeviceToo)
{
    SetUpPhoneAndTablet();
    Scope &phone = StartGame("phone"), &tablet = StartGame("tablet");
    tablet.Get<MergeGridData>().SetItemUnlocked("Episode1", "MP3");
    Done(tablet.Get<IStorageApi>().Set(tablet.Get<MergeGridData>(), true));
    Pass(1);
    Done(phone.Get<IBankApi>().ResetProgress());
    Done(tablet.Get<IRecordApi>().AddRecord({BankItem{"Level", 1}, {{"level", "7"}}}));
    for (int move = 0; move < 3; ++move) Done(tablet.Get<IStorageApi>().Set(tablet.Get<MergeGridData>(), true));
    tablet.Get<Topic<AppResumed>>().Publish();
    Pass(1);
    EXPECT_EQ(tablet.Get<UserWallet>()["Level"], 0) << "a level of the old game is none of the new one";
    EXPECT_FALSE(tablet.Get<MergeGridData>().IsItemUnlocked("MP3"));
    Done(tablet.Get<IStorageApi>().Set(tablet.Get<MergeGridData>(), true));
    Pass(1);
    EXPECT_EQ(Inside->CallAs(IdOf(phone), "get_merge_data").find("MP3"), std::string::npos);
}

// The second one must not pass over a level, and its coins stay.
TEST_F(Clients, ALevelWonOnBothDevicesIsWonOnce)
{
    SetUpPhoneAndTablet();
    const int coins = StartGame("phone").Get<UserWallet>()["Coin"];
    Games.clear();
    auto winTwoOffline = [&](const char* device) {
        Scope& game = StartGame(device);
        game.Get<Web>().IsUnplugged = true;
        for (const char* level : {"0", "1"})
            Done(game.Get<IRecordApi>().AddRecord({{{"Level", 1}, {"Coin", 5}}, {{"level", level}}}));
        Pass(1);
    };
    winTwoOffline("phone");
    winTwoOffline("tablet");
    for (const OwnedScope& game : Games)
    {
        game->Get<Web>().IsUnplugged = false;
        Pass(2 * OfflineDataValidator::RetryPause);
    }
    SyncUserWallet wallet;
    FromJson(wallet, Inside->CallAs(IdOf(*Games[0]), "wallet_get"));
    EXPECT_EQ(wallet["Level"], 2);
    EXPECT_EQ(wallet["Coin"], coins + 20);

    // The tablet may also hear of the phone's win in the middle of the same level.
    Scope& tablet = *Games[1];
    ASSERT_EQ(tablet.Get<UserWallet>()["Level"], 2);
    Done(tablet.Get<IRecordApi>().AddRecord({BankItem{"Level", 1}, {{"level", "1"}}}));
    EXPECT_EQ(tablet.Get<UserWallet>()["Level"], 2);

    const BankMeta firstWarmUp{{"level", "0"}, {"tutorial_level", "0"}};
    for (const OwnedScope& game : Games)
        Done(game->Get<IRecordApi>().AddRecord({BankItem{"TutorialLevel", 1}, firstWarmUp}));
    Pass(1);
    FromJson(wallet, Inside->CallAs(IdOf(tablet), "wallet_get"));
    EXPECT_EQ(wallet["TutorialLevel"], 1);
}

TEST_F(Clients, ASlowAnswerWithTheWalletCountsAlsoWhileTheHeartsAreFull)
{
    StartServer();
    Scope& game = StartGame();
    Pass(1);
    auto& validator = game.Get<OfflineDataValidator>();
    Inside->Hold("wallet_get");
    validator.SyncAgain();
    Pass(1);
    Inside->Release("wallet_get");
    Pass(0.1);
    EXPECT_TRUE(validator.IsDone());
}

TEST_F(Clients, AGuestGetsTheirNameAlsoWhenItIsLostAtFirst)
{
    StartServer();
    Inside->FailNext("users_get_profile", Server::InProcessServer::Failure::ServerError, 2);
    const MyProfile& profile = StartGame().Get<MyProfile>();
    EXPECT_TRUE(profile.IsGuestProfile());
    Pass(20);
    EXPECT_FALSE(profile.IsGuestProfile());
}
