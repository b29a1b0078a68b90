#include "Engine/Base/Clock.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Services/Scope.h"
#include "Framework/SDictionary.h"
#include "Framework/Utility/AddressableLoader.h"
#include "Framework/Utility/BundleLoader.h"
#include "Framework/Utility/CatmullRomCurve.h"
#include "Framework/Utility/CrashTrack.h"
#include "Framework/Utility/DeferredCall.h"
#include "Framework/Utility/ExclusiveBlock.h"
#include "Framework/Utility/GameUpdate.h"
#include "Framework/Utility/MidnightUtility.h"
#include "Framework/Utility/ResourceLoader.h"
#include "Framework/Utility/Serialization.h"
#include "Framework/Utility/StaticVariables.h"
#include <gtest/gtest.h>
#include <thread>
#include <zlib.h>

using namespace std::chrono_literals;

TEST(SDictionary, ReadsObjectsAndPairs)
{
    auto map = FromJson<SDictionary<std::string, int>>(
        R"([{"Key":"a","Value":1},{"Key":"b","Value":2},{"Key":"a","Value":3}])");
    EXPECT_EQ(map.ToString(), "[a:1, b:2]");
    EXPECT_THROW(map.Add("a", 5), std::invalid_argument);
    EXPECT_FALSE(map.Remove("a", 2));
    EXPECT_TRUE(map.Remove("a", 1));
    int value = 9;
    EXPECT_FALSE(map.TryGetValue("a", value));
    EXPECT_EQ(value, 0);
    FromJson(map, R"({"c":7})");
    EXPECT_EQ(map.ToString(), "[c:7]");
    FromJson(map, "null");
    EXPECT_EQ(map.ToString(), "[]");
    EXPECT_EQ((SDictionary<std::string, Json>{{"a", nullptr}}.ToString()), "[a:]");
}

TEST(GZip, PacksTextsThatOtherToolsRead)
{
    // Made by Python's gzip and base64 modules.
    EXPECT_EQ(GZip::Unzip(R"(+,^C)z!X#K(]!;'CbDkUB>Eu:SDQLV+G.ZqWEeP%qH[:s!Pk('?U()7(FGs^F!Q]jM@42*U!!)"),
        "{\"سلام\":\"دنیا 🌍\",\"n\":[1,2,3]}");
    for (std::string text :
        {std::string(), std::string("a"), std::string("سلام"), std::string(100'000, 'x'), std::string(9, '\0')})
        EXPECT_EQ(GZip::Unzip(GZip::Zip(text)), text);
    EXPECT_EQ(Serialization::Deserialize<std::vector<int>>(Serialization::Serialize(std::vector{1, 2}, true), true),
        (std::vector{1, 2}));
    EXPECT_EQ(Serialization::Serialize(std::string("as it is")), "as it is");
    EXPECT_EQ(Serialization::Serialize(std::optional<int>()), "null");

    for (auto [bytes, text] : {std::pair(std::string(4, '\0'), "z"), {std::string(5, '\0'), "z!!"}, {"a", "@/"},
             {"ab", "@:B"}, {"abc", "@:E^"}, {std::string(3, '\0'), "!!!!"}, {"\xff\xff\xff\xff", "s8W-!"}})
    {
        EXPECT_EQ(ToAscii85(bytes), text);
        EXPECT_EQ(FromAscii85(text), bytes);
    }
}

TEST(GZip, RefusesWhatIsNoPackedText)
{
    std::string bomb(GZip::MaxSize + 1, ' ');
    std::string good = GZip::Zip("some text");
    for (std::string text : {std::string(R"({"a":1})"), std::string("!"), std::string("s8W-\""), std::string("a!z!!"),
             good.substr(0, good.size() - 6), "z" + good, good + "!!!!!", GZip::Zip(bomb), std::string()})
    {
        try
        {
            GZip::Unzip(text);
            ADD_FAILURE() << text.substr(0, 50);
        }
        catch (const CompressionException& error)
        {
            EXPECT_STREQ(error.what(), "Decompression failed. Make sure compression is enabled on the server.");
            EXPECT_TRUE(error.Cause);
        }
    }
    // Malformed sequences of bytes become marks; the text around them stays.
    EXPECT_EQ(GZip::Unzip(GZip::Zip("a\xff\xd8\xb3\xe2\x82z")), "a\uFFFDس\uFFFDz");
}

TEST(DeferredCall, RunsOnce)
{
    int count = 0;
    DeferredCall call = DeferredCall::Create([&](int by) { count += by; }, 2);
    DeferredCall moved = std::move(call);
    moved.Dispose();
    moved.Dispose();
    call.Dispose();
    EXPECT_EQ(count, 2);
    {
        auto scope = DeferredCall::Create([&] { ++count; });
    }
    EXPECT_EQ(count, 3);

    bool fails = true;
    auto unsure = DeferredCall::Create([&] {
        if (std::exchange(fails, false)) throw std::runtime_error("not yet");
        ++count;
    });
    EXPECT_THROW(unsure.Dispose(), std::runtime_error);
    EXPECT_TRUE(unsure.IsArmed());
    unsure.Dispose();
    EXPECT_EQ(count, 4);

    // Its own holder may go while it runs.
    auto holder = std::make_unique<DeferredCall>();
    *holder = DeferredCall::Create([&] {
        holder.reset();
        ++count;
    });
    holder->Dispose();
    EXPECT_EQ(count, 5);

    // A holder that gets another step undoes its own at once.
    DeferredCall held = DeferredCall::Create([&] { ++count; }), next;
    held = std::move(next);
    EXPECT_EQ(count, 6);
}

namespace
{
class Bank : public Object
{
public:
    explicit Bank(bool abort) : Block(abort) {}
    ExclusiveBlock Block;
    std::string Story;
    Task<> Pay(char name, Task<> server)
    {
        auto turn = co_await Block.Lock();
        Story += name;
        co_await server;
        Story += '.';
        turn.Dispose();
        Story += name;
    }
};
}  // namespace

TEST(ExclusiveBlock, LetsOneThroughAtATimeInTheOrderOfAsking)
{
    FrameLoop loop;
    OwnedScope scope = Scope::Open(loop);
    auto& bank = scope->Add<Bank>(false);
    Completion<> a(CancelToken{}), b(CancelToken{}), c(CancelToken{});
    Task<> first = bank.Pay('a', a.Wait()), second = bank.Pay('b', b.Wait()), third = bank.Pay('c', c.Wait());
    EXPECT_EQ(bank.Story, "a");
    b.Set();
    a.Set();  // the next goes on inside the release
    EXPECT_EQ(bank.Story, "a.b.cba");
    EXPECT_TRUE(bank.Block.IsLocked());
    c.Fail(std::make_exception_ptr(std::runtime_error("no answer")));
    EXPECT_FALSE(bank.Block.IsLocked());
    EXPECT_TRUE(third.Error());

    auto& strict = scope->Add<Bank>(true);
    Completion<> d(CancelToken{});
    Task<> held = strict.Pay('d', d.Wait()), refused = strict.Pay('e', {});
    EXPECT_EQ(refused.Status(), TaskStatus::Cancelled);
    d.Set();
    EXPECT_EQ(strict.Pay('f', {}).Status(), TaskStatus::Succeeded);
}

namespace
{
class DeviceData : public testing::Test
{
protected:
    TemporaryFolder Temporary;
    Path Folder = Temporary.Path();
    Files Store{Folder / "data", Folder / "assets"};
};

class Move : public GameUpdate
{
public:
    using GameUpdate::GameUpdate;
    int Runs = 0;
    bool Fails = false;
    int UpdateNo() const override { return 12; }
    void ExecuteUpdateInternal() override
    {
        ++Runs;
        if (Fails) throw std::runtime_error("no room");
    }
};
}  // namespace

TEST_F(DeviceData, UpdatesRunOnceForEachKindOfBuild)
{
    Preferences preferences(Store);
    PlayerPrefsPro release(preferences, {false}), development(preferences, {true});
    Move update(release), other(development);
    update.Fails = true;
    EXPECT_THROW(update.ExecuteUpdate(), std::runtime_error);
    update.Fails = false;
    update.ExecuteUpdate();
    update.ExecuteUpdate();
    other.ExecuteUpdate();
    EXPECT_EQ(update.Runs, 2);
    EXPECT_EQ(other.Runs, 1);

    Preferences stored(Store);
    EXPECT_EQ(stored.Get("GameUpdate12", 0), 1);
    EXPECT_TRUE(stored.Has("GameUpdate12-dev"));
    release.DeleteAll();
    EXPECT_FALSE(development.HasKey("GameUpdate12"));
}

TEST_F(DeviceData, AuthoredConstantsAndAddresses)
{
    Store.Write(Store.Packaged() / "icons/coin.json", R"({"Name":"coin"})");
    Store.Write(Store.Packaged() / "variables.json",
        R"({"Coin_Icon":"icons/coin","None":"","Tries":3,"Pause":0.5,"IsOpen":true,"Frame":{"Object":"icons/coin"},"Title":{"Text":"ShopTitle"},"More":{"Group":{"a":1}}})");
    Store.Write(Store.Packaged() / "bundles/small.json", R"({"one":{"Name":"1"},"two":{"Name":"2"}})");
    struct Icon
    {
        std::string Name;
        void Fields(FieldList& f) { f("Name", Name); }
    };
    Assets assets(Store);
    auto variables = assets.Load<StaticVariables>("variables");
    EXPECT_EQ(variables->GetAddressableVariable<Icon>("Coin_Icon", assets)->Name, "coin");
    EXPECT_EQ(variables->GetAddressableVariable<Icon>("None", assets), nullptr);
    EXPECT_EQ(variables->GetObject<Icon>("Frame", assets)->Name, "coin");
    EXPECT_EQ(variables->GetInt("Coin_Icon", 7), 7);
    EXPECT_EQ(variables->GetInt("Pause", 7), 7);
    EXPECT_EQ(variables->GetFloat("Pause"), 0.5f);
    EXPECT_TRUE(variables->GetBool("IsOpen"));
    EXPECT_EQ(variables->GetLocalizedString("Title"), "ShopTitle");
    EXPECT_EQ(variables->GetNestedVariablesGroup("More")->GetInt("a"), 1);
    EXPECT_EQ(variables->GetNestedVariablesGroup("Tries"), nullptr);

    EXPECT_EQ(AddressableLoader("icons/coin").Name(), "coin");
    EXPECT_EQ(AddressableLoader("coin").Name(), "coin");
    EXPECT_EQ(AddressableLoader().GetAsset<Icon>(assets), nullptr);
    BundleLoader two;
    FromJson(two, R"({"name":"x","bundleName":"small","path":"two"})");
    EXPECT_EQ(two.GetAsset<Icon>(assets)->Name, "2");
    Store.Write(Store.Packaged() / "bundles/small.json", R"({"two":{"Name":"new"}})");
    BundleLoader::UnloadBundle(assets, "other");
    EXPECT_EQ(two.GetAsset<Icon>(assets)->Name, "2");  // still open
    BundleLoader::UnloadBundle(assets, "small");
    EXPECT_EQ(two.GetAsset<Icon>(assets)->Name, "new");
    EXPECT_EQ((ResourceLoader{"coin", "pictures"}.GetAsset<Icon>(assets, "pictures", "icons")->Name), "coin");
    EXPECT_EQ((ResourceLoader{"gone", "icons/coin"}.GetAsset<Icon>(assets)->Name), "coin");
}

struct ShopDialog
{
    [[gnu::noinline]] static void Open()
    {
        CrashTrack::SetMethod();
        asm volatile("");  // no tail call
    }
};

TEST_F(DeviceData, CrashReportsSayWhatWasGoingOn)
{
    FrameLoop loop;
    {
        CrashTrack track(Store, loop);
        track.Set("Level", "12");
        std::thread([&] { track.Set("Worker", "busy"); }).join();
        EXPECT_EQ(Store.Read(Store.Data() / "crash.txt"), "Level: 12\n");
        loop.Step(0.1);
        EXPECT_EQ(Store.Read(Store.Data() / "crash.txt"), "Level: 12\nWorker: busy\n");
        ShopDialog::Open();
        EXPECT_NE(CrashTrack::ThreadData().find("1: ShopDialog.Open"), std::string::npos) << CrashTrack::ThreadData();
        for (int i = 0; i < 10; ++i) CrashTrack::SetMethod("mark " + std::to_string(i));
        EXPECT_NE(CrashTrack::ThreadData().find("\nCM: 0\nST0 :\nmark 9\nST1 :\nmark 0\n"), std::string::npos)
            << CrashTrack::ThreadData();
    }
    EXPECT_FALSE(Store.Read(Store.Data() / "crash.txt"));

    for (bool isInThread : {false, true})  // which has left no marks
    {
        EXPECT_EXIT(
            {
                CrashTrack dying(Store, loop);
                dying.Set("Level", "13");
                CrashTrack::SetMethod("the last thing");
                if (isInThread) std::thread(CrashTrack::ForceCrashNative).join();
                CrashTrack::ForceCrashNative();
            },
            testing::KilledBySignal(SIGABRT), "");
        CrashTrack next(Store, loop);
        const std::string report = Store.Read(Store.Data() / "last-crash.txt").value_or("");
        EXPECT_TRUE(report.starts_with("Level: 13\nSignal: ABRT\n")) << report;
        for (const char* told : {"the last thing", "ForceCrashNative"})
            EXPECT_NE(report.find(told), std::string::npos) << report;
    }
}

TEST(MidnightUtility, IsTheNextOneOfTheDevice)
{
    Clock clock;
    clock.Set(TimeZone{.Base = 3h + 30min});
    const std::chrono::sys_seconds day = std::chrono::sys_days(std::chrono::year(2024) / 2 / 29);
    const int64_t midnight = day.time_since_epoch().count() - 12'600;
    EXPECT_EQ(MidnightUtility::GetMidNight(clock, midnight - 1), midnight);
    EXPECT_EQ(MidnightUtility::GetMidNight(clock, midnight - 86400), midnight);
    EXPECT_EQ(MidnightUtility::GetMidNight(clock, midnight), midnight + 86400);
}

TEST(CatmullRomCurve, BendsTheWay)
{
    EXPECT_EQ(CatmullRomCurve::GetMiddlePoint({0, 0, 5}, {10, 10, 5}, true, 2), Vector3(20 / 3.0f, 10 / 3.0f, 0));
    EXPECT_EQ(CatmullRomCurve::GetMiddlePoint({0, 0, 5}, {10, 10, 5}, false, 2), Vector3(10 / 3.0f, 20 / 3.0f, 0));
    EXPECT_EQ(CatmullRomCurve::GetMiddlePoint({1, 2}, {3, 4}, true, 0), Vector3(1, 4, 0));
    EXPECT_EQ(CatmullRomCurve::GetTwoPointCurveV2({1, 2, 5}, {4, 6}, true, 10)[1], Vector3(-8, 6, 0));
}
