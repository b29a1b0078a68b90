/*
 * Checks the rules that the records keep in their methods: how periods add up and repeat, how
 * streaks grow, how older layouts are moved, and how lookups treat missing or odd values. A
 * typical test reads a small document into a record, calls its methods, and looks at the members
 * or at the text written again. Times are passed in as seconds, so nothing waits for a real clock,
 * and the one test with tasks steps its own frame loop. Within a test the order matters, because
 * later checks build on the state left by earlier ones.
 */
#include "Engine/Data/Fields.h"
#include "Engine/Services/Scope.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/EventDef.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Notification/NotificationDef.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/MergeMagnetTime.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Store/StoreDef.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/UserRequests.h"
#include <gtest/gtest.h>

TEST(UserWallet, UnlimitedPeriodsEndAndGrow)
{
    constexpr int64_t now = 1'000'000;
    UserWallet wallet;
    int64_t end = 7;
    // The 7 is there to show that the end is set to 0 even when the answer is no.
    EXPECT_FALSE(wallet.IsCurrencyInfinite("Heart", now, &end));
    EXPECT_EQ(end, 0);
    wallet.SetCurrencyInfinite("Heart", now, 600);
    // Time is added to a period that still runs: 600 and 1800 seconds give an end 2400 after now.
    wallet.SetCurrencyInfinite("InfiniteHeart", now, 1800);  // the same entry
    EXPECT_TRUE(wallet.IsCurrencyInfinite("Heart", now, &end));
    EXPECT_EQ(end, now + 2400);
    // Removal needs the full name InfiniteHeart, so the plain name finds nothing and the period
    // goes on.
    EXPECT_FALSE(wallet.RemoveInfiniteCurrency("Heart"));
    // The end itself no longer belongs to the period, and asking at that moment also drops the
    // entry.
    EXPECT_FALSE(wallet.IsCurrencyInfinite("Heart", now + 2400, &end));
    EXPECT_EQ(end, 0);
    EXPECT_FALSE(wallet.RemoveInfiniteCurrency("InfiniteHeart"));  // forgotten when it had ended

    CurrencyDef heart{.Id = "Heart", .MaxCapacity = 5}, coin{.Id = "Coin", .MaxCapacity = 9};
    // The longest possible duration must not overflow when it is added to now. While this period
    // runs Heart can hold 3 more, 8 instead of 5, and Coin stays at 9.
    wallet.SetCurrencyInfinite("ZestlePass", now, INT64_MAX);
    EXPECT_EQ(BankUtility::GetMaxCapacity(heart, wallet, now), 8);
    EXPECT_EQ(BankUtility::GetMaxCapacity(coin, wallet, now), 9);
    wallet.RemoveInfiniteCurrency("InfiniteZestlePass");
    EXPECT_EQ(BankUtility::GetMaxCapacity(heart, wallet, now), 5);
}

TEST(UserWallet, CountsTheChangesThatAServerCopyMustNotUndo)
{
    BankDef def;
    FromJson(def,
        R"({"Currencies":{"Coin":{"Id":"Coin","InitialCount":100},"Heart":{"Id":"Heart","InitialCount":5,"IsAutoSource":true}}})");
    UserWallet wallet;
    wallet.Set("Coin", 7);
    EXPECT_EQ(wallet.Version(), 1);
    // Starting a wallet replaces its amounts, so Coin goes from 7 to 100, and counts as one
    // change. Heart refills by itself and gets the given time, 500, as its timer.
    wallet.InitializeWallet(def, 500);
    EXPECT_EQ(wallet.Version(), 2);
    EXPECT_EQ(ToJson(wallet),
        R"({"Wallet":{"Coin":100,"Heart":5},"AutoSourceRemTimes":{"Heart":500},"InfiniteCurrencies":{}})");
    wallet.WalletAdd("Gem", 1);
    // WalletAdd is for a currency that has no entry yet; a second call throws and leaves the
    // amount at 1.
    EXPECT_ANY_THROW(wallet.WalletAdd("Gem", 1));
    EXPECT_EQ(wallet["Gem"], 1);
    wallet.SetCurrencyInfinite("Heart", 0, 1);
    int32_t version = wallet.Version();

    SyncUserWallet server;
    FromJson(server, R"({"Wallet":{"Coin":3}})");
    // None of these three steps raises the version: setting a timer, forgetting the period that
    // ended at 1, and taking over the server's amounts. If they did, the wallet would seem changed
    // by the player and a server copy could be held back for no reason.
    wallet.SetTimer("Heart", 900);
    wallet.IsCurrencyInfinite("Heart", 5);
    wallet.SyncWalletWithServer(server);
    EXPECT_EQ(wallet.Version(), version);
    // Emptying the server's object afterwards shows that the wallet took a copy. The timer of 900
    // is gone too, because the server's document named none.
    server.Clear();
    EXPECT_EQ(wallet["Coin"], 3);
    EXPECT_EQ(GetNextAutoSourceTime(wallet, "Heart"), 0);
    wallet.Clear();
    EXPECT_EQ(wallet.Version(), 0);

    EXPECT_EQ(
        ToJson(
            BankItemsDTO(BankItem{"Coin", 3}, {{"reason", "play_start"}}).WithItem("Heart", 1).WithMeta("level", 12)),
        R"({"Items":[{"Id":"Coin","Value":3},{"Id":"Heart","Value":1}],"Meta":{"reason":"play_start","level":"12"}})");
}

TEST(MergeGridData, MovesTheFirstLayoutIntoTheFirstEpisodeOnce)
{
    MergeGridData data;
    // Reading moves the single layout and its prizes to Episode1 and empties the old members. That
    // makes a further ValidateData harmless: it finds nothing left to move, and the text stays the
    // same.
    FromJson(data, R"({"VersionNo":3,"GridData":["Egg1","Empty"],"ClaimedPrizes":[{"Id":"MP1","Claimed":true}]})");
    EXPECT_EQ(data.GetEpisodeUnlockedItems("Episode1")->size(), 1u);
    EXPECT_EQ(data.GetGridData("Episode1").Cells->size(), 2u);
    std::string moved = ToJson(data);
    EXPECT_NE(moved.find(R"("GridData":null)"), moved.npos);
    EXPECT_NE(moved.find(R"("ClaimedPrizes":[])"), moved.npos);
    data.ValidateData();
    EXPECT_EQ(ToJson(data), moved);

    data.SetGridData("Episode1", {"Egg2"}, 12);
    // Episode2 has no entry yet, so its first layout is stored with Move at -1 and the 12 is not
    // taken. Episode1 had one from the move above and keeps the 12.
    data.SetGridData("Episode2", {"Egg3"}, 12);
    EXPECT_EQ(data.GetGridData("Episode1").Move, 12);
    EXPECT_EQ(data.GetGridData("Episode2").Move, -1);
    // An episode without an entry gives -1 and an empty list of cells, not a null one.
    EXPECT_EQ(data.GetGridData("Episode3").Move, -1);
    EXPECT_TRUE(data.GetGridData("Episode3").Cells->empty());
    // Unlocking and then claiming leaves one entry for MP3, marked as claimed, so there are two
    // with MP1. Move falls back from 12 to -1 on the way.
    data.SetItemUnlocked("Episode1", "MP3");
    data.AddClaimedPrize("Episode1", "MP3");
    EXPECT_EQ(data.GetGridData("Episode1").Move, -1);
    EXPECT_EQ(data.GetLastClaimedPrize("Episode1")->Id, "MP3");
    EXPECT_TRUE(data.GetLastClaimedPrize("Episode1")->Claimed);
    EXPECT_EQ(data.GetEpisodeUnlockedItems("Episode1")->size(), 2u);

    // Claiming counts nothing while the episode has no entry. The increment makes one with a count
    // of 1, and the next claim brings it to 2. That entry has no layout, so its Cells are null,
    // unlike those of the unknown Episode3.
    data.ClaimMergePrize("Episode4");
    EXPECT_EQ(data.GetClaimedMergePrizeCount("Episode4"), 0);
    data.IncrementClaimedMergePrizeCount("Episode4");
    data.ClaimMergePrize("Episode4");
    EXPECT_EQ(data.GetClaimedMergePrizeCount("Episode4"), 2);
    EXPECT_FALSE(data.GetGridData("Episode4").Cells);

    FromJson(data, R"({"ClaimedPrizes":[{"Id":"MP9"}]})");
    data.Clear();
    EXPECT_FALSE(data.GetEpisodeUnlockedItems("Episode1"));  // nothing passes on to the next account
    EXPECT_TRUE(data.IsItemUnlocked(""));
    EXPECT_FALSE(data.IsItemUnlocked("MP9"));
}

TEST(ZestlePassData, KeepsTheMarksOfAShorterSeason)
{
    ZestlePassData data;
    EXPECT_FALSE(data.IsNormalPrizeClaimed(5));
    FromJson(data, R"({"ZestlePassStates":[false,true],"NormalPassStates":[true]})");
    data.SetZestlePrizeClaimed(3);
    // Step 30 lies far beyond the two marks that were read. The list grows to reach it, the
    // earlier marks stay, and the gap between is filled with false.
    data.SetZestlePrizeClaimed(30);
    EXPECT_TRUE(data.IsZestlePrizeClaimed(1));  // else its prize could be claimed twice
    EXPECT_TRUE(data.IsZestlePrizeClaimed(3));
    EXPECT_FALSE(data.IsZestlePrizeClaimed(29));
    EXPECT_TRUE(data.IsZestlePrizeClaimed(30));
    // A negative step counts as claimed, so code that asks first gives no prize for it.
    EXPECT_TRUE(data.IsZestlePrizeClaimed(-1));
    data.SetTeammatePrizeClaimed("sara", 50);
    // Clearing drops the marks of the steps but keeps the gifts from teammates, which are told
    // apart by name and number.
    data.Clear();
    EXPECT_FALSE(data.IsNormalPrizeClaimed(0));
    EXPECT_TRUE(data.IsTeammatePrizeClaimed("sara", 50));
    EXPECT_FALSE(data.IsTeammatePrizeClaimed("sara", 51));
}

TEST(Streaks, GrowByFirstTriesOnly)
{
    SeagullGiftData gift;
    auto play = [&](int level, int tries) {
        for (int i = 0; i < tries; ++i)  // each begun on the home page, where only a gift that is held is handed out
        {
            gift.SetLevelIndex(level);
            if (gift.Index() > 0) gift.ResetIndex(true);
        }
        return gift.IncrementIndex(level);
    };
    // Level 30 adds nothing even when it is won at the first try.
    EXPECT_FALSE(play(30, 1));
    EXPECT_EQ(gift.Index(), 0);
    // First tries at 40, 41 and 42 raise the gift to 3, where it stops, so 43 reports no growth.
    // The repeated tries at 44 cost the streak, and its win starts again at 1, which does count as
    // growth.
    for (auto [level, tries, grew, index] : {std::tuple(40, 1, true, 1), {41, 1, true, 2}, {42, 1, true, 3},
             {43, 1, false, 3}, {44, 3, true, 1}, {45, 1, true, 2}})
    {
        EXPECT_EQ(play(level, tries), grew) << level;
        EXPECT_EQ(gift.Index(), index) << level;
    }

    WinStreakData streak;
    streak.ResetIndex(true);
    EXPECT_TRUE(streak.IncrementIndex());
    streak.ResetIndex(true);
    EXPECT_TRUE(streak.IncrementIndex());
    EXPECT_EQ(streak.Index(), 2);
    // Two resets with no win between them end the streak: it falls from 2 to 0 and the next win
    // adds nothing, whereas the gift above starts again at 1.
    streak.ResetIndex(false);
    streak.ResetIndex(false);
    EXPECT_FALSE(streak.IncrementIndex());
    EXPECT_EQ(streak.Index(), 0);
}

TEST(PeriodClocks, FindTheCurrentPeriodFromAnyStart)
{
    constexpr int64_t E = 1'700'000'000;
    // The clock passed in only supplies the type; a new one is made on the heap and filled from
    // the document.
    auto at = [](auto clock, const std::string& json) {
        auto made = std::make_unique<decltype(clock)>();
        FromJson(*made, json);
        return made;
    };
    auto level = std::make_unique<TournamentTime>();
    FromJson(*level, R"({"EndTs":1700000000,"Index":0})");
    int64_t end = E;
    // Each end is passed back as the current time, and an end already belongs to the next period.
    // The lengths repeat as 2, 3 and 2 days, so the ends lie 2, 5, 7, 9, 12 and 14 days after E.
    for (int days : {2, 5, 7, 9, 12, 14})
    {
        end = level->GetEndTs(end);
        EXPECT_EQ(end, E + days * Day);
    }
    // 700 days are 100 full rounds of 7, so one second later the first period of a round is on: it
    // ends 2 days on, with Index 1.
    EXPECT_EQ(level->GetEndTs(E + 700 * Day + 1), E + 702 * Day);
    EXPECT_EQ(level->Index, 1);
    EXPECT_EQ(level->GetEndTs(E + 3 * Day), E + 5 * Day) << "the clock was set back";

    RoyalLeagueTime league;
    FromJson(league, R"({"EndTs":1700000000})");
    EXPECT_EQ(league.GetEndTs(E - 1), E);
    // Periods of 14 days: the time equals one end, so the next one is returned.
    EXPECT_EQ(league.GetEndTs(E + 14 * Day), E + 28 * Day);

    // The two times are 259'200 seconds, or 3 days, apart, and the period returns each week. At
    // 300'000 seconds it is over, hence the end in the past.
    auto magnet = at(MergeMagnetTime(), R"({"StartTs":1700000000,"EndTs":1700259200})");
    EXPECT_EQ(magnet->GetCurrentTournamentEndTs(E + 100), E + 3 * Day);
    EXPECT_EQ(magnet->GetCurrentTournamentEndTs(E + 300'000), E + 3 * Day);  // in the past: none is on
    EXPECT_EQ(magnet->GetStartTs(E), E + Week);
    EXPECT_EQ(magnet->GetEndTs(E), E + 3 * Day) << "the clock was set back";

    // What a damaged document may hold neither hangs nor overflows.
    for (const char* odd : {"-9223372036854775808", "9223372036854775807", "0"})
    {
        // With the extreme times a plain difference or sum can leave the 64-bit range, and a
        // negative Index stays negative under the remainder operator. The second clock only has to
        // return, so its result is not compared.
        std::string text = std::string(R"({"EndTs":)") + odd + R"(,"StartTs":)" + odd + R"(,"Index":-2000000000})";
        TournamentTime odd1;
        TeamsTournamentTime odd2;
        FromJson(odd1, text);
        FromJson(odd2, text);
        EXPECT_GT(odd1.GetEndTs(E), E);
        odd2.GetCurrentTournamentEndTs(INT64_MAX);
    }

    EventDef event;
    FromJson(event, R"({"AutoStart":true,"AutoStartInterval":1,"StartTs":1699990000,"EndTs":1700000000})");
    // The event repeats weekly, and the first end after day 8 is day 14. The start moves along and
    // stays 10'000 seconds before it.
    event.UpdateEventTime(E + 8 * Day);
    EXPECT_EQ(event.EndTs, E + 14 * Day);
    EXPECT_EQ(event.StartTs, E + 14 * Day - 10'000);
    // Unlike the tournament clocks, an event stays put when the time equals its end.
    event.UpdateEventTime(event.EndTs);
    EXPECT_EQ(event.EndTs, E + 14 * Day);
    event = FromJson<EventDef>(std::string_view(ToJson(event)));  // the next start
    event.UpdateEventTime(E + 1);
    EXPECT_EQ(event.StartTs, E + 7 * Day - 10'000) << "the clock was set back";
    // An interval of 9 moves nothing, so the times stay as they are even at the latest possible
    // time.
    event.AutoStartInterval = ::AutoStartInterval(9);
    event.UpdateEventTime(INT64_MAX);
    EXPECT_EQ(event.EndTs, E + 7 * Day);
}

TEST(Events, AreFoundByAliasOrId)
{
    UserEventList list;
    FromJson(list,
        R"({"ActiveEvents":{"a":{"Id":"a","AliasId":null},"b":{"Id":"b","AliasId":""},"c":{"Id":"c","AliasId":"x"}}})");
    // The Id serves only when the alias is null. An empty alias is an alias too, so "b" is found
    // under "" and not under its Id.
    EXPECT_EQ(list.GetActiveByAlias("a")->Id, "a");
    EXPECT_EQ(list.GetActiveByAlias("b"), nullptr);
    EXPECT_EQ(list.GetActiveByAlias("")->Id, "b");
    EXPECT_EQ(list.GetActiveByAlias("x")->Id, "c");

    EventDef event;
    FromJson(
        event, R"({"Id":"e","StartTs":1,"EndTs":9,"Levels":[{"Id":"l","Missions":[{"Rewards":[{"Id":"Coin"}]}]}]})");
    EXPECT_TRUE(event.IsValid());
    // The start belongs to the event and the end does not.
    EXPECT_TRUE(event.IsActive(1));
    EXPECT_FALSE(event.IsActive(9));
    EXPECT_EQ(event.GetLevel("l"), event.GetLevel(0));
    EXPECT_EQ(event.GetLevel(-1), nullptr);
    EXPECT_EQ(event.GetLevel("none"), nullptr);
    event.Levels.clear();
    EXPECT_FALSE(event.IsValid());
}

TEST(Players, CarryTheirPictureAsText)
{
    UserHeader header;
    FromJson(header, R"({"Id":"u1","Avatar":"{\"a\":1,\"b\":\"\",\"c\":\"gold\"}","AvatarURL":"there/p.png"})");
    // The picture's address comes from AvatarURL and the user's Id from the header, while the text
    // supplies the badge.
    AvatarData avatar = header.Avatar();
    EXPECT_EQ(avatar.UserId + " " + avatar.Avatar + " " + avatar.Badge, "u1 there/p.png gold");
    avatar.Avatar = "elsewhere";
    // Setting the avatar on a header leaves AvatarURL alone and writes no picture into the text; a
    // profile change does carry the new address, in its AvatarURL.
    header.SetAvatar(avatar);
    EXPECT_EQ(header.AvatarURL, "there/p.png");
    EXPECT_NE(ToJson(header).find(R"(\"b\":\"\")"), std::string::npos);

    ChangeProfileDTO change;
    change.SetAvatar(avatar);
    EXPECT_NE(ToJson(change).find(R"("AvatarURL":"elsewhere")"), std::string::npos);
    EXPECT_EQ(change.Avatar().Avatar, "elsewhere");

    // Text that cannot be read still gives an avatar that belongs to the given user.
    for (const char* text : {"", "{", "[1]", R"({"a":"many"})", "null"})
        EXPECT_EQ(AvatarData::FromString(text, "u").UserId, "u") << text;
}

TEST(Teams, CountScoresAndHelps)
{
    TeamData team;
    FromJson(team, R"({"Metadata":{"RequiredLevel":"12","Activity":{}},"Members":[
        {"Id":"a","Collectibles":[{"Id":"Level","Value":10}],"Metadata":{"Gift":{"x":2,"y":"1","z":null}}},
        {"Id":"b","Collectibles":[{"Id":"Level","Value":4},{"Id":"Crown","Value":2}]},
        {"Id":"asks to join","Role":3,"Collectibles":[{"Id":"Level","Value":50}]}]})");
    // Levels 10 and 4 and another 4 for the two crowns make 18. The entry with Role 3 is listed
    // among the members but its 50 does not count.
    EXPECT_EQ(team.GetScore(), 18);
    EXPECT_EQ(team.GetRequiredLevel(), 12);
    EXPECT_EQ(team.GetActivity(), 0);
    // Numbers written as text count and null does not: 2 + 1 = 3.
    EXPECT_EQ(team.FindMember("a")->GetHelps(), 3);
    EXPECT_EQ(team.FindMember("c"), nullptr);
}

TEST(FriendList, AFriendStandsInOneList)
{
    FriendList list;
    FromJson(list,
        R"({"ReceivedFriends":[{"State":2,"UserHeader":{"Id":"a"}}],"Friends":[{"UserHeader":{"Id":"b","Username":"bob"}}]})");
    // Adding someone as a friend takes them out of the received requests, so the same person never
    // stands in both lists.
    list.AddFriendLocal({.UserHeader = list.FindFriendById("a")->UserHeader});
    EXPECT_EQ(list.GetAllWithState(FriendStateType::Friends)->size(), 2u);
    EXPECT_TRUE(list.GetAllWithState(FriendStateType::RequestReceived)->empty());
    EXPECT_EQ(list.GetAllWithState(FriendStateType::Banned), nullptr);
    // There is no list for banned people, so bob leaves the friends and only "a" remains.
    list.AddFriendLocal({.State = FriendStateType::Banned, .UserHeader = list.FindFriendByUsername("bob")->UserHeader});
    EXPECT_EQ(list.GetAll().size(), 1u);
}

TEST(TestGroups, ChooseCatalogueAndNotifications)
{
    UserABTestList groups;
    StoreDefA a;
    StoreDefB b;
    StoreDefs store({&a, &b});
    EXPECT_EQ(&store.GetDef(), &a);
    // The groups are looked up at each GetDef, so a group read after Init still takes effect, and
    // an unknown name falls back to the first catalogue.
    store.Init(groups);
    FromJson(groups, R"({"Active":{"Store":{"GroupName":"store_defs_b"},"Notif":{"GroupName":"gone"}}})");
    EXPECT_EQ(&store.GetDef(), &b);
    groups.Active["Store"].GroupName = "gone";
    EXPECT_EQ(&store.GetDef(), &a);

    FromJson(a, R"({"Items":[{"Amount":100},{"Amount":100,"AmountAfterDiscount":120}],"Bundles":[{"BundleParts":[
        {"Items":[{"Id":"A","Value":1},{"Id":"B","Value":1}]},{"Items":[{"Id":"C","Value":1}]}]}]})");
    EXPECT_EQ(a.Items[0].GetBankItems(), (std::vector<BankItem>{{"Coin", 100}}));
    // The amount after the discount replaces the plain one when it is given; the first item has
    // none and keeps 100.
    EXPECT_EQ(a.Items[1].GetBankItems(), (std::vector<BankItem>{{"Coin", 120}}));
    EXPECT_EQ(a.Bundles[0].GetBankItems(), (std::vector<BankItem>{{"A", 1}, {"B", 1}, {"C", 1}}));

    // The notifications wait for the groups, through failed reads too.
    FrameLoop loop;
    OwnedScope scope = Scope::Open(loop);
    auto& late = scope->Add<UserABTestList>();
    NotificationDefDefault usual;
    NotificationDefB variant;
    auto& notifications = scope->Add<NotificationDefs>(usual, std::vector<NotificationDef*>{&variant});
    EXPECT_EQ(&notifications.GetDef(), &usual);
    notifications.Init(late);
    // A failed read is not the end of waiting: after five steps of half a second the task is still
    // pending, and it finishes only once the groups are loaded.
    late.State = OnlineObjectState::Failed;
    Task<> ready = notifications.WaitToBeReady();
    for (int i = 0; i < 5; ++i) loop.Step(0.5);
    EXPECT_TRUE(ready.IsPending());
    late.State = OnlineObjectState::Loaded;
    FromJson(late, R"({"Active":{"Notif":{"GroupName":"notification_defs_b"}}})");
    for (int i = 0; i < 3; ++i) loop.Step(0.5);
    EXPECT_EQ(ready.Status(), TaskStatus::Succeeded);
    EXPECT_EQ(&notifications.GetDef(), &variant);

    FromJson(variant, R"({"Channels":[{"Id":"a","Name":"Hearts"},{"Id":"b","Name":"Gifts"}]})");
    EXPECT_EQ(variant.FindChannelByName("Gifts"), &variant.Channels[1]);
    // FindChannel goes by Id, and "Gifts" is the name of the channel whose Id is "b".
    EXPECT_EQ(variant.FindChannel("Gifts"), nullptr);
}
