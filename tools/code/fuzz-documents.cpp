// Throws damaged documents at everything that reads texts from outside. A document is read wholly or not at all, and
// what was read can be written and read again.
#include "Engine/Base/Log.h"
#include "Engine/Data/Instant.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Chat/MessageData.h"
#include "Framework/Events/EventDef.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/MergeMagnetTime.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Store/StoreDef.h"
#include "Framework/Tournament/TournamentAnswers.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/GZip.h"
#include <fstream>

static void Expect(bool good)
{
    if (!good) __builtin_trap();
}

// Whatever a document may have put into a record, using it must be safe.
static void Use(auto&) {}
static void Use(UserWallet& wallet)
{
    wallet.SetCurrencyInfinite("Heart", 1, INT64_MAX);
    wallet.IsCurrencyInfinite("Heart", INT64_MAX);
}
static void Use(MergeGridData& data)
{
    data.SetItemUnlocked("Episode1", "MP3");
    data.GetGridData("Episode1");
}
static void Use(ZestlePassData& data) { data.SetNormalPrizeClaimed(40); }
static void Use(TournamentTime& clock) { clock.GetEndTs(1'700'000'000); }
static void Use(TeamsTournamentTime& clock) { clock.GetCurrentTournamentEndTs(1'700'000'000); }
static void Use(RoyalLeagueTime& clock) { clock.GetEndTs(INT64_MAX); }
static void Use(EventDef& event)
{
    event.UpdateEventTime(1'700'000'000);
    event.IsValid();
}
static void Use(TeamData& team)
{
    team.GetScore();
    for (const TeamMember& member : team.Members) member.GetHelps();
    team.ToString();
}
static void Use(UserHeader& user)
{
    AvatarData avatar = user.Avatar();
    user.SetAvatar(avatar);
}

template <class T> static void Read(std::string_view text)
{
    T record;
    std::string before = ToJson(record);
    try
    {
        FromJson(record, text);
    }
    catch (const BadData&)
    {
        Expect(ToJson(record) == before);
        return;
    }
    std::string written = ToJson(record);
    T again;
    FromJson(again, written);
    Expect(ToJson(again) == written);
    Use(record);
}

static void ReadAny(std::string_view text)
{
    try
    {
        Json json = Json::Parse(text);
        Expect(Json::Parse(json.Text()) == json);
    }
    catch (const BadData&)
    {}
}

static void ReadPacked(std::string_view text)
{
    try
    {
        GZip::Unzip(text);
    }
    catch (const CompressionException&)
    {}
    std::string plain = GZip::Unzip(GZip::Zip(text));
    Expect(GZip::Unzip(GZip::Zip(plain)) == plain);
}

static void ReadDate(std::string_view text)
{
    if (auto time = FromIso(text); time && ToIso(*time).size() < 25) Expect(FromIso(ToIso(*time)) == time);
}

// Each reader with a good document to begin with.
static constexpr struct
{
    void (*Read)(std::string_view);
    const char* Good;
} Readers[] = {{ReadAny, R"({"a":[1,-2.5e3,"\u0633\n",true,null,{}]})"},
    {ReadPacked, R"(+,^C)z!X#K(]!;'CbDkUB>Eu:SDQLV+G.ZqWEeP%qH[:s!Pk('?U()7(FGs^F!Q]jM@42*U!!)"},
    {ReadDate, "2024-05-01T10:20:30.25+03:30"},
    {Read<UserWallet>,
        R"({"Wallet":{"Coin":5},"AutoSourceRemTimes":{"Heart":9},"InfiniteCurrencies":{"InfiniteHeart":7}})"},
    {Read<MergeGridData>,
        R"({"VersionNo":1,"GridData":["a"],"GridDataDic":[{"Key":"Episode2","Move":1,"Value":["b"],"ClaimedPrizeCount":2,"MiniGamePlayCount":3}],"ClaimedPrizes":[{"Id":"x","Claimed":true}],"ClaimedPrizesDic":[{"Key":"Episode1","Value":[{"Id":"y"}]}]})"},
    {Read<ZestlePassData>,
        R"({"NormalPassStates":[true],"ZestlePassStates":[false],"LastZestlePassIndex":1,"LastKey":2,"ClaimedPrizes":{"u":5}})"},
    {Read<TournamentTime>, R"({"VersionNo":1,"EndTs":1600000000,"Index":2})"},
    {Read<TeamsTournamentTime>, R"({"StartTs":1600000000,"EndTs":1600259200})"},
    {Read<RoyalLeagueTime>, R"({"EndTs":1600000000,"UnlockLevel":5})"},
    {Read<EventDef>,
        R"({"Id":"e","AliasId":null,"StartTs":1,"EndTs":1600000000,"AutoStart":true,"AutoStartInterval":1,"EntryFee":[{"Id":"Coin","Value":1}],"Levels":[{"Id":"l","Missions":[{"Id":"m","Count":2,"SkipPrice":{"Value":3}}]}]})"},
    {Read<UserEventList>,
        R"({"ActiveEvents":{"e":{"Id":"e","Missions":[{"Progress":5,"RequiredCount":2}]}},"Recent":{"e":[1,2]}})"},
    {Read<TeamData>,
        R"({"Id":"t","Type":1,"Metadata":{"RequiredLevel":5},"Members":[{"Role":2,"Metadata":{"Gift":{"a":1}},"Collectibles":[{"Id":"Level","Value":3},{"Id":"Crown","Value":1}]}]})"},
    {Read<UserHeader>, R"({"Id":"u","Avatar":"{\"a\":1,\"b\":\"x\"}","AvatarURL":"y","Metadata":{"a":[1]}})"},
    {Read<MyProfile>, R"({"Profile":{"Id":"u","EdgeCount":2,"Collectibles":[{"Id":"Level","Value":3}]}})"},
    {Read<FriendList>,
        R"({"Friends":[{"State":0,"UpdateTime":5,"UserHeader":{"Id":"f"}}],"SentFriends":[{}],"ReceivedFriends":null})"},
    {Read<MessageData>,
        R"({"a":"u","b":"n","f":"d","c":"{}","d":1,"e":"text","date":"2024-05-01T10:20:30Z","messageId":"m"})"},
    {Read<BankDef>,
        R"({"Bundles":{"b":{"Contents":[{"Type":1,"LowerRange":1}]}},"Currencies":{"Coin":{"HasMax":true,"MaxCapacity":5}}})"},
    {Read<StoreDefA>,
        R"({"Items":[{"Sku":"s","Type":0,"Amount":5}],"Bundles":[{"BundleParts":[{"Items":[{"Id":"Coin"}]}]}]})"},
    {Read<TeamsTournamentDTO>,
        R"({"TeamRecords":{"Records":[{"Rank":1}],"NextCursor":"c"},"UserRecords":{"Records":[{"UserData":{"Id":"u"}}]}})"},
    {Read<UserABTestList>, R"({"Active":{"Store":{"TestName":"Store","GroupName":"a","EndTs":9}}})"},
    {Read<ExchangesInbox>, R"({"Items":[{"Id":"x","targetId":"y","Type":1,"CreateTS":5}]})"},
    {Read<BankItemsDTO>, R"({"Items":[{"Id":"Coin","Value":5}],"Meta":{"reason":"gift"}})"}};

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (size) Readers[data[0] % std::size(Readers)].Read({(const char*)data + 1, size - 1});
    return 0;
}

// The good documents go into the folder that is named first.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    Log::Off();
    for (size_t i = 0; *count > 1 && (*arguments)[1][0] != '-' && i < std::size(Readers); ++i)
        std::ofstream((*arguments)[1] + ("/good-" + std::to_string(i))) << char(i) << Readers[i].Good;
    return 0;
}
