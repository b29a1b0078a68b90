#include "Engine/Motion/Clips.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Timeline.h"
#include "Stage.h"

// Hears what a timeline calls.
struct Ear : Component
{
    std::string Heard;
    void Hear(std::string what) { Heard += what; }
    void Actions(ActionList& a) override { a("Hear", &Ear::Hear); }
};

struct Timelines : Stage
{
    Timelines()
    {
        auto& types = Scene->Get<ComponentTypes>();
        AddMotionComponents(types);
        types.Add<Ear>();
    }
    Timeline& Make(const char* components)
    {
        auto json = Json::Parse(std::string(R"({"name": "Root", "components": [{"type": "Ear"}, )") + components + R"(],
            "children": [{"name": "Body", "position": {"x": 1}}, {"name": "Mark", "position": {"x": 5}}]})");
        Template made("test", json, Scene->Get<ComponentTypes>());
        Object = &made.Copy(*Scene, Tree.Root());
        Body = Object->Child("Body");
        return Object->Get<Timeline>();
    }
    float X() const { return Body->LocalPosition().X; }
    std::string& Heard() { return Object->Get<Ear>().Heard; }

    SceneObject* Object = nullptr;
    SceneObject* Body = nullptr;
};

TEST_F(Timelines, StepsFollowOneAnotherAndTimedClipsKeepTheirTimes)
{
    Timeline& timeline = Make(R"({"type": "Timeline"},
        {"type": "MoveClip", "Target": "Body", "Length": 1, "To": {"x": 3}, "Curve": "Linear"},
        {"type": "ScaleClip", "Target": "Body", "Length": 0.5, "Joins": true, "To": {"x": 2}},
        {"type": "MoveClip", "Target": "Body", "Length": 1, "Pause": 0.5, "Towards": "Mark", "Curve": "Linear"},
        {"type": "ActionClip", "At": 0.2, "Action": "Hear", "Value": "a"})");
    EXPECT_EQ(timeline.Length(), 2.5);
    Motion motion = timeline.Play();
    Run(0.5);
    EXPECT_NEAR(X(), 2, 1e-4);
    EXPECT_EQ(Body->LocalScale().X, 2);
    EXPECT_EQ(Heard(), "a");
    Run(0.8);
    EXPECT_EQ(X(), 3);
    Run(1.2);
    EXPECT_EQ(X(), 5);
    EXPECT_FALSE(motion.IsRunning());
}

TEST_F(Timelines, LeadBackToTheStartAlsoWhenNeverPlayed)
{
    const char* clips = R"({"type": "Timeline"},
        {"type": "MoveClip", "Target": "Body", "Length": 1, "To": {"x": 3}, "Curve": "Linear"},
        {"type": "MoveClip", "Target": "Body", "Length": 1, "To": {"x": 7}, "Curve": "Linear"},
        {"type": "ActionClip", "At": 2, "Action": "Hear", "Value": "end"})";
    for (bool played : {false, true})
    {
        Timeline& timeline = Make(clips);
        if (played) timeline.Play(), Run(2.1);
        Heard().clear();
        timeline.PlayBackwards(2);
        EXPECT_EQ(X(), 7);
        EXPECT_EQ(Heard(), "end");
        Run(0.5);
        EXPECT_NEAR(X(), 3, 1e-4);
        Run(0.2);
        EXPECT_NEAR(X(), 2.2f, 1e-4);
        timeline.Play(1, false);  // forwards again from where it stands
        Run(0.4);
        EXPECT_NEAR(X(), 3, 1e-4);
        timeline.PlayBackwards(1, false);
        Run(1.1);
        EXPECT_EQ(X(), 1);
        EXPECT_FALSE(timeline.IsPlaying());
        Object->DestroyNow();
    }
}

TEST_F(Timelines, RestoreWhatIsMarkedWhenTheyStop)
{
    Timeline& timeline = Make(R"({"type": "Timeline", "Loops": 2, "StopWhenHidden": true},
        {"type": "MoveClip", "Target": "Body", "Length": 0.3, "To": {"x": 3}, "Restores": true},
        {"type": "ScaleClip", "Target": "Body", "Length": 0.3, "To": {"x": 3}, "Restores": true, "RestoresWhenLeft": true},
        {"type": "ActiveClip", "Target": "Mark", "Active": false},
        {"type": "ActionClip", "At": 0.1, "Action": "Hear", "Value": "!"})");
    int stopped = 0;
    timeline.Stopped.Subscribe({}, [&](auto&) { ++stopped; });
    timeline.Play();
    Run(0.4);
    EXPECT_EQ(X(), 3);
    EXPECT_GT(Body->LocalScale().X, 1);
    Run(0.2);
    EXPECT_EQ(Body->LocalScale().X, 1);
    EXPECT_EQ(Heard(), "!");
    Run(0.5);
    EXPECT_EQ(Heard(), "!!");  // at every entry
    Object->SetActive(false);
    EXPECT_EQ(stopped, 1);
    EXPECT_EQ(X(), 1);
    EXPECT_FALSE(Object->Child("Mark")->IsActiveSelf());
    Body->SetLocalPosition({9, 9, 0});
    timeline.Restore();
    EXPECT_EQ(Body->LocalPosition(), Vector3(1, 0, 0));
    EXPECT_TRUE(Object->Child("Mark")->IsActiveSelf());
}

TEST_F(Timelines, MoveInTheWorldAtAPaceOfTheirOwn)
{
    Timeline& timeline = Make(R"({"type": "Timeline"},
        {"type": "MoveClip", "Target": "Body", "Length": 3, "Towards": "Mark", "InWorld": true, "Speed": 2, "Curve": "Linear", "Restores": true})");
    Object->SetLocalPosition({10, 0, 0});
    Object->SetLocalScale({0.5f, 0.5f, 1});
    timeline.Play();
    Run(0.5);
    EXPECT_NEAR(Body->Position().X, 11.5f, 1e-4);
    Run(1);
    EXPECT_NEAR(Body->Position().X, 12.5f, 1e-4);
    timeline.Stop();
    EXPECT_NEAR(X(), 1, 1e-4);
}

TEST_F(Timelines, GoWhereTheyAreTold)
{
    Timeline& timeline = Make(R"({"type": "Timeline", "Loops": -1},
        {"type": "MoveClip", "Target": "Body", "Length": 1, "To": {"x": 3}, "Curve": "Linear", "Loops": 2, "Loop": "BackAndForth"},
        {"type": "ActionClip", "Action": "Hear", "Value": "!"})");
    timeline.SetPlace(0.5);
    EXPECT_EQ(X(), 3);
    timeline.SetPlace(0.25);
    EXPECT_EQ(X(), 2);
    timeline.SetPlace(0);
    EXPECT_TRUE(std::isinf(timeline.Length()));
    Motion motion = timeline.Play();
    Run(2.5);
    EXPECT_TRUE(motion.IsRunning());
    EXPECT_EQ(Heard(), "!!");
    timeline.Pause();
    Run(1);
    EXPECT_NEAR(X(), 3, 1e-4);
    timeline.Complete();
    EXPECT_NEAR(X(), 1, 1e-4);
    EXPECT_EQ(Heard(), "!!");  // nothing is heard of what is jumped over
    EXPECT_FALSE(motion.IsRunning());
}

TEST_F(Timelines, AClipMayEndThem)
{
    Timeline& timeline =
        Make(R"({"type": "Timeline"}, {"type": "ActionClip", "At": 0.2, "Action": "Hear", "Value": "x"},
        {"type": "ActionClip", "At": 0.2, "Action": "Stop"}, {"type": "ActionClip", "At": 0.2, "Action": "Hear", "Value": "never"},
        {"type": "MoveClip", "At": 0, "Length": 1, "Target": "Body", "To": {"x": 3}, "Restores": true})");
    Motion motion = timeline.Play();
    Run(0.5);
    EXPECT_EQ(Heard(), "x");
    EXPECT_FALSE(motion.IsRunning());

    LogWatch log;
    timeline.Play();
    Object->Destroy();  // in the middle of a play
    Run(0.5);
    EXPECT_EQ(log.Faults(), "");
}

TEST_F(Timelines, AWrongActionIsToldWhenItIsMade)
{
    LogWatch log;
    Make(R"({"type": "Timeline"}, {"type": "ActionClip", "Action": "Sing"}, {"type": "FadeClip", "Target": "Body"})");
    EXPECT_NE(log.Faults().find("Root has no action Sing"), std::string::npos) << log.Faults();
    EXPECT_NE(log.Faults().find("Body does not have Renderer component"), std::string::npos) << log.Faults();
}

// ---- skeletons ----

TEST_F(Timelines, SkeletonsPlayAndQueueTheirClips)
{
    auto data = std::make_shared<SkeletonData>(FromJson<SkeletonData>(R"({
        "Bones": [{"Name": "body"}, {"Name": "arm", "Parent": "body"}], "Slots": [{"Name": "hand", "Bone": "arm", "Attachment": "empty"}],
        "Skins": {"cook": {"hand": "spoon"}},
        "Clips": {"rest": {"Length": 1}, "wave": {"Length": 0.5, "Tracks": [{"Of": "arm", "Keys": [{"Time": 0}, {"Time": 0.5, "Value": {"x": 90}}]}]}}})"));
    data->Loaded();
    auto& skeleton = Thing.Add<Skeleton>();
    skeleton.SetData(data);
    skeleton.SetSkin({"cook"});
    EXPECT_EQ(skeleton.At("hand").Attachment, "spoon");

    Motion rest = skeleton.Play("rest", true);
    Run(0.3);
    Motion wave = skeleton.Queue("wave", false), again = skeleton.Queue("rest", true);
    Running.KillAll();  // never ends a figure's life
    Run(0.6);
    EXPECT_EQ(skeleton.Current(), "rest");
    Run(0.2);
    EXPECT_EQ(skeleton.Current(), "wave");
    EXPECT_FALSE(rest.IsRunning());
    Run(0.5);
    EXPECT_EQ(skeleton.Current(), "rest");
    EXPECT_FALSE(wave.IsRunning());
    EXPECT_TRUE(again.IsRunning());
    EXPECT_THROW(skeleton.Play("fly", false), std::runtime_error);
    EXPECT_TRUE(again.IsRunning());
    skeleton.Reset();
    EXPECT_EQ(skeleton.Current(), "");
}
