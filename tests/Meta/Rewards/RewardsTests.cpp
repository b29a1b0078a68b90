#include "Common/Level/LevelResults.h"
#include "Common/Look/IdleMotions.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/MenuWorld.h"
#include "Common/Menu/MiniGameResults.h"
#include "Common/Menu/UnseenPrizes.h"
#include "Common/Menu/Widgets/WalletCounter.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Engine/Motion/Motions.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Rewards/Chest/TournamentChestDialog.h"
#include "Meta/Rewards/Chest/TournamentChestItem.h"
#include "Meta/Rewards/Chest/TournamentGiftItem.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"
#include "Meta/Rewards/CoinTemplate.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/Items/GameRewardItem.h"
#include "Meta/Rewards/MergePrizeRewards.h"
#include "Meta/Rewards/PrizesToCome.h"
#include "Meta/Rewards/ResultRewards.h"
#include "Meta/Rewards/Rewards.h"

struct Rewards : MenuWorld
{
    using Ids = std::vector<std::string>;

    Ref<WalletCounter> Coins;
    std::vector<int> Counted;  // what the coin counter has shown
    double LastCounted = 0;    // game seconds
    Ids Landed;                // each id once for a run of its kind

    void SetUp() override
    {
        MenuWorld::SetUp();
        RewardsFeature.AddToMenu(*Menu, *Dialogs);
        Wallet().Set("Coin", 1000);
        Coins = Copy("menu/coin-counter").Get<WalletCounter>();
        Coins->Changed.Subscribe(Menu->Closing(), [this](int shown) {
            Counted.push_back(shown);
            LastCounted = Coins->Owner().Loop().Time();
        });
        Get<Topic<RewardFlight>>().Subscribe(Menu->Closing(), [this](const RewardFlight& flight) {
            if (flight.Step == RewardFlight::Phase::Arrive && std::ranges::count(Landed, flight.Id) == 0)
                Landed.push_back(flight.Id);
        });
    }

    GameRewardAnimations& Animations() { return Menu->Get<GameRewardAnimations>(); }
    ResultRewards& Results() { return Menu->Get<ResultRewards>(); }

    void Win(int level, std::vector<BankItem> prizes)
    {
        Wallet().Set("Level", level);
        Get<LevelResults>() = {.HasResult = true, .Win = true, .Results = std::move(prizes)};
        Landed.clear();
    }
    void TapChest()
    {
        Step(90);
        Click(Find<TournamentChestDialog>()->Owner(), "Next");
    }
};

TEST_F(Rewards, CoinsRaiseTheCounterStepByStepToTheWallet)
{
    std::vector<int> byFives;
    for (int shown = 900; shown <= 1000; shown += 5) byFives.push_back(shown);
    const std::pair<int, std::vector<int>> cases[] = {{100, byFives}, {2, {998, 1000}}, {1, {999, 1000}}, {0, {}}};

    for (const auto& [amount, counted] : cases)
    {
        Counted.clear();
        Wait(Animations().SpawnCoins(amount));
        EXPECT_EQ(Counted, counted) << amount;
        EXPECT_FALSE(Coins->IsHeldBack());
        EXPECT_FALSE(Find<CoinTemplate>());
    }
}

TEST_F(Rewards, CoinsThatAreHeldBackEarlyAreNotHeldBackTwice)
{
    Animations().StartCoinAnim(250);
    EXPECT_EQ(Coins->Shown(), 750);
    Wait(Animations().SpawnChestCoins(250, true));
    EXPECT_EQ(std::ranges::min(Counted), 750);
    EXPECT_EQ(Coins->Shown(), 1000);
}

TEST_F(Rewards, SwarmsThatOverlapNeverCountBeyondTheWallet)
{
    const Task<> first = Animations().SpawnCoins(300);
    Step(55);
    Wait(Animations().SpawnChestCoins(100, true));

    EXPECT_EQ(std::ranges::max(Counted), 1000);
    EXPECT_EQ(std::ranges::count(Counted, 1000), 1);
    EXPECT_EQ(Coins->Shown(), 1000);
}

TEST_F(Rewards, AFlightThatIsCutOffLeavesTheCounterAtTheWallet)
{
    CancelSource stop;
    const std::function<void()> cuts[] = {
        [&] { stop.Cancel(); }, [&] { Get<Motions>().KillAll(); }, [&] { Animations().Owner().DestroyNow(); }};
    for (const auto& cut : cuts)
    {
        stop.Renew();
        Win(3, {{"Coin", 500}, {"CurrentStar", 2}, {"Egg", 5}});
        Results().PreparePrize();
        const Task<> flights = Results().ShowLevelResults(stop.Token());
        ASSERT_TRUE(StepUntil([&] { return Coins->Shown() > 500; }));
        cut();

        ASSERT_TRUE(StepUntil([&] { return !flights.IsPending(); }));
        Step(2);
        EXPECT_EQ(Coins->Shown(), 1000);
        EXPECT_FALSE(Coins->IsHeldBack());
        EXPECT_FALSE(Find<CoinTemplate>());
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(Rewards, AWonLevelsPrizesFlyInOrderToWhatIsUnlocked)
{
    const std::vector<BankItem> prizes{
        {"GreenCol", 36}, {"Egg", 5}, {"Crown", 1}, {"CurrentStar", 2}, {"Coin", 40}, {"Coin", 900}};
    const int last = Get<LevelsData>().LevelCount();
    const std::tuple<int, bool, Ids> cases[] = {
        {3, false, {"Coin", "CurrentStar", "Egg", "BookOfTreasure"}},
        {28, false, {"Coin", "CurrentStar", "Star", "Egg", "BookOfTreasure"}},
        {28, true, {"Coin", "Star", "Book", "Pot", "Key", "Egg", "BookOfTreasure"}},
        {last, true, {"Coin", "Star", "Book", "Pot", "Key", "Crown", "Egg", "BookOfTreasure"}},
    };
    for (const auto& [level, isAllOpen, landed] : cases)
    {
        Get<MenuState>() = {isAllOpen, isAllOpen, isAllOpen, isAllOpen};
        if (isAllOpen) Get<PlayerPrefsPro>().SetInt("MadnessUnlocked", 1);
        Win(level, prizes);
        Results().PreparePrize();
        EXPECT_EQ(Coins->Shown(), 960);
        Wait(Results().ExecuteTask());
        EXPECT_EQ(Landed, landed) << level;
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(Rewards, AMiniGamesPrizesFlyOnceAndWaitForTheirCounters)
{
    Get<MiniGameResults>() = {true, {{"Coin", 40}, {"Rocket", 1}}};
    Completion<> counting(CancelToken{});
    Get<Topic<RewardFlight>>().Subscribe(Menu->Closing(), [&](const RewardFlight& flight) {
        if (flight.WaitFor && flight.Id == "GreenCol") flight.WaitFor->push_back(counting.Wait());
    });

    const Task<> flights = Results().ExecuteTask();
    Step(300);
    EXPECT_EQ(Landed, (Ids{"Coin", "Rocket"}));
    EXPECT_TRUE(flights.IsPending());
    counting.Set();
    Wait(flights);
    EXPECT_FALSE(Results().ExecuteTask().IsPending());
}

TEST_F(Rewards, EveryListedPrizeHasAnIconAndEveryChestOpens)
{
    const Json lists = Get<Assets>().ReadJson("rewards/flights")["components"].Items()[2];
    for (const Json& row : lists["_refDataList"].Items())
        Animations().SpawnRewardItem(row["Name"].AsText(), 2, 4, 2).Forget();
    for (const Json& row : lists["_chestDialogs"].Items())
        Animations().ShowChestDialog(row["Name"].AsText(), {}).Forget();
    Step(180);

    EXPECT_EQ(Landed.size(), lists["_refDataList"].Items().size() - 1) << "all but the star cup, which has no counter";
    EXPECT_EQ(Dialogs->Children().size(), lists["_chestDialogs"].Items().size());
    EXPECT_FALSE(Find<GameRewardItem>());
    EXPECT_EQ(Errors(), "");
}

TEST_F(Rewards, AChestShowsWhatItCanAndLogsTheRestOnce)
{
    for (int i = 0; i < 2; ++i) Wait(Animations().ShowChestDialog("Barrel", {{"Coin", 5}}));
    EXPECT_FALSE(Get<LoadingPanel>().IsRCBlocked());

    Counted.clear();
    for (const auto& prizes : {std::vector<BankItem>{}, {{"Moon", 1}, {"Coin", 250}, {"Moon", 2}, {"Bomb", 2}}})
    {
        const Task<> chest = Animations().ShowChestDialog("WoodChest", prizes);
        EXPECT_EQ(Dialogs->AllInChildren<TournamentChestItem>().size(), prizes.size() / 2);
        TapChest();
        TapChest();
        EXPECT_TRUE(Get<LoadingPanel>().IsRCBlocked());
        Wait(chest);
        EXPECT_GT(Coins->Owner().Loop().Time() - LastCounted, 0.3) << "the next dialog would cover the last coin";
        Step(60);
        EXPECT_FALSE(Get<LoadingPanel>().IsRCBlocked());
        EXPECT_FALSE(Find<TournamentChestDialog>());
    }
    EXPECT_EQ(Landed, (Ids{"Coin", "Bomb"}));
    EXPECT_EQ(Counted.front(), 750);
    EXPECT_TRUE(std::ranges::is_sorted(Counted));
    EXPECT_EQ(Counted.back(), 1000);
    EXPECT_EQ(Errors(), "Cannot find ChestDialog with name: Barrel\nCannot find RewardItem with name: Moon\n");
}

TEST_F(Rewards, AChestThatGoesUnopenedReleasesTheCounter)
{
    Animations().ShowChestDialog("RedChest", {{"Coin", 250}}).Forget();
    EXPECT_EQ(Coins->Shown(), 750);
    Find<TournamentChestDialog>()->Dispose();
    Step(2);
    EXPECT_EQ(Coins->Shown(), 1000);
}

TEST_F(Rewards, CoinsOfLaterPrizesStayOutOfTheCounterUntilTheyLand)
{
    auto& targets = Menu->Get<FlightTargets>();
    {
        const PrizesToCome prizes(targets, std::vector<BankItem>{{"Coin", 400}});
        Wait(Animations().SpawnCoins(100));
        EXPECT_EQ(Coins->Shown(), 700);

        // The coins of an earlier flight are still in the air as the chest arrives.
        const Task<> earlier = Animations().SpawnCoins(50);
        const Task<> chest = Animations().ShowChestDialog("RedChest", {{"Coin", 250}});
        TapChest();
        EXPECT_EQ(Coins->Shown(), 750);
        TapChest();
        Wait(chest);
        EXPECT_EQ(Coins->Shown(), 1000);
        EXPECT_TRUE(std::ranges::is_sorted(Counted));
    }
    {
        // Whatever should have followed has failed.
        const PrizesToCome prizes(targets, std::vector<BankItem>{{"Coin", 300}});
        EXPECT_EQ(Coins->Shown(), 700);
        Wallet().Set("Coin", 1300);  // the server's wallet comes only now
        Get<Topic<DoneWalletUpdate>>().Publish();
        EXPECT_EQ(Coins->Shown(), 1000);
    }
    EXPECT_EQ(Coins->Shown(), 1300);
    EXPECT_FALSE(Coins->IsHeldBack());
}

TEST_F(Rewards, PrizesThatWaitForTheMenuStayOutOfTheCounterWhateverFliesBefore)
{
    auto& unseen = Get<UnseenPrizes>();
    unseen.Add("Event", {{"Coin", 300}, {"Rocket", 1}});
    unseen.Add("Season", {{"Coin", 200}});
    EXPECT_EQ(Coins->Shown(), 500);
    Counted.clear();

    Animations().StartCoinAnim(50);
    EXPECT_EQ(Coins->Shown(), 450);
    Wait(Animations().SpawnCoins(50));
    EXPECT_EQ(Coins->Shown(), 500);

    const Task<> chest = Animations().ShowChestDialog("RedChest", unseen.Take("Event"));
    EXPECT_EQ(Coins->Shown(), 500);
    TapChest();
    TapChest();
    Wait(chest);
    EXPECT_EQ(Coins->Shown(), 800);
    EXPECT_TRUE(std::ranges::is_sorted(Counted));

    Get<Topic<DoneOnlineObjectLoad>>().Publish();  // of another account
    Get<Topic<DoneWalletUpdate>>().Publish();
    EXPECT_EQ(Coins->Shown(), 1000);
}

TEST_F(Rewards, GemsRaiseTheirCounterAsTheyLand)
{
    Wallet().Set("Gem", 12);
    auto& gems = Copy("menu/coin-counter").Get<WalletCounter>();
    gems.SetCurrency("Gem");

    const PrizesToCome prizes(Menu->Get<FlightTargets>(), std::vector<BankItem>{{"Gem", 5}, {"Gem", 7}});
    EXPECT_EQ(gems.Shown(), 0);
    Wait(Animations().SpawnRewardItem("Gem", 5, 0));
    EXPECT_EQ(gems.Shown(), 5);
    const Task<> chest = Animations().ShowChestDialog("RedChest", {{"Gem", 7}});
    TapChest();
    EXPECT_EQ(gems.Shown(), 5);
    TapChest();
    Wait(chest);
    EXPECT_EQ(gems.Shown(), 12);
}

TEST_F(Rewards, SeveralMergePrizesComeInAChestAndEarnABadge)
{
    auto& unlocks = Get<Topic<MergeEggUnlocked>>();
    unlocks.Publish({"MP3", {{"Coin", 15}}, 0});
    EXPECT_FALSE(Find<CoinTemplate>());
    unlocks.Publish({"MP3", {{"Coin", 15}}, 1});
    EXPECT_TRUE(Find<CoinTemplate>());
    EXPECT_FALSE(Find<TournamentChestDialog>());

    const Task<> marked = Get<Topic<ProfileBadgeUpdate>>().Next();
    unlocks.Publish({"MP10", {{"Coin", 300}, {"Disco", 1}}, 1});
    TapChest();
    TapChest();
    ASSERT_TRUE(StepUntil([&] { return Find<BadgeUnlockedDialog>(); }));
    EXPECT_FALSE(Get<PlayerPrefsPro>().HasKey(NewProfileBadgeKey));
    Find<BadgeUnlockedDialog>()->ClaimBadge();
    Wait(marked);
    EXPECT_EQ(Landed.back(), "BadgeUnlocked");
    EXPECT_EQ(Get<PlayerPrefsPro>().GetString(NewProfileBadgeKey), "MP10");
}

TEST_F(Rewards, TheBadgeOfItsDialogCanFlyToTheProfileTab)
{
    const SceneObject& tab = Make(R"({"name": "Tab_Profile", "components": [{"type": "Rectangle"}]})");
    Menu->Get<BadgeUnlockedDialog::Factory>().Create({"MP10"}).Forget();
    Step(90);
    SceneObject& badge = *Find<BadgeUnlockedDialog>()->Owner().Child("Window/Prize/Badge");
    badge.Get<Bob>().SetEnabled(false);

    Wait(Find<BadgeUnlockedDialog>()->MoveBadgeToProfile());
    Step(10);
    EXPECT_NEAR(badge.Position().Y, tab.Position().Y, 1);
    EXPECT_NEAR(badge.LocalScale().X, 0.6f, 0.01f);
}

TEST_F(Rewards, APopOverPutsPlusSignsBetweenThePrizesOfARow)
{
    auto& panel = Copy("rewards/gift-panel").Get<TournamentGiftPanel>();
    for (const std::string signs : {"+++.+.", ".", "", "+."})
    {
        panel.ShowPanel(std::vector<BankItem>(signs.size(), {"Rocket", 2}), *Page);
        std::string shown;
        for (auto* item : panel.Owner().AllInChildren<TournamentGiftItem>())
            shown += item->Owner().Child("Plus")->IsActive() ? '+' : '.';
        EXPECT_EQ(shown, signs);
    }
}
