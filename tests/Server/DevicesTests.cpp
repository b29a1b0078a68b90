#include "Engine/Data/Random.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Server/ClientWorld.h"

// One player with a phone and a tablet, whose networks come and go. For a long run:
// Server.Tests --gtest_filter=Devices.* --gtest_shuffle --gtest_repeat=100
struct Devices : ClientWorld
{
    using Failure = Server::InProcessServer::Failure;
    static constexpr const char* Names[] = {"phone", "tablet"};

    Random Dice{GTEST_FLAG_GET(shuffle) ? uint64_t(testing::UnitTest::GetInstance()->random_seed()) : 1};

    void Restart(size_t device)
    {
        Games[device] = {};
        StartGame(Names[device]);
        std::swap(Games[device], Games.back());
        Games.pop_back();
    }

    static void Win(Scope& game)
    {
        const BankMeta meta{{"level", std::to_string(game.Get<UserWallet>()["Level"])}};
        game.Get<IRecordApi>().AddRecord({{{"Level", 1}, {"Coin", 3}, {"CurrentStar", 6}}, meta}).Forget();
        game.Get<IStorageApi>().Set(game.Get<MergeGridData>(), true).Forget();
    }
    static void Buy(Scope& game)
    {
        game.Get<IBankApi>().Exchange(BankItem{"Coin", 300}, BankItem{"Rocket", 1}).Forget();
    }
    static void OpenChest(Scope& game)
    {
        const UserEvent* chest = game.Get<UserEventList>().GetActive("Chest");
        if (!chest || game.Get<UserWallet>()["CurrentStar"] < 8) return;
        Caught(game.Get<IEventsApi>().Skip({"Chest", chest->CurrentLevelIndex, chest->Missions.at(0).Id})).Forget();
    }
    void LoseAnswers()
    {
        for (const char* name : {"records_add", "events_skip_mission", "events_get_all", "wallet_get"})
            if (Dice.Chance(0.3f))
                Inside->FailNext(name, Dice.Chance(0.5f) ? Failure::AnswerLost : Failure::ServerError);
    }
    void Play(size_t device)
    {
        Scope& game = *Games[device];
        switch (Dice.Next(0, 8))
        {
        case 0:
        case 1: return Win(game);
        case 2: return Buy(game);
        case 3:
        case 4: return OpenChest(game);
        case 5: return LoseAnswers();
        case 6: return Restart(device);
        default: game.Get<Web>().IsUnplugged = !game.Get<Web>().IsUnplugged;
        }
    }
};

TEST_F(Devices, OfOneAccountEndAsTheServerWhateverBothDid)
{
    SetUpPhoneAndTablet();
    for (const char* name : Names) StartGame(name);
    for (int step = 0; step < 200; ++step)
    {
        Play(size_t(Dice.Next(0, 2)));
        Pass(Dice.Chance(0.1f) ? 10 : 0.05);
    }

    for (const OwnedScope& game : Games) game->Get<Web>().IsUnplugged = false;
    Pass(600);
    for (size_t device : {0, 1}) Restart(device);
    Pass(60);
    SyncUserWallet wallet;
    FromJson(wallet, Inside->CallAs(IdOf(*Games[0]), "wallet_get"));
    for (const OwnedScope& game : Games)
    {
        EXPECT_TRUE(game->Get<OfflineDataValidator>().IsDone());
        EXPECT_EQ(game->Get<UserWallet>().Wallet().ToString(), wallet.Wallet.ToString());
        EXPECT_EQ(ToJson(game->Get<UserEventList>()), Inside->CallAs(IdOf(*game), "events_get_all"));
        EXPECT_EQ(game->Get<MergeGridData>().VersionNo, Games[0]->Get<MergeGridData>().VersionNo);
    }
}
