/*
 * Tests a wallet kept on the device: earning and spending, the records of a level, unlimited
 * hearts, hearts that return with time, and a damaged file. Start builds storage, wallet, bank and
 * ticker over a folder on disk, and a second Start plays a restart of the app. Changes go through
 * the bank, and the tests then read the wallet. Pass moves the clock, but the loop must be stepped
 * as well before returning hearts show.
 */
#include "Engine/Base/Log.h"
#include "Engine/Services/Scope.h"
#include "Framework/Network/LocalAutoSourceTicker.h"
#include "Framework/Network/LocalBank.h"
#include "Framework/Network/LocalStorage.h"
#include "Framework/Time/OnlineTime.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace
{
struct LocalBankTests : testing::Test
{
    struct Time
    {
        ::Clock Device;
        // Built from Device, which must therefore stay declared before it.
        OnlineTime Server{Device};
        Time() { Device.Set(UtcTime(std::chrono::seconds(1'000'000))); }
        void Pass(int64_t seconds) { Device.Set(Device.Utc() + std::chrono::seconds(seconds)); }
    };

    // Wiped in SetUp and not afterwards, so the files of a test stay until the next one begins.
    static constexpr const char* Folder = "build/bank-tests";
    FrameLoop Loop;
    OwnedScope Device;
    // This pointer and the two below lead into the scope held by Device and are set anew by each
    // Start.
    UserWallet* Wallet = nullptr;
    LocalBank* Bank = nullptr;
    Time* Clock = nullptr;

    void SetUp() override
    {
        std::filesystem::remove_all(Folder);
        Start();
    }
    void Start()  // with what is on disk
    {
        // The new scope is built before the assignment lets the old one go, so a restart finds
        // what was already on disk and nothing the old scope might save while closing.
        Device = Scope::Open(Loop, [this](Scope& scope) {
            auto& storage = scope.Add<LocalStorage>(scope.Add<Files>(Folder, "assets"));
            auto& def = scope.Add<BankDef>();
            def.Currencies.insert_or_assign("Heart",
                CurrencyDef{
                    .Id = "Heart", .HasMax = true, .MaxCapacity = 5, .IsAutoSource = true, .AutoSourceInterval = 100});
            def.Bundles.insert_or_assign("Chest", BundleDef{});
            Clock = &scope.Add<Time>();
            // The topics must be there before the bank and the ticker fetch them below.
            scope.AddTopics<DoneWalletUpdate, NeedWalletUpdate, SaveOfflineData>();
            Wallet = &scope.Add<UserWallet>();
            // Loaded before the bank and the ticker are built, so they meet the saved amounts.
            storage.Load(*Wallet);
            Bank = &scope.Add<LocalBank>(*Wallet, def, storage, Clock->Server, scope.Get<Topic<DoneWalletUpdate>>());
            scope.Add<LocalAutoSourceTicker>(
                *Wallet, def, scope.Get<Topic<NeedWalletUpdate>>(), scope.Get<Topic<SaveOfflineData>>(), Clock->Server);
        });
    }
    std::string Owned() const
    {
        std::string all;
        for (const auto& [id, amount] : Wallet->Wallet()) all += id + ":" + std::to_string(amount) + " ";
        return all;
    }
};
}  // namespace

TEST_F(LocalBankTests, KeepsEveryChangeWholeOrNotAtAll)
{
    // Forget drops the result, so a refusal shows only in the unchanged wallet. The negative
    // amount is ignored: 100 coins stay, not 70.
    Bank->Source(BankItemsDTO({{"Coin", 100}, {"Row", 2}, {"Coin", -30}})).Forget();
    EXPECT_EQ(Owned(), "Coin:100 Row:2 ");
    Bank->Sink(BankItemsDTO({{"Row", 1}, {"Coin", 60}, {"Coin", 60}})).Forget();  // too much together
    // The coin could be paid but the Chest is not owned, so the coin stays too.
    Bank->Sink(BankItemsDTO({{"Coin", 1}, {"Chest", 1}})).Forget();
    EXPECT_EQ(Owned(), "Coin:100 Row:2 ");
    Bank->Sink(BankItemsDTO({{"Row", 1}, {"Coin", 60}})).Forget();
    EXPECT_EQ(Owned(), "Coin:40 Row:1 ");
    Start();  // killed without a word
    EXPECT_EQ(Owned(), "Coin:40 Row:1 ");
}

TEST_F(LocalBankTests, CountsWhatALevelEarned)
{
    Bank->AddRecord(BankItemsDTO({{"Crown", 1}, {"Coin", 5}})).Forget();
    Bank->AddRecord(BankItemsDTO(BankItem{"Crown", 1})).Forget();
    EXPECT_EQ(Owned(), "Crown:2 Coin:5 ");
    Bank->AddRecord(BankItemsDTO({{"Level", 1}, {"Coin", 20}})).Forget();  // crowns begin anew
    EXPECT_EQ((*Wallet)["Crown"], 0);
    EXPECT_EQ((*Wallet)["Coin"], 25);
    EXPECT_EQ((*Wallet)["Level"], 1);
}

TEST_F(LocalBankTests, UnlimitedHeartsCostNothing)
{
    Bank->Source(BankItemsDTO({"InfiniteHeart", 10})).Forget();  // minutes
    EXPECT_EQ(GetHeart(*Wallet), 5);
    Bank->Sink(BankItemsDTO({"Heart", 1})).Forget();
    EXPECT_EQ(GetHeart(*Wallet), 5);
    // The 600 seconds are the full 10 minutes, so the next heart is paid for again.
    Clock->Pass(600);
    Bank->Sink(BankItemsDTO({"Heart", 1})).Forget();
    EXPECT_EQ(GetHeart(*Wallet), 4);
}

TEST_F(LocalBankTests, HeartsComeBackWithTime)
{
    auto pass = [this](int64_t seconds) {
        Clock->Pass(seconds);
        // Half a second of frames lets the ticker notice the new time.
        for (int i = 0; i < 30; ++i) Loop.Step(1.0 / 60);
        return GetHeart(*Wallet);
    };
    EXPECT_EQ(pass(0), 5);  // a new wallet is full
    Bank->Sink(BankItemsDTO({"Heart", 4})).Forget();
    EXPECT_EQ(pass(99), 1);
    EXPECT_EQ(pass(1), 2);
    // 350 seconds after the sink, hearts have come at 100, 200 and 300. The next is due at 400, 50
    // seconds away; counting anew from the last look would make it 100.
    EXPECT_EQ(pass(250), 4);
    EXPECT_EQ(GetNextAutoSourceTime(*Wallet, "Heart") - Clock->Server.UtcNowOffset(), 50);  // still on the same grid
    EXPECT_EQ(pass(40'000'000), 5);  // never more, however long the player was away
    Bank->Sink(BankItemsDTO({"Heart", 4})).Forget();
    // Seen from the earlier clock, the next heart would be due some 30,000,000 seconds ahead. The
    // wait must shrink to one interval, so that 100 seconds bring a heart.
    EXPECT_EQ(pass(-30'000'000), 1);  // the clock was wrong until now
    EXPECT_EQ(pass(100), 2);
}

TEST_F(LocalBankTests, KeepsADamagedWalletAside)
{
    Bank->Source(BankItemsDTO({"Coin", 100})).Forget();
    Path file = Path(Folder) / "player" / "wallet_get.json";
    // resize_file throws on a missing file, so the test stops here if the wallet was never saved.
    ASSERT_TRUE(std::filesystem::exists(file));
    std::filesystem::resize_file(file, 5);
    LogWatch log;
    Log::Off();
    Start();
    EXPECT_EQ(Owned(), "");
    // Kept under another name, where the next save of the empty wallet cannot overwrite it.
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".damaged"));
    EXPECT_EQ(log.Lines.size(), 1u);
}
