#include "App/GameWorld.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Analytics/AnalyticsServicesManager.h"
#include "Common/Analytics/IRemoteValues.h"
#include "Common/Analytics/OutsideServiceSettings.h"
#include "Common/Analytics/RemoteConfigManager.h"
#include "Common/Sound/PlayAmbientAudio.h"
#include "Common/Text/Language.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Template.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/UI/CatalogueTests.h"

// Outside services that start when the test lets them.
struct SlowServices : Object, IEventServices, IRemoteValues
{
    Completion<std::string> Started{Life()};
    std::string Heard;

    Task<std::string> CheckAndFixDependencies() override { return Started.Wait(); }
    void SetUserProperty(const std::string& name, const std::string& value) override { Hear(name + "=" + value); }
    void LogEvent(const std::string& name, const Json::Object& values) override { Hear(name + Json(values).Text()); }
    void Measure(const std::string& name, const Json::Object&) override { Hear("measured " + name); }
    void Attribute(const std::string& token) override { Hear(token); }
    Task<std::optional<Json>> Fetch() override { co_return Json::Parse(R"({"RATEME_FIRST_SHOW": 12.9})"); }
    void Hear(const std::string& event) { Heard += event + "\n"; }
};

using EventTests = GameWorld;

TEST_F(EventTests, EventsWaitForTheServicesButAdvertTokensDoNot)
{
    OwnedScope scope = Scope::Open(Running->Project(), [](Scope& own) {
        own.Add<SlowServices, IEventServices, IRemoteValues>();
        own.Provide(own.Loop());
        own.Add<RemoteConfigManager>();
        own.Add<AnalyticsServicesManager>();
        own.Add<AnalyticsManager>();
    });
    auto& services = scope->Get<SlowServices>();
    auto& analytics = scope->Get<AnalyticsManager>();
    auto& remote = scope->Get<RemoteConfigManager>();
    analytics.SendLevelFinish("Normal", 10, float(scope->Loop().Time()) - 2.5f);
    analytics.SendAdViewed("Merge", "Done");
    Step(5);
    EXPECT_EQ(std::exchange(services.Heard, ""), "tolvk\nruzab\n");
    EXPECT_EQ(remote.RATEME_FIRST_SHOW(), 30);

    services.Started.Set("");
    Step();
    EXPECT_EQ(services.Heard, R"(level_completed{"level_id":"10","level_type":"Normal","level_time":"2.5"}
dakiv
measured level_completed
level_10_complete{}
ad_viewed{"ad_placement":"Merge"}
measured Done
)");
    EXPECT_EQ(remote.RATEME_FIRST_SHOW(), 12);
    EXPECT_EQ(remote.RATEME_INTERVAL(), 100);
}

TEST_F(EventTests, ATestAppliesTheDataOfARunningGroupOnly)
{
    struct Case
    {
        const char* Group;
        int64_t EndTs;
        bool IsGuest, IsHidden;
    };
    constexpr int64_t Ended = 1, Open = 1ll << 35;
    for (const Case& c : {Case{"B", Open, false, true}, {"A", Open, false, false}, {"C", Open, false, false},
             {"B", Ended, false, false}, {"B", Open, true, false}})
    {
        auto& active = Get<UserABTestList>().Active;
        active.Clear();
        active.Add("old", {"Hide", "A", Ended});
        active.Add("new", {"Hide", c.Group, c.EndTs});
        if (c.IsGuest) Get<PlayerPrefsPro>().SetInt("GuestPlayer", 1);
        else Get<PlayerPrefsPro>().DeleteKey("GuestPlayer");

        SceneObject& object = Get<SceneTree>().Make(Running->Project(), Get<SceneTree>().Root(), "Tested");
        auto& test = object.Add<LevelsCollectionTest>();
        FromJson(test, R"({"_testName": "Hide", "_testGroups": [
            {"GroupName": "A", "IsDefault": true, "Data": "hidden"}, {"GroupName": "B", "Data": "hidden"}]})");
        EXPECT_EQ(test.ResolveData("shown"), c.IsHidden ? "hidden" : "shown") << c.Group << c.EndTs << c.IsGuest;
    }
}

TEST_F(EventTests, ReadyMadeTestsChangeTheirTargetsForTheirGroupOnly)
{
    auto& assets = Get<Assets>();
    const auto chime = assets.Load<AudioPlayer>("gallery/sample-chime");
    const auto usualClips = chime->GetClips();
    SceneObject& page = assets.Load<Template>("gallery/test-groups")->Copy(Running->Project(), Get<SceneTree>().Root());
    Step(3);
    const SceneObject &a = *page.Child("A/Tested"), &b = *page.Child("B/Tested");
    auto soundOf = [](const SceneObject* object) { return object->Get<PlayAmbientAudio>().Audio(); };

    EXPECT_FALSE(a.Child("Gift")->IsActiveSelf());
    EXPECT_TRUE(b.Child("Gift")->IsActiveSelf());
    EXPECT_NE(a.Child("Icon")->Get<Image>().Shown, b.Child("Icon")->Get<Image>().Shown);
    EXPECT_EQ(soundOf(a.Child("Icon")), chime);
    EXPECT_EQ(soundOf(b.Child("Icon")), assets.Load<AudioPlayer>("sounds/star"));
    EXPECT_EQ(soundOf(b.Child("Gift")), assets.Load<AudioPlayer>("sounds/chest"));
    EXPECT_NE(chime->GetClips(), usualClips);
    EXPECT_EQ(Errors(), "");
}
