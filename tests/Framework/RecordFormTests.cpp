/*
 * Holds the JSON form of the records in place. The first test writes a fresh record of each type,
 * compares its member names with a fixed list, and then sends changed values through reading and
 * writing to see that they come back. The second reads partial, null and mistyped documents into
 * records that already hold something, and checks what is kept, replaced or refused. A type used
 * with HasMembers must be default constructible and written as a JSON object.
 */
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/UserBundleList.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Chat/MessageData.h"
#include "Framework/Events/EventRequests.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Notification/NotificationDTO.h"
#include "Framework/Notification/NotificationDef.h"
#include "Framework/Prize/PendingPrizeDTO.h"
#include "Framework/Storage/LevelDef.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/MergeMagnetTime.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/TempDef.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Store/StoreDef.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamRequests.h"
#include "Framework/Tournament/TournamentAnswers.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Users/UserRequests.h"
#include <gtest/gtest.h>

namespace
{
// The same document with other values: whatever is written must be read into its own member.
Json Changed(const Json& json, int& next)
{
    // The counter is shared through the whole document, so numbers and plain texts all differ and
    // a value that lands in the wrong member shows up. A text followed by a whole number become
    // "text 1" and 2.
    switch (json.Type())
    {
    case Json::Kind::Bool: return !json.AsBool();
    case Json::Kind::Whole: return ++next;
    // The half shows whether the fraction survives; a member read as a whole number would lose it.
    case Json::Kind::Number: return ++next + 0.5;
    // A time has to stay a time, because a member that is read as one could not take "text 3". The
    // quarter second checks that fractions are kept.
    case Json::Kind::Text: return FromIso(json.AsText()) ? "2024-05-01T10:20:30.25Z" : "text " + std::to_string(++next);
    case Json::Kind::Object:
    {
        Json changed = Json::Object();
        for (const auto& [name, value] : json.Members()) changed[name] = Changed(value, next);
        return changed;
    }
    // Null and lists stay as the fresh record wrote them, because there is no element here to show
    // what a list may hold. The element types have their own HasMembers lines for that reason.
    default: return json;
    }
}

// Checks one type in two steps: the names, separated by spaces and in the order written, and then
// the way back from a changed document. Names given as computed are still expected in the first
// step, but are left out of the second, where the record need not repeat a changed value.
template <class T> void HasMembers(const std::string& names, const std::string& computed = "")
{
    Json json = Json::Parse(ToJson(T()));
    std::string found;
    for (const auto& [name, value] : json.Members()) found += (found.empty() ? "" : " ") + name;
    EXPECT_EQ(found, names) << TypeName(typeid(T));

    // Counting begins at 1, so a number that is never read and stays at the usual default of 0 is
    // noticed.
    int next = 0;
    Json changed = Changed(json, next);
    // A document may carry members that this record does not have; reading must pass over them
    // without throwing.
    changed["NotKnown"] = 1;
    T record;
    FromJson(record, changed.Text());
    Json again = Json::Parse(ToJson(record));
    // Both documents lose the same names, so the comparison covers just the members that should
    // make the round trip.
    for (Json* document : {&changed, &again})
    {
        document->Remove("NotKnown");
        std::istringstream list(computed);
        for (std::string name; list >> name;) document->Remove(name);
    }
    // Texts are compared, so the order of the members counts as well as their values.
    EXPECT_EQ(again.Text(), changed.Text()) << TypeName(typeid(T));
}
}  // namespace

// These names are shared with the server and with what is stored on devices.
TEST(Records, KeepTheirMemberNames)
{
    // The lists are exact in spelling, case and order. A member that is renamed, added or moved in
    // a record fails here, and changing the list instead means that stored documents with the old
    // name no longer fill that member.
    HasMembers<BankItem>("Id Value");
    HasMembers<BankItemList>("Items");
    HasMembers<BankItemsDTO>("Items Meta");
    HasMembers<CurrencyDef>(
        "Id BaseValue HasMax MaxCapacity IsAutoSource AutoSourceInterval AutoSourceCount InitialCount");
    HasMembers<CollectibleDef>("Id");
    HasMembers<ItemDef>("Id Rarity");
    HasMembers<BundleDef>("Id Rarity UnlockDuration Contents");
    HasMembers<BundleContent>("Type Id LowerRange UpperRange Possibility");
    HasMembers<BankDef>("Bundles Collectibles Currencies Items");
    HasMembers<UserBundle>("Id BundleId UnlockDuration UnlockTs Contents");
    HasMembers<UserBundleList>("UserBundles");
    HasMembers<BundleSourceDTO>("BundleId Meta");
    HasMembers<ReduceTimeDTO>("BundleId ReduceTime");
    HasMembers<InfiniteCurrencyDTO>("CurrencyId ExpirationTs");
    HasMembers<UserWallet>("Wallet AutoSourceRemTimes InfiniteCurrencies");
    HasMembers<SyncUserWallet>("Wallet AutoSourceRemTimes InfiniteCurrencies");

    // GridData and ClaimedPrizes hold the form with a single layout, and the two Dic members hold
    // entries by episode. Both stay, because documents in the first form are still read and moved
    // over.
    HasMembers<MergeGridData>("VersionNo GridData GridDataDic ClaimedPrizes ClaimedPrizesDic");
    HasMembers<GridDataDictionary>("Key Move Value ClaimedPrizeCount MiniGamePlayCount");
    HasMembers<ClaimedPrizeDictionary>("Key Value");
    HasMembers<UnlockedItem>("Id Claimed");
    HasMembers<TutorialData>("VersionNo PassedTutorials");
    HasMembers<ZestlePassData>("VersionNo NormalPassStates ZestlePassStates LastZestlePassIndex LastKey ClaimedPrizes");
    HasMembers<ZestlePassDef>("UnlockLevel ZestlePassSteps");
    HasMembers<ZestlePassStep>("Key NormalPrize ZestlePrize");
    HasMembers<ZestlePassStepPrize>("Prizes ShowChest ChestId");
    HasMembers<SeagullGiftData>("VersionNo Index LevelIndex LevelTry");
    HasMembers<WinStreakData>("VersionNo Index LevelTry");
    HasMembers<MergeMagnetTime>("StartTs EndTs");

    // The profile and the team member begin with the members of the header, in the same order, so
    // a change to the header has to be made once here and shows in three checks.
    std::string header = "Id Username DisplayName LangTag Location Avatar AvatarURL IsOnline JoinDate Metadata";
    HasMembers<AvatarData>("a b c d e");
    HasMembers<UserHeader>(header);
    HasMembers<UserProfile>(header + " EdgeCount Collectibles");
    HasMembers<UserHeadersDTO>("Users");
    HasMembers<MyProfile>("Profile");
    HasMembers<ChangeProfileDTO>("DisplayName Avatar AvatarURL");
    HasMembers<TeamMember>(header + " EdgeCount Collectibles Role");
    HasMembers<TeamData>("Id Name Description Logo Type MemberCount MaximumMembers Metadata Members");
    HasMembers<MyTeam>("Team");
    HasMembers<CreateTeamDTO>("Logo Name Description TeamType RequiredLevel");
    HasMembers<UpdateTeamDTO>("Id Logo Name Description TeamType RequiredLevel");
    HasMembers<SearchTeamDTO>("Name UnlockLevel OpenState MaxUserCount LangTag Limit");
    HasMembers<Friend>("State UpdateTime UserHeader");
    HasMembers<FriendList>("Friends ReceivedFriends SentFriends");
    HasMembers<RecommendedFriends>("Recommendations");
    HasMembers<SearchUsersDTO>("SearchPattern Limit");
    HasMembers<LinkResponseDTO>("CustomId Status");
    HasMembers<NotificationDTO>("ReceiverId SenderId Code Subject Content Persistent");
    HasMembers<MessageData>("a b f c d e date messageId Avatar", "Avatar");
    HasMembers<TeamMessage>("MessageId Code Content CreateTime SenderId Username");
    HasMembers<TeamMessageList>("messages existMoreMessages realMessageCount");

    // LevelCount is left out of the way back: Changed gives it a new number while the list of
    // Levels stays as it was, so the two would no longer agree.
    HasMembers<EventDef>(
        "Id AliasId Title Description StartTs EndTs AutoStart JoinLimitNum AutoStartInterval EntryFee Levels "
        "Rewards DailyLevel LevelCount",
        "LevelCount");
    HasMembers<EventLevelDef>("Id Title Description Missions Rewards TimeoutDuration");
    HasMembers<EventMissionDef>("Id Title Description Collectible Count Rewards Skippable SkipPrice");
    HasMembers<EventDefList>("Events");
    HasMembers<UserEvent>(
        "Id AliasId EndTs CurrentLevelIndex Missions ActivationTs TimeoutTs LevelRewards EventRewards");
    HasMembers<UserMission>(
        "Id Collectible Progress IsClaimed RequiredCount Rewards IsDone ExtraProgress", "IsDone ExtraProgress");
    HasMembers<UserEventList>("ActiveEvents Recent");
    HasMembers<ActiveEventsDTO>("Events");
    HasMembers<JoinDTO>("Id AliasId MidNightTs");
    HasMembers<ClaimDTO>("EventId MissionId MidNightTs");
    HasMembers<SkipEventDTO>("EventId LevelIndex MissionId MidNightTs");
    HasMembers<LevelTournamentDef>("UnlockLevel PlayersCount LevelsPerSegment Prizes");
    HasMembers<LevelTournamentDTO>("Records EndTs Id");
    HasMembers<InTeamTournamentDef>("UnlockLevel ScoreSteps Prizes TopPlayerPrizes");
    HasMembers<InTeamTournamentStep>("Steps");
    HasMembers<InTeamTournamentPrize>("UnlockScore Prizes");
    HasMembers<InTeamTournamentDTO>("Records EndTs StartTs Id Score MaxScore TeamData ChestsState");
    HasMembers<TeamsTournamentDef>("UnlockLevel TeamsCount TopTeamPrizes TopPlayerPrizes");
    HasMembers<TeamsTournamentDTO>("TeamRecords EndTs StartTs Id UserRecords TeamData Score LastClaimTs");
    HasMembers<RoyalLeagueDef>("PlayersCount Prizes1 Prizes2");
    HasMembers<RoyalLeagueDTO>("Records EndTs Id PrizeType UnlockLevel MaxLevel PrizeClaimed");
    HasMembers<MyTeamTournamentDTO>("Records EndTs StartTs Id Score TeamData");
    HasMembers<TournamentTime>("VersionNo EndTs Index");
    HasMembers<InTeamTournamentTime>("VersionNo StartTs EndTs");
    HasMembers<TeamsTournamentTime>("VersionNo StartTs EndTs");
    HasMembers<RoyalLeagueTime>("VersionNo EndTs UnlockLevel");
    HasMembers<LeaderboardRecord>("UserData Rank Score SubScore");
    HasMembers<LeaderboardRecordsDTO>("Records PreviousCursor NextCursor");
    HasMembers<TeamLeaderboardRecord>("Id Name Avatar Capacity Rank Score");
    HasMembers<TeamLeaderboardRecordsDTO>("Records PreviousCursor NextCursor");
    HasMembers<RequestRecordsDTO>("LeaderboardId Limit Cursor OwnersId");
    HasMembers<CreateLeaderboardDTO>("Id Authoritative Operator Sort Reset Metadata");
    HasMembers<ExchangeRule>("Currency Amount MaxPersonalExchange MaxExchange AutoSource");
    HasMembers<GiftRules>("Rules DelayDuration ActiveDuration");
    // Case matters: targetId begins with a small letter here, while RequestExchangeDTO below has
    // TargetUser. Making them alike would break the reading of existing documents.
    HasMembers<ExchangeItem>(
        "Id RequesterId RequesterName Currency targetId Amount ReceivedAmount MaxAmount DonatedAmount Type "
        "CreateTS ExpireTS");
    HasMembers<ExchangesInbox>("Items");
    HasMembers<RequestExchangeDTO>("Currency TargetUser");
    HasMembers<SendExchangeDTO>("ExchangeId Amount");
    HasMembers<PendingPrizeDTO>("Id Prize");

    // Items and bundles share these members and differ only in what follows them.
    std::string offer = "Id Sku Name Type Icon Background Price PriceAfterDiscount";
    HasMembers<ShopItemDef>(offer + " Amount AmountAfterDiscount");
    HasMembers<ShopBundleItemDef>(offer + " BundleParts");
    HasMembers<StoreDefA>("Items Bundles OutOfStoreBundles");
    HasMembers<NotificationData>("Type Title Text Channel IconSmall IconLarge Delay IgnoreQuietHours");
    HasMembers<NotificationChannel>("Id Name Description");
    HasMembers<NotificationDefA>("Notifs Channels");
    HasMembers<InventoryDef>("MaxItems");
    HasMembers<UserInventoryItem>("Id CurrencyItem SenderId SenderName CreateTS");
    HasMembers<UserInventory>("Items");
    HasMembers<ABTestDef>("TestName Description TestType UserType Groups StartTs EndTs");
    HasMembers<ABTestGroupDef>("GroupName Percent");
    HasMembers<ABTestList>("Tests");
    HasMembers<UserABTest>("TestName GroupName EndTs");
    HasMembers<UserABTestList>("Active");
    HasMembers<TempDef>("JsonData");
    HasMembers<LevelDef>("MaxLevel");
}

// Documents as servers, old versions and damaged caches leave them.
TEST(Records, ReadingKeepsFillsOrRenews)
{
    // A map in the document replaces the one in the record, so the Heart of 5 is gone afterwards.
    // The text "7" is accepted as the number 7, null leaves an empty map, and the unknown
    // VersionNo is not written again.
    UserWallet wallet;
    wallet.Set("Heart", 5);
    FromJson(wallet, R"({"Wallet":{"Coin":"7"},"InfiniteCurrencies":null,"VersionNo":4})");
    EXPECT_EQ(ToJson(wallet), R"({"Wallet":{"Coin":7},"AutoSourceRemTimes":{},"InfiniteCurrencies":{}})");
    SyncUserWallet server;
    // The server's copy follows the same rule: Heart is dropped because the document does not name
    // it, and asking for a missing currency gives 0.
    server.Wallet["Heart"] = 5;
    FromJson(server, R"({"Wallet":{"Coin":7}})");
    EXPECT_EQ(server["Heart"], 0);

    // The profile is filled in place, so pointers to it stay valid across reads, and the Id that
    // neither document names is kept. Lists and metadata are replaced as a whole: the second
    // document brings only Crown, so the level falls from 3 to 0 and the metadata loses "a".
    MyProfile profile;
    profile.CreateGuestProfile("device");
    auto* before = profile.Profile();
    FromJson(profile,
        R"({"Profile":{"Username":"sara","Collectibles":[{"Id":"Level","Value":3}],"Metadata":{"a":{"b":[1]}}}})");
    FromJson(profile, R"({"Profile":{"Collectibles":[{"Id":"Crown","Value":2}],"Metadata":{"c":null}}})");
    EXPECT_EQ(profile.Profile(), before);
    EXPECT_EQ(before->Id, "Guest device");
    EXPECT_EQ(before->GetLevel(), 0);
    EXPECT_EQ(before->GetCrown(), 2);
    EXPECT_EQ(ToJson(before->Metadata), R"({"c":null})");

    // A team is made anew at each read, unlike the profile. Whoever still holds the old one keeps
    // its two members, while the new one has a Name but no Id and does not count as a team. Null
    // leaves no object at all.
    MyTeam team;
    FromJson(team, R"({"Team":{"Id":"t","Members":[{"Id":"x","Role":2},{}]}})");
    auto old = team.Team;
    FromJson(team, R"({"Team":{"Name":"new"}})");
    EXPECT_EQ(old->Members.size(), 2u);
    EXPECT_FALSE(team.HasTeam());
    FromJson(team, R"({"Team":null})");
    EXPECT_FALSE(team.Team);

    // Members that were not set are written as null in a profile change, while a team search marks
    // its unset numbers with -1.
    EXPECT_EQ(ToJson(ChangeProfileDTO{}), R"({"DisplayName":null,"Avatar":null,"AvatarURL":null})");
    EXPECT_EQ(ToJson(SearchTeamDTO{}),
        R"({"Name":"","UnlockLevel":-1,"OpenState":-1,"MaxUserCount":-1,"LangTag":"","Limit":-1})");

    // A document that is wrong somewhere changes nothing.
    std::string whole = ToJson(profile);
    // The good Username stands before the bad Value, so a reader that stored members as it went
    // would leave "lost" behind. Comparing with the text taken before shows that a failed read is
    // undone or never applied. "many" is refused where "7" was taken, since it holds no number.
    EXPECT_THROW(FromJson(profile, R"({"Profile":{"Username":"lost","Collectibles":[{"Id":"Level","Value":"many"}]}})"),
        BadData);
    EXPECT_EQ(ToJson(profile), whole);
}
