#include "Common/Ads/AdPause.h"
#include "Common/Analytics/EventFile.h"
#include "Common/Menu/MenuWorld.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/IBankApi.h"
#include <set>

namespace
{
// The three networks in one. It tells them apart by the ids that the test's adapters were given.
struct ScriptedAdNetwork : Object, IAdNetwork
{
    std::set<std::string> HasAdverts;
    Showing Outcome;
    std::string Calls;
    std::optional<bool> IsEarned;  // what the caller was told

    Task<std::string> Initialize(Account account) override
    {
        Calls += "init(" + account.Key + ") ";
        co_return "";
    }
    Task<std::string> Load(std::string adId) override
    {
        Calls += "load(" + adId + ") ";
        co_await NextFrame(Life());
        co_return HasAdverts.contains(adId) ? "" : "no fill";
    }
    Task<Showing> Show(std::string adId) override
    {
        Calls += "show(" + adId + ") ";
        co_await NextFrame(Life());
        co_return Outcome;
    }
};

Task<> Watch(ScriptedAdNetwork& network, AdManager& ads)
{
    network.IsEarned = co_await ads.ShowRewardedAd(AdPlacement::Merge);
}

constexpr char ThreeAdapters[] = R"({
    "components": [{"type": "AdManager", "_adManagers": ["A", "B", "C"]}],
    "children": [
        {"name": "A", "components": [{"type": "AdUnitAdManager", "_adUnitId": "unit"}]},
        {"name": "B", "components": [{"type": "ZoneAdManager", "_appKey": "app", "_zoneId": "zone"}]},
        {"name": "C", "components": [
            {"type": "PlacementAdManager", "_androidGameID": "game", "_androidVideoPlacement": "place"}]}]})";
}  // namespace

struct AdTests : MenuWorld
{
    int CountInEvents(std::string_view name)
    {
        const std::string events = Get<Files>().Read(Data / EventFile::Name).value_or("");
        int count = 0;
        for (size_t at = 0; (at = events.find(name, at)) != std::string::npos; ++at) ++count;
        return count;
    }
};

TEST_F(AdTests, TheFirstNetworkWithAnAdvertShowsItAndOnlyAWatchedOnePays)
{
    const IAdNetwork::Showing watched{true, ""}, skipped{false, ""}, broken{false, "broken"},
        reset{false, "reset", true};
    const struct
    {
        std::set<std::string> HasAdverts;
        IAdNetwork::Showing Outcome;
        std::string Calls;      // from the request on
        const char* Completed;  // what is reported; null: nothing is earned
    } cases[] = {
        {{}, watched, "load(unit) load(zone) load(place) ", nullptr},
        {{"unit", "zone", "place"}, watched, "show(unit) load(unit) ", "RewardedAdComplete_AdUnit"},
        {{"unit", "zone", "place"}, broken, "show(unit) load(unit) ", nullptr},
        {{"zone", "place"}, watched, "load(unit) show(zone) ", "RewardedAdComplete_Zone"},
        {{"zone"}, skipped, "load(unit) show(zone) ", nullptr},
        {{"place"}, watched, "load(unit) load(zone) show(place) load(place) ", "RewardedAdComplete_Placement"},
        {{"place"}, reset, "load(unit) load(zone) show(place) init(game) load(place) ", nullptr},
    };
    for (const auto& [hasAdverts, outcome, calls, completed] : cases)
    {
        SCOPED_TRACE(calls);
        const OwnedScope scope = Scope::Open(*Menu);
        auto& network = scope->Add<ScriptedAdNetwork, IAdNetwork>();
        network.HasAdverts = hasAdverts;
        network.Outcome = outcome;
        const Template adapters("test", Json::Parse(ThreeAdapters), Get<ComponentTypes>());
        auto& ads = adapters.Copy(*scope, *Page).Get<AdManager>();
        Step(3);
        EXPECT_EQ(network.Calls, "init() load(unit) init(app) init(game) load(place) ");
        ads.IsReady();  // the second network loads only when it is asked
        Step(3);

        const int reported = CountInEvents("ad_viewed");
        network.Calls.clear();
        Watch(network, ads).Forget();
        Step(30);
        EXPECT_EQ(network.Calls, calls);
        EXPECT_EQ(network.IsEarned, completed != nullptr);
        EXPECT_EQ(CountInEvents("ad_viewed"), reported + (completed ? 1 : 0));
        if (completed) EXPECT_EQ(CountInEvents(completed), 1);
        ads.Owner().DestroyNow();
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(AdTests, APauseEndsInTimeAlsoAfterTheSecondsHaveOutgrownTheWallet)
{
    const auto end = [&] { return MergePause.End(Wallet(), Get<IOnlineTime>()); };
    for (int64_t start : {int64_t(1714564800), int64_t(INT32_MAX) - 100, int64_t(4000000000)})
    {
        SCOPED_TRACE(start);
        SetTime(std::chrono::seconds(start));
        EXPECT_LE(end(), Now());
        const int64_t due = Now() + MergePause.Length;
        MergePause.Begin(Get<IBankApi>(), Wallet(), Get<IOnlineTime>());
        EXPECT_EQ(end(), due);
        PassTime(std::chrono::seconds(MergePause.Length - 10));
        EXPECT_EQ(end(), due);
        PassTime(std::chrono::hours(-1));  // the clock is set back: the pause began in a future that is gone
        EXPECT_LE(end(), Now());
    }
}
