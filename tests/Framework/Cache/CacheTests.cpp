/*
 * Checks what a player finds again after restarts, kills, damaged files, a full disk and a change
 * of account. CacheTests builds on PlayerWorld: a script says what the server answers, the program
 * is loaded, stepped and started anew, and then the wallet, the files and the calls counted at the
 * server are compared. Cached objects lie in encrypted files, while their keys and initialization
 * values lie in the preferences, so several tests damage or cut off just one side. Many tests let
 * LoadAndSettle reach a good saved state first, since their later steps rely on it.
 */
#include "Engine/Data/FullDisk.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Cache/AESEncription.h"
#include "Framework/Cache/OfflineStorageSync.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Player/DataInstaller.h"
#include "Framework/Player/PlayerWorld.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Users/MyProfile.h"
#include <random>

struct CacheTests : PlayerWorld
{
    Files Disk{Data, Data};

    CacheTests() { Say("get_tutorial_data", R"({"Value": {"VersionNo": 3, "PassedTutorials": ["swap"]}})"); }
    Path FileOf(const std::string& type) const
    {
        return Data / "object-cache" / (ObjectCache::GetHashString(type) + ".kvo");
    }
    bool HasPassedSwap() { return Get<TutorialData>().IsTutorialPassed("swap"); }
};

TEST_F(CacheTests, WhatIsUnboundIsFoundNoMore)
{
    const size_t all = Project->All<OnlineStorageObject>().size();
    const TutorialData& held = Get<TutorialData>();
    DataInstaller::UnbindUserData<TutorialData>(*Project);
    EXPECT_EQ(Project->Find<TutorialData>(), nullptr);
    EXPECT_EQ(Project->All<OnlineStorageObject>().size(), all - 1);
    // The reference is used after the unbinding, so the object has to outlive its place in the
    // scope.
    EXPECT_FALSE(held.IsTutorialPassed("swap"));
}

TEST_F(CacheTests, TheSecondStartNeedsNoServer)
{
    Say("get_bank_defs", GZip::Zip(R"({"Value": {"Currencies": {"Ruby": {"Id": "Ruby"}}}})"));
    LoadAndSettle();
    EXPECT_EQ(ObjectCache::GetHashString("abc"), "900150983CD24FB0D6963F7D28E17F72");
    for (const OnlineStorageObject* object : Project->All<OnlineStorageObject>())
    {
        const std::string type = ShortTypeName(typeid(*object));
        // Both directions are checked: an object whose OnlineGet() holds must leave no file, and
        // any other must have one.
        EXPECT_EQ(exists(FileOf(type)), !object->OnlineGet()) << type;
    }
    EXPECT_EQ(Disk.Read(FileOf("MyProfile"))->find("Mahtab"), std::string::npos);

    KillAndStart();
    Get<Web>().IsUnplugged = true;
    ASSERT_TRUE(Load());
    EXPECT_EQ(Owned("Level"), 7);
    EXPECT_TRUE(HasPassedSwap());
    EXPECT_EQ(Get<MyProfile>().Profile()->Username, "Mahtab");
    EXPECT_EQ(Get<BankDef>().Currencies.size(), 1u) << "what the server has dropped is gone";
    EXPECT_EQ(Lines.Faults(), "");

    Start();
    ASSERT_TRUE(Load());
    Step(Second);
    EXPECT_EQ(CallsOf("bundles_get_all"), 0);
    EXPECT_EQ(CallsOf("get_bank_defs") + CallsOf("users_get_profile") + CallsOf("teams_get_current"), 3);
}

TEST_F(CacheTests, ADefinitionThatIsReadAnewIsSavedAnew)
{
    LoadAndSettle();
    Say("get_bank_defs", GZip::Zip(R"({"Value": {"Currencies": {"Ruby": {"Id": "Ruby"}}}})"));
    // In the first pass nothing has read the new definition, so there is nothing new to save. In
    // the second it is read and has to be written although a file exists already.
    for (bool isReadAnew : {false, true})
    {
        if (isReadAnew) Get<OfflineStorageSync>().OnlineGet(Get<BankDef>()).Forget();
        Step(Second);
        Get<Topic<SaveOfflineData>>().Publish();
        Step(Second);
    }
    KillAndStart();
    Get<Web>().IsUnplugged = true;
    ASSERT_TRUE(Load());
    EXPECT_EQ(Get<BankDef>().Currencies.size(), 1u);
}

TEST_F(CacheTests, ADamagedFileIsReadAnewFromTheServer)
{
    // Each damage breaks another link: a byte cut off the file, the file removed, its
    // initialization value replaced, all preferences erased, and at last a file that was saved
    // properly but holds values of wrong types.
    const std::function<void(const char*)> damages[] = {
        [&](const char* type) { resize_file(FileOf(type), file_size(FileOf(type)) - 1); },
        [&](const char* type) { remove(FileOf(type)); },
        [&](const char* type) { Get<PlayerPrefsPro>().SetString(ObjectCache::GetHashString(type) + "-iv", "!"); },
        [&](const char*) { Get<PlayerPrefsPro>().DeleteAll(); },
        [&](const char* type) {
            const ObjectCache::File file{type, R"({"Wallet": 1, "VersionNo": "x"})"};
            Get<ObjectCache>().SaveFiles({&file, 1});
        }};
    LoadAndSettle();
    for (const auto& damage : damages)
        for (const char* type : {"UserWallet", "TutorialData"})
        {
            SCOPED_TRACE(type);
            StartOffline();
            damage(type);
            EXPECT_FALSE(Load()) << "the player begins nothing anew that the server knows of";
            Step(Second);

            Get<Web>().IsUnplugged = false;
            ASSERT_TRUE(Load());
            EXPECT_EQ(Owned("Level"), 7);
            EXPECT_TRUE(HasPassedSwap());
            Step(Second);
        }
}

TEST_F(CacheTests, ADamagedDocumentWhoseWriteStillWaitsIsTakenFromTheQueue)
{
    LoadAndSettle();
    Get<Web>().IsUnplugged = true;
    Get<TutorialData>().AddPassedTutorial("bomb");
    // The write cannot reach the server and waits. Its file is removed after the kill, so the load
    // has to put together the server's "swap" and the waiting "bomb".
    Get<IStorageApi>().Set(Get<TutorialData>(), true).Forget();
    Step();
    KillAndStart();
    remove(FileOf("TutorialData"));
    ASSERT_TRUE(Load());
    Step(Second);
    EXPECT_EQ(Get<TutorialData>().PassedTutorials(), (Texts{"swap", "bomb"}));
    EXPECT_NE(PayloadOf("set_tutorial_data").find("bomb"), std::string::npos);
}

TEST_F(CacheTests, TheGroupsOfTestsAreKnownFromTheStart)
{
    Say("ab_tests_get_all", R"({"Active": {"Look": {"TestName": "Look", "GroupName": "b", "EndTs": 4000000000}}})");
    LoadAndSettle();
    KillAndStart();
    // Asked before any Load: the group has to come from what the last run kept.
    ASSERT_TRUE(Get<UserABTestList>().GroupOf("Look"));
    EXPECT_EQ(*Get<UserABTestList>().GroupOf("Look"), "b");
    ForgetPlayerData(*Project);
    Start();
    EXPECT_FALSE(Get<UserABTestList>().GroupOf("Look")) << "those of another account";
}

TEST_F(CacheTests, WhatWasNeverReadGetsNoFile)
{
    Get<Web>().IsUnplugged = true;
    LoadAndSettle();
    EXPECT_TRUE(Get<MyProfile>().IsGuestProfile());
    EXPECT_EQ(Owned("Coin"), 1000);
    // A file of mere defaults would be taken for known data at the next start.
    EXPECT_FALSE(exists(FileOf("TutorialData")));

    for (int start = 0; start < 3; ++start, Start()) LoadAndSettle();
    EXPECT_TRUE(Load() && HasPassedSwap());
    EXPECT_EQ(Owned("Level"), 7);
    EXPECT_TRUE(Get<PlayerPrefsPro>().HasKey("AB-Test-Deleted"));
}

TEST_F(CacheTests, ASaveIsWholeWhereverItIsCutOff)
{
    LoadAndSettle();
    const Path wallet = FileOf("UserWallet"), preferences = Data / "preferences.json";
    const Bytes oldWallet = *Disk.Read(wallet), oldPreferences = *Disk.Read(preferences);
    Get<Topic<SaveOfflineData>>().Publish();
    Get<UserWallet>().Set("Coin", 600);  // after the save was asked for
    Step();
    const Bytes newWallet = *Disk.Read(wallet), newPreferences = *Disk.Read(preferences);

    // The new wallet lies beside the old one as ".next", and the preferences decide which counts.
    // With the old preferences the old wallet is read, 500 coins; with the new ones the ".next"
    // file takes its place, 600. So a cut before or after the saving of the keys leaves one whole
    // state.
    for (bool wereKeysSaved : {false, true})
    {
        Project.reset();
        Disk.Write(wallet, oldWallet);
        Disk.Write(wallet.string() + ".next", newWallet);
        Disk.Write(preferences, wereKeysSaved ? newPreferences : oldPreferences);
        StartOffline();
        ASSERT_TRUE(Load());
        EXPECT_EQ(Owned("Coin"), wereKeysSaved ? 600 : 500);
    }
}

TEST_F(CacheTests, NoSaveOfPreferencesPartsARequestFromItsEffect)
{
    LoadAndSettle();
    // Preferences saved within a frame must not get ahead of the request made in it. Killed before
    // the frame is over, everything is missing: 500 coins, no request, Seen 0. Killed after it,
    // everything is there: 400 coins, a request, Seen 1. The false round comes first, as the other
    // leaves its data behind.
    for (bool isFrameOver : {false, true})
    {
        Bank().Sink(BankItem{"Coin", 100}).Forget();
        Get<PlayerPrefsPro>().SetInt("Seen", 1);
        Get<PlayerPrefsPro>().Save();
        if (isFrameOver) Step();
        KillAndStart();
        Get<Web>().IsUnplugged = true;
        ASSERT_TRUE(Load());
        EXPECT_EQ(Owned("Coin"), isFrameOver ? 400 : 500);
        EXPECT_EQ(Get<OfflineDataValidator>().ExistAnyPendingRequest(), isFrameOver);
        EXPECT_EQ(Get<PlayerPrefsPro>().GetInt("Seen"), isFrameOver);
    }
}

TEST_F(CacheTests, DamagedPreferencesCostTheLastSaveAndNothingElse)
{
    LoadAndSettle();
    Get<Web>().IsUnplugged = true;
    // Each sink is followed by a step of its own: 400, 380, 377. With the last preferences ruined
    // the state before them counts, 380, and two requests are left to send.
    for (int coins : {100, 20, 3})
    {
        Bank().Sink(BankItem{"Coin", coins}).Forget();
        Step();
    }
    Disk.Write(Data / "preferences.json", "");
    KillAndStart();
    // The first start must not use up or overwrite what the second has to recover from.
    KillAndStart();  // before the first save
    Get<Web>().IsUnplugged = true;
    ASSERT_TRUE(Load());
    EXPECT_EQ(Owned("Coin"), 380);
    EXPECT_TRUE(HasPassedSwap());
    EXPECT_EQ(Lines.Faults().find("Cannot"), std::string::npos) << Lines.Faults();

    Get<Web>().IsUnplugged = false;
    Step(15 * Second);
    EXPECT_EQ(CallsOf("generic_sink"), 2);
}

TEST_F(CacheTests, AFullDiskCostsNothingAndIsSavedToLater)
{
    LoadAndSettle();
    Get<Web>().IsUnplugged = true;
    {
        FullDisk full;
        EXPECT_TRUE(Await(Bank().Sink(BankItem{"Coin", 100})).IsSuccessful());
        EXPECT_FALSE(Await(Get<IStorageApi>().Set(Get<TutorialData>(), true)).IsSuccessful()) << "it is told";
        Step(10 * Second);
    }
    EXPECT_TRUE(Get<OfflineStorageSync>().HasSaveFailed());
    // Ten seconds on a full disk are told in one line, not in one for each attempt.
    EXPECT_EQ(std::ranges::count(Lines.Faults(), '\n'), 1) << Lines.Faults();
    EXPECT_NE(Get<ObjectCache>().ReadFile("UserWallet").find("500"), std::string::npos) << "the old file is readable";

    Step(3 * Second);
    KillAndStart();
    ASSERT_TRUE(Load());
    EXPECT_EQ(Owned("Coin"), 400);
    Step(Second);
    EXPECT_EQ(CallsOf("generic_sink"), 1);
}

// Else the next start would take over the server's wallet, and find the prize in it still unclaimed.
TEST_F(CacheTests, TheServerHearsOfNothingThatIsNotSaved)
{
    LoadAndSettle();
    {
        FullDisk full;
        Bank().Source(BankItem{"Coin", 100}).Forget();
        Step(10 * Second);
        EXPECT_EQ(CallsOf("generic_source"), 0);
    }
    Step(3 * Second);
    EXPECT_EQ(CallsOf("generic_source"), 1);
}

TEST_F(CacheTests, EveryWriteHasAKeyOfItsOwn)
{
    PlayerPrefsPro development(Get<Preferences>(), DevelopmentBuild{true});
    const std::string first = AESEncription::Encrypt("text", "F", development);
    // Nothing differs between the two calls, so the difference has to come from what Encrypt makes
    // anew each time.
    const std::string second = AESEncription::Encrypt("text", "F", development);
    EXPECT_NE(first, second);
    EXPECT_EQ(AESEncription::Decrypt(second, "F", development), "text");
    // Both use the same Preferences, but the development build keeps its key under a name of its
    // own, so the other finds none that fits.
    EXPECT_EQ(AESEncription::Decrypt(second, "F", Get<PlayerPrefsPro>()), std::nullopt);
    EXPECT_EQ(Get<Preferences>().Get<std::string>("F-key-dev", "").size(), 44u);
}

TEST_F(CacheTests, PlainFilesOfEarlyVersionsAreMovedIn)
{
    // The cache already holds Level 9, so the plain file with 2 must not replace it.
    const ObjectCache::File newer{"UserWallet", R"({"Wallet": {"Level": 9}})"};
    Get<ObjectCache>().SaveFiles({&newer, 1});
    Disk.Write(Data / "data-cache/UserWallet.json", R"({"Wallet": {"Level": 2}})");
    Disk.Write(Data / "data-cache/TutorialData.json", R"({"PassedTutorials": ["swap"]})");
    Disk.Write(Data / "data-cache/Retired.json", "{}");
    Get<Web>().IsUnplugged = true;
    {
        FullDisk full;
        // With no room for the new files the load fails and must leave the plain ones in place, as
        // the second Load needs them.
        EXPECT_FALSE(Load());
    }
    ASSERT_TRUE(Load());
    EXPECT_EQ(Owned("Level"), 9);
    EXPECT_TRUE(HasPassedSwap());
    EXPECT_FALSE(exists(Data / "data-cache"));
}

TEST_F(CacheTests, AnotherAccountTakesThePlaceOfThePlayer)
{
    Say("get_zestle_pass_data", R"({"Value": {"VersionNo": 9, "NormalPassStates": [true, false]}})");
    LoadAndSettle();
    Break("generic_sink");
    Bank().Sink(BankItem{"Coin", 100}).Forget();
    // The read is left unanswered, so that its answer can arrive after the account has changed. It
    // still ends successfully, but its data must not reach the new account's object.
    Server.Answer("/call/get_zestle_pass_data", std::nullopt);
    const Task<Response> lateRead = Get<IStorageSync>().OnlineGet(Get<ZestlePassData>());
    Step(Second);
    const auto late = Server.Unanswered;
    ForgetPlayerData(*Project);
    late->Set(ScriptedServer::Payload(R"({"Value": {"VersionNo": 9, "NormalPassStates": [true, false]}})"));
    EXPECT_TRUE(Await(lateRead).IsSuccessful());
    EXPECT_EQ(Owned("Level"), 0);
    EXPECT_FALSE(Get<ZestlePassData>().IsNormalPrizeClaimed(0)) << "a new account has no record that would replace it";
    Forget();

    Say("wallet_get", R"({"Wallet": {"Level": 40}})");
    // Versions 1 and 2 are below the 3 and 9 of the former account and must be taken all the same.
    Say("get_tutorial_data", R"({"Value": {"VersionNo": 1, "PassedTutorials": ["bomb"]}})");
    Say("get_zestle_pass_data", R"({"Value": {"VersionNo": 2, "NormalPassStates": [false, true]}})");
    ASSERT_TRUE(Load());
    Step(20 * Second);
    EXPECT_EQ(CallsOf("generic_sink"), 0);
    StartOffline();
    ASSERT_TRUE(Load());
    EXPECT_EQ(Owned("Level"), 40);
    EXPECT_EQ(Get<TutorialData>().PassedTutorials(), Texts{"bomb"});
    EXPECT_FALSE(Get<ZestlePassData>().IsNormalPrizeClaimed(0));
    EXPECT_TRUE(Get<ZestlePassData>().IsNormalPrizeClaimed(1));
}

// With --gtest_shuffle --gtest_repeat=N every round draws other damage.
TEST_F(CacheTests, NoAnswerCrashesOrHangsTheStart)
{
    // Well-formed answers with extreme content: an amount at INT32_MIN, a time next to INT64_MIN,
    // an index of -1 and empty objects.
    const Texts whole{R"({"Value": {"VersionNo": 9, "PassedTutorials": ["a"], "Events": {"e": {"Levels": [{}]}}}})",
        R"({"Value": {"Currencies": {"Heart": {"Id": "Heart", "IsAutoSource": true, "AutoSourceInterval": 1}}}})",
        R"({"Wallet": {"Heart": -2147483648}, "AutoSourceRemTimes": {"Heart": -9223372036854775807}, "Version": 1})",
        R"({"Profile": {"Id": "me"}, "ActiveEvents": {"e": {"Id": "e", "CurrentLevelIndex": -1}}, "Items": [{}]})"};
    const Texts splinters{"", "null", "[", "}", "\"", "-", "1e99", "{}", "\xff"};
    // Without shuffling the factor is 0, so the seed is the same in each run; with it the seed of
    // the round counts.
    std::mt19937 random(unsigned(testing::UnitTest::GetInstance()->random_seed()) * GTEST_FLAG_GET(shuffle));
    Server.Scripts.clear();
    Server.Scripts["*"] = [&](const WebRequest& request) {
        std::string text = whole[random() % whole.size()];
        // About half of the answers get up to 5 characters replaced by a splinter. The position
        // stays below the size, as replace throws beyond it; a count that runs past the end is
        // cut.
        if (random() % 2) text.replace(random() % text.size(), random() % 6, splinters[random() % splinters.size()]);
        // Definitions are expected zipped; about one in eight of them comes plain.
        const bool isPacked = request.Address.find("_def") != std::string::npos && random() % 8 != 0;
        return ScriptedServer::Payload(isPacked ? GZip::Zip(text) : text);
    };
    for (int round = 0; round < 20; ++round)
    {
        Project.reset();
        // Every fourth round begins with an empty folder, the others with what the damaged answers
        // left behind.
        if (round % 4 == 0) std::filesystem::remove_all(Data);
        Start();
        if (!Load()) continue;
        Await(Get<IRecordApi>().AddRecord(BankItemsDTO({{"Level", 1}, {"InfiniteHeart", 1}})));
        Await(Get<IStorageApi>().Set(Get<TutorialData>(), true));
        Step(Second);
    }
    // The script refers to local variables of this test, so it must be gone before they are.
    Server.Scripts.clear();
}
