#include "Common/Sound/AudioPlayer.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Common/Sound/Sound.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/FullDisk.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/Template.h"
#include <gtest/gtest.h>
#include <thread>

// Sounds without a sound card; time moves as in the game.
struct Audio : testing::Test
{
    TemporaryFolder Temporary;
    Path Folder = Temporary.Path();
    FrameLoop Loop;
    OwnedScope Scope = Scope::Open(Loop, [this](class Scope& scope) {
        auto& files = scope.Add<Files>(Folder, "assets");
        auto& preferences = scope.Add<Preferences>(files);
        scope.Add<PlayerPrefsPro>(preferences, DevelopmentBuild{true});
        scope.Add<Random>(1);
        scope.Add<Assets>(files);
        scope.Add<Motions>(scope.Loop());
        AddSound(scope, "build/sounds", true);
    });
    AudioPool& Pool = Scope->Get<AudioPool>();

    std::unique_ptr<AudioPlayer> Make(std::string_view fields, int clips = 2)
    {
        auto player = std::make_unique<AudioPlayer>(Pool, "beep");
        FromJson(*player, fields);
        AudioPlayer::Clips list;
        for (int i = 0; i < clips; ++i) list.push_back(std::make_shared<Clip>("clip" + std::to_string(i), 1.5));
        player->SetAudioClips(list);
        return player;
    }
    void Run(double seconds, double step = 0.05)
    {
        for (double t = 0; t < seconds - 0.0005; t += step) Loop.Step(step);
    }
    size_t Playing() { return Scope->Get<Sounds>().Playing(); }
};

TEST_F(Audio, AQueueSpacesItsPlaysAndDropsWhatIsTooLate)
{
    auto player = Make(R"({"Queue": true, "Interval": 0.1, "CancleAfter": 0.25})");
    AudioHandle first = player->Play(0);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(player->Play(1).StartTime(), first.StartTime());
    EXPECT_EQ(Playing(), 1u);
    Run(0.1);
    EXPECT_EQ(Playing(), 2u);
    Run(0.1);
    EXPECT_EQ(Playing(), 3u);
    Run(0.4);
    EXPECT_EQ(Playing(), 3u);

    const Pause pause(Loop);  // the queue waits while the game stands
    for (int i = 0; i < 2; ++i) player->Play(0);
    Run(0.5);
    EXPECT_EQ(Playing(), 4u);
}

TEST_F(Audio, ASingletonPlaysOnceAndYieldsToAnotherClip)
{
    auto player = Make(R"({"_singleton": true})");
    AudioHandle first = player->Play(0);
    player->Play(0);
    EXPECT_EQ(Playing(), 1u);
    AudioHandle second = player->Play(1);
    EXPECT_FALSE(first.IsPlaying());
    EXPECT_TRUE(second.IsPlaying());
    EXPECT_EQ(Playing(), 2u);  // the first fades out
    Run(0.25);
    EXPECT_EQ(Playing(), 1u);
    player->SetAllowInterrupt(false);
    EXPECT_EQ(player->Play(0).ClipIndex(), 1);
}

TEST_F(Audio, FadesBelongToTheirPlay)
{
    auto player = Make(R"({"_loop": true, "_playFadeTime": 1, "_volume": 0.8})");
    AudioHandle handle = player->Play(0, {}, nullptr, 0.5);
    Run(1);
    auto& sounds = Scope->Get<Sounds>();
    handle.Stop(0.2);  // in the middle of its fade-in
    AudioHandle other = player->Play(1);
    Run(0.5);
    EXPECT_EQ(sounds.Playing(), 1u);
    EXPECT_TRUE(other.IsPlaying());
    EXPECT_FALSE(other.Stop(0) && other.Stop(0));
    EXPECT_EQ(sounds.Playing(), 0u);
}

TEST_F(Audio, PlaysAreReleasedAfterTheirDelayAndLength)
{
    auto player = Make("{}");
    AudioHandle late = player->Play("clip0", {}, nullptr, 0.5);
    Task<> over = late.WaitUntilCompletion();
    Run(1.5);
    EXPECT_EQ(over.Status(), TaskStatus::Succeeded);  // the delay is not counted
    EXPECT_TRUE(late.IsPlaying());
    Run(0.5);
    EXPECT_FALSE(late.IsPlaying());
    EXPECT_FALSE(late.Stop());
    EXPECT_EQ(AudioHandle().ClipLength() + AudioHandle().GetCurrentTime(), 0);
    EXPECT_THROW(player->Play("clip7"), ClipNotFoundException);
    EXPECT_THROW(Make("{}", 0)->Play(), NoClipsFoundException);
    player->SetAudioClips({nullptr});
    EXPECT_THROW(player->Play(0), ClipNullException);
    EXPECT_EQ(Playing(), 0u);
}

TEST_F(Audio, SettingsOfASoundAreKept)
{
    const char* fields = R"({"_savePitch": true, "_saveLoop": true, "_randomizedSaveKey": 123})";
    Make(fields)->SetPitch({0.9f, 1.1f});
    EXPECT_EQ(Scope->Get<Preferences>().Get("123_pitchX", 0.0f), 0.9f);
    Scope->Get<Preferences>().Set("123_loop", 2);  // only a 1 is true
    auto again = Make(fields);
    again->LoadParameters();
    EXPECT_EQ(again->Pitch(), Vector2(0.9f, 1.1f));
    EXPECT_FALSE(again->Loop());

    const FullDisk full;  // a sound goes on with what it was told
    again->SetPitch({0.8f, 1.2f});
    EXPECT_EQ(again->Pitch(), Vector2(0.8f, 1.2f));
    EXPECT_TRUE(Scope->Get<PlayerPrefsPro>().HasSaveFailed());
}

TEST_F(Audio, SettingsCanBeChangedInPlay)
{
    auto player = Make(R"({"_singleton": true, "_saveDistances": true, "_randomizedSaveKey": 7})");
    player->SetLoop(true);
    player->SetInterruptFadeTime(1);
    player->PlayForget();
    EXPECT_EQ(Playing(), 0u) << "nobody could stop the loop";
    AudioHandle loop = player->Play(0);
    player->SetMinDistance(2);
    player->SetMaxDistance(30);
    EXPECT_EQ(Scope->Get<Preferences>().Get("7_minDistance", 0.0f), 2);
    EXPECT_EQ(Scope->Get<Preferences>().Get("7_maxDistance", 0.0f), 30);
    Run(4);
    EXPECT_TRUE(loop.IsPlaying());
    player->StopSingleton();
    Run(0.5);
    EXPECT_EQ(Playing(), 1u);  // it takes a second to fade
    Run(0.6);
    EXPECT_EQ(Playing(), 0u);
}

TEST_F(Audio, VolumesAreEvenInDecibelsAndKept)
{
    auto& volumes = Scope->Get<AudioVolumeSettings>();
    auto& sounds = Scope->Get<Sounds>();
    EXPECT_EQ(volumes.GetVolume("MusicVolume"), 1);
    for (auto [normal, decibels] : {std::pair(0.0f, -80.0f), {0.5f, -40}, {1, 0}, {1.5f, 0}, {-0.2f, -80}})
        EXPECT_EQ(AudioVolumeSettings::NormalToMixerVolume(normal), decibels);
    EXPECT_EQ(AudioVolumeSettings::MixerToNormalVolume(10), 1.125f);

    volumes.SetVolume("MusicVolume", 0, 0, true);
    EXPECT_EQ(sounds.Level("MusicVolume"), -80);
    volumes.SetVolume("SoundVolume", 0, 1, false);
    Run(0.5);
    volumes.SetVolume("SoundVolume", 0.5f, 1, false);  // replaces the one that runs
    Run(1.1);
    EXPECT_EQ(volumes.GetVolume("SoundVolume"), 0.5f);
    EXPECT_EQ(sounds.Level("MergeVolume"), 0);
    volumes.LoadSettings();  // as at the next start
    EXPECT_EQ(volumes.GetVolume("SoundVolume"), 1);
    EXPECT_EQ(volumes.GetVolume("MusicVolume"), 0);
    EXPECT_EQ(Scope->Get<Preferences>().Get("MusicVolume-dev", 1.0f), 0);
}

TEST_F(Audio, EveryAuthoredSoundCanBePlayed)
{
    auto& assets = Scope->Get<Assets>();
    auto all = assets.In("sounds");
    EXPECT_GT(all.size(), 30u);
    for (const std::string& address : all)
        EXPECT_TRUE(assets.Load<AudioPlayer>(address)->Play().IsPlaying()) << address;
}

TEST_F(Audio, EveryMadeSoundLeavesRoomForOthersAndEndsWithoutAClick)
{
    auto& assets = Scope->Get<Assets>();
    for (const std::string& address : assets.In("sounds"))
    {
        auto player = assets.Load<AudioPlayer>(address);
        for (const auto& clip : player->GetClips())
        {
            SCOPED_TRACE(clip->Name);
            Clip made(clip->Name, Scope->Get<Files>().Read("build/sounds/" + clip->Name + ".ogg").value());
            while (!made.Ready()) std::this_thread::yield();  // decoded beside the frames
            const auto& [samples, channels, rate] = *made.Ready();
            auto [lowest, highest] = std::ranges::minmax(samples);
            EXPECT_LT(std::max(-lowest, int(highest)), 24000);
            EXPECT_GT(highest, 1000) << "nobody hears it";
            EXPECT_NEAR(samples.back(), player->Loop() ? samples[size_t(channels) - 1] : 0, 300);
        }
    }
}

TEST_F(Audio, ATimelineIsHeardOncePerPlay)
{
    auto& types = Scope->Add<ComponentTypes>();
    types.Add<Timeline>();
    AddSoundComponents(types);
    auto& tree = Scope->Add<SceneTree>(*Scope);
    Template made("test", Json::Parse(R"({"components": [{"type": "Timeline", "Loops": 3},
        {"type": "SonvaleClip", "_audioPlayer": "sounds/magnet", "_stopWenOver": true, "Length": 0.5}]})"),
        types, &Scope->Get<Assets>());
    auto& timeline = made.Copy(*Scope, tree.Root()).Get<Timeline>();
    timeline.Play();
    EXPECT_EQ(Playing(), 1u);
    Run(1);  // the clip is over; it fades out
    EXPECT_EQ(Playing(), 0u);
    timeline.Play();
    EXPECT_EQ(Playing(), 1u);
}
