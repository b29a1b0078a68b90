/*
 * Lets two devices of one account act at random under lost answers, cut networks, wrong clocks and
 * kills, then checks that both agree with the server and that the sums come out. Act draws one
 * deed or mishap, mostly without waiting for the answer, so that calls of both devices overlap.
 * ComeTogether then removes the disturbances and waits for the queues to empty. The counters Wins
 * and Rests note what the player did, and the final sums compare the wallet with them.
 */
#include "Engine/Data/Random.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Server/ClientWorld.h"

// One player with a phone and a tablet, whose networks come and go, whose clocks jump, and which are killed at any
// moment. What is earned and spent here has currencies of its own, so that the sums must come out in the end.
// For a long run: Server.Tests --gtest_filter=*Devices* --gtest_shuffle --gtest_repeat=100
struct Devices : ClientWorld, testing::WithParamInterface<bool>
{
    using Failure = Server::InProcessServer::Failure;
    // The position of a name is also that of its game in Games and has to stay so through a
    // restart.
    static constexpr const char* Names[] = {"phone", "tablet"};
    static constexpr const char *Episode = "Episode1", *Followed = "FollowInsta";
    static constexpr int Wage = 3, ToyPrice = 10, FirstEggs = 20, RestMinutes = 10;

    Random Dice{GTEST_FLAG_GET(shuffle) ? uint64_t(testing::UnitTest::GetInstance()->random_seed()) : 1};
    int Wins = 0, Rests = 0;

    void SetUp() override
    {
        // The build is chosen before any game starts, because StartGame hands these settings to
        // the game and waits differently for an online build.
        Network.OfflineFirst = GetParam();
        SetUpPhoneAndTablet();
        for (const char* name : Names)
        {
            // This creates the device's clock, which must exist before its game opens.
            OwnClocks[name].Set(Time.Utc());
            StartGame(name);
        }
        Done(Games[0]->Get<IBankApi>().Source(BankItem{"Egg", FirstEggs}));
        Pass(1);
    }

    // ---- what the player does ----

    void Win(Scope& game)
    {
        const BankMeta meta{{"level", std::to_string(game.Get<UserWallet>()["Level"])}};
        game.Get<IRecordApi>()
            .AddRecord({{{"Level", 1}, {"CurrentStar", 6}, {"Penny", Wage}, {"Egg", 1}}, meta})
            .Forget();
        // Counted at once, whether or not the answer ever comes: the win has to reach the server
        // in the end, and exactly once.
        ++Wins;
    }
    static void BuyToy(Scope& game)
    {
        // The balance is not checked, so the exchange may be refused. The sum survives that: 4
        // wins earn 12 pennies, and with one toy 2 are left, 2 + 10 * 1 = 12.
        Caught(game.Get<IBankApi>().Exchange(BankItem{"Penny", ToyPrice}, BankItem{"Toy", 1})).Forget();
    }
    static void OpenChest(Scope& game)
    {
        const UserEvent* chest = game.Get<UserEventList>().GetActive("Chest");
        // Stars come 6 to a win, so the 8 take a second win. This looks at the device's own
        // wallet, which may lag behind the other device; hence the skip can still fail and is
        // caught.
        if (!chest || game.Get<UserWallet>()["CurrentStar"] < 8) return;
        Caught(game.Get<IEventsApi>().Skip({"Chest", chest->CurrentLevelIndex, chest->Missions.at(0).Id})).Forget();
    }
    static void Follow(Scope& game)
    {
        // This check sees only what the device knows. The other one may have followed already, so
        // the grant itself also carries the condition that the count is still 0.
        if (game.Get<UserWallet>()[Followed] > 0) return;
        BankItemsDTO gift({{"Gift", 1}, {Followed, 1}});
        game.Get<IBankApi>().Source(gift.OnlyWhile(Followed, 0)).Forget();
    }

    void Rest(Scope& game)
    {
        Caught(game.Get<IBankApi>().Sink(BankItem{"Heart", 3})).Forget();
        // Granted and counted also when the hearts above were too few, since the two calls do not
        // depend on each other.
        game.Get<IBankApi>().Source(BankItem{"InfiniteX2", RestMinutes}).Forget();
        ++Rests;
    }

    // Each egg becomes an item of the merge board, and each item pays a pearl once.
    static const std::vector<UnlockedItem>& ItemsOf(MergeGridData& board)
    {
        // Static, because the function returns a reference and a board without the episode has no
        // list to refer to.
        static const std::vector<UnlockedItem> None;
        const auto* items = board.GetEpisodeUnlockedItems(Episode);
        return items ? *items : None;
    }
    static void Merge(Scope& game)
    {
        auto& board = game.Get<MergeGridData>();
        if (game.Get<UserWallet>()["Egg"] < 1) return;
        // The name follows from the number of items. Two devices that both know 5 items therefore
        // unlock the same Item5, and the sink, recorded in the board, must then cost one egg and
        // not two.
        board.SetItemUnlocked(Episode, "Item" + std::to_string(ItemsOf(board).size()));
        game.Get<IStorageApi>().Set(board, true).Forget();
        game.Get<IBankApi>().Sink(BankItemsDTO(BankItem{"Egg", 1}).RecordedIn(board)).Forget();
    }
    static void ClaimPearl(Scope& game)
    {
        auto& board = game.Get<MergeGridData>();
        const auto waiting = std::ranges::find(ItemsOf(board), false, &UnlockedItem::Claimed);
        if (waiting == ItemsOf(board).end()) return;
        // The id is copied before the call, which changes the board that the found item belongs
        // to.
        board.AddClaimedPrize(Episode, std::string(waiting->Id));
        game.Get<IStorageApi>().Set(board, true).Forget();
        game.Get<IBankApi>().Source(BankItemsDTO(BankItem{"Pearl", 1}).RecordedIn(board)).Forget();
    }

    // ---- what happens to the devices ----

    void Restart(size_t device, bool isKilled)
    {
        const Path folder = Folder.Path() / Names[device], kept = Folder.Path() / "kept";
        // A killed game does not get to save on closing. The folder is copied while the game still
        // runs, and after closing the copy takes its place, which undoes whatever was written at
        // the end.
        if (isKilled) std::filesystem::copy(folder, kept, std::filesystem::copy_options::recursive);
        Games[device] = {};
        if (isKilled) std::filesystem::remove_all(folder);
        if (isKilled) std::filesystem::rename(kept, folder);
        StartGame(Names[device]);
        // StartGame appends the new game. The swap brings it to the device's position, and the
        // emptied one is dropped from the end.
        std::swap(Games[device], Games.back());
        Games.pop_back();
    }
    void LoseAndDelayAnswers()
    {
        // Answers may take up to 59 polls, and each of the procedures below has a chance of one in
        // five to fail at its next call.
        Inside->MostPollsToAnswer = Dice.Next(0, 60);
        for (const char* name : {"records_add", "events_skip_mission", "events_get_all", "wallet_get", "generic_sink",
                 "generic_source", "set_merge_data", "get_merge_data"})
            if (Dice.Chance(0.2f))
                Inside->FailNext(name, Dice.Chance(0.5f) ? Failure::AnswerLost : Failure::ServerError);
    }
    void MoveClock(size_t device)
    {
        const std::chrono::minutes jump(Dice.Next(-3000, 3000));
        // Jumps start from the true time and not from the last jump, so they do not add up: a
        // clock is at most 50 hours wrong, and half of the draws set it right.
        OwnClocks[Names[device]].Set(Dice.Chance(0.5f) ? Time.Utc() : Time.Utc() + jump);
    }

    void Act(size_t device)
    {
        Scope& game = *Games[device];
        // Next gives 0 to 16. Repeated cases weigh the deeds, merging most of all, and the default
        // stands for 15 and 16, which pull or restore the plug.
        switch (Dice.Next(0, 17))
        {
        case 0:
        case 1: return Win(game);
        case 2: return BuyToy(game);
        case 3: return OpenChest(game);
        case 4: return Follow(game);
        case 5:
        case 6:
        case 7: return Merge(game);
        case 8:
        case 9: return ClaimPearl(game);
        case 10: return LoseAndDelayAnswers();
        case 11: return MoveClock(device);
        case 12: return Restart(device, false);
        case 13: return Restart(device, true);
        case 14: return Rest(game);
        default: game.Get<Web>().IsUnplugged = !game.Get<Web>().IsUnplugged;
        }
    }
    void ComeTogether()
    {
        // The disturbances end first, as with any of them the queues below might not empty.
        Inside->MostPollsToAnswer = 0;
        Inside->StopFailing();
        for (size_t device : {0, 1})
        {
            OwnClocks[Names[device]].Set(Time.Utc());
            Games[device]->Get<Web>().IsUnplugged = false;
        }
        // Work can wait in two places, in the offline queue and in the connection, and both have
        // to be empty.
        const auto isWaiting = [](const OwnedScope& game) {
            return game->Get<OfflineDataValidator>().ExistAnyPendingRequest() ||
                   game->Get<Connection>().CountUnanswered() > 0;
        };
        // Looks once a minute and stops after 30 minutes of game time; what still waits then shows
        // up in the checks of the test.
        for (int minute = 0; minute < 30 && std::ranges::any_of(Games, isWaiting); ++minute) Pass(60);
        // Started again, each device loads the player's data anew and so learns what the other one
        // has done meanwhile.
        for (size_t device : {0, 1}) Restart(device, false);
        Pass(60);
    }
};

INSTANTIATE_TEST_SUITE_P(Build, Devices, testing::Bool(),
    [](const auto& isOfflineFirst) { return isOfflineFirst.param ? "OfflineFirst" : "Online"; });

TEST_P(Devices, OfOneAccountEndAsTheServerWithNothingLostOrPaidTwice)
{
    for (int step = 0; step < 300; ++step)
    {
        Act(size_t(Dice.Next(0, 2)));
        // Usually 3 frames, so the next deed often meets unanswered calls; one time in ten 600
        // frames, in which the devices can catch up.
        Pass(Dice.Chance(0.1f) ? 10 : 0.05);
    }
    ComeTogether();

    SyncUserWallet wallet;
    // The server is asked directly, past both devices, so its wallet is the measure for them.
    FromJson(wallet, Inside->CallAs(IdOf(*Games[0]), "wallet_get"));
    for (const OwnedScope& game : Games)
    {
        EXPECT_TRUE(game->Get<OfflineDataValidator>().IsDone());
        EXPECT_EQ(game->Get<UserWallet>().Wallet().ToString(), wallet.Wallet.ToString());
        // The stored data are wrapped in an answer; its Value is parsed and written again, so that
        // spacing does not count as a difference.
        EXPECT_EQ(ToJson(game->Get<UserEventList>()), Inside->CallAs(IdOf(*game), "events_get_all"));
        EXPECT_EQ(ToJson(game->Get<MergeGridData>()),
            Json::Parse(Inside->CallAs(IdOf(*game), "get_merge_data"))["Value"].Text());
    }
    // Only an upper bound: 5 rests may add at most 3000 seconds, counted from now, and since they
    // began earlier, less is normal. More would mean that one was paid twice.
    EXPECT_LE(wallet.InfiniteCurrencies.Or("InfiniteX2", 0), UnixSeconds(Time.Utc()) + Rests * RestMinutes * 60);

    const std::vector<UnlockedItem>& items = ItemsOf(Games[0]->Get<MergeGridData>());
    EXPECT_EQ(wallet["Penny"] + ToyPrice * wallet["Toy"], Wage * Wins);
    // Each win lays an egg and each item takes one. With 40 wins and 25 items 35 eggs remain, 35 +
    // 25 = 20 + 40.
    EXPECT_EQ(wallet["Egg"] + int(items.size()), FirstEggs + Wins);
    EXPECT_EQ(wallet["Pearl"], std::ranges::count(items, true, &UnlockedItem::Claimed));
    EXPECT_EQ(wallet["Gift"], wallet[Followed]);
}
