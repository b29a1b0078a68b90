#include "Engine/Sound/Sounds.h"
#include <gtest/gtest.h>

struct Playing : testing::Test
{
    FrameLoop Loop;
    OwnedScope Scope = Scope::Open(Loop, [](class Scope& scope) { scope.Add<Sounds>(scope.Loop(), true); });
    Sounds& All = Scope->Get<Sounds>();
    std::shared_ptr<const Clip> Second = std::make_shared<Clip>("second", 1.0);

    void Run(double seconds)
    {
        for (double t = 0; t < seconds - 0.0005; t += 0.1) Loop.Step(0.1);
    }
};

TEST_F(Playing, StartsAndEndsFollowRealTime)
{
    Loop.TimeScale = 0;
    Voice plain = All.Play(Second), late = All.Play(Second, {.Delay = 0.5}), high = All.Play(Second, {.Pitch = 2}),
        loop = All.Play(Second, {.Loop = true});
    Run(0.4);
    EXPECT_NEAR(plain.Position(), 0.4, 1e-6);
    EXPECT_TRUE(late.IsPlaying() && high.IsPlaying());
    EXPECT_EQ(late.Position(), 0);
    Run(0.1);
    EXPECT_FALSE(high.IsPlaying());
    Run(0.5);
    EXPECT_FALSE(plain.IsPlaying());
    EXPECT_NEAR(late.Position(), 0.5, 1e-6);
    Run(0.5);
    EXPECT_FALSE(late.IsPlaying());
    EXPECT_TRUE(loop.IsPlaying());
    EXPECT_EQ(All.Playing(), 1u);
}

TEST_F(Playing, AnEndedVoiceTouchesNobodyElses)
{
    Voice old = All.Play(Second);
    old.Stop();
    Voice next = All.Play(Second, {.Volume = 0.5f});
    old.Set({.Volume = 0});
    old.Stop();
    EXPECT_FALSE(old.IsPlaying());
    EXPECT_TRUE(next.IsPlaying());
    EXPECT_EQ(next.Options().Volume, 0.5f);
}

TEST_F(Playing, TheMixerKnowsItsParameters)
{
    All.SetLevel("MusicVolume", -40);
    All.SetLevel("Weather", -40);
    EXPECT_EQ(All.Level("MusicVolume"), -40);
    EXPECT_EQ(All.Level("Weather"), 0);
}

TEST(Clips, RefuseWhatIsNoSound)
{
    std::string wave = "RIFF....WAVEfmt \x10" + std::string("\0\0\0\1\0\1\0\x10\x27\0\0\x20\x4e\0\0\2\0\x10\0", 19) + "data" + std::string("\x04\0\0\0\1\0\2\0", 8);
    Clip clip("beep", wave);
    EXPECT_DOUBLE_EQ(clip.Length, 2 / 10000.0);
    for (std::string broken : {std::string("RIFF"), wave.substr(0, 40), std::string("OggS broken"), std::string()})
        EXPECT_THROW(Clip("broken", broken), std::runtime_error);
}
