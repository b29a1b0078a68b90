/*
 * Checks that voices begin, end and sound as they are told, with a frame loop stepped by hand in
 * place of a running clock. The Playing tests judge by the state that a Voice reports. The speaker
 * test renders into memory instead: it steps the loop, takes the samples of the same span from the
 * speaker and compares the loudest of them.
 */
#include "Engine/Sound/Speaker.h"
#include <gtest/gtest.h>

struct Playing : testing::Test
{
    FrameLoop Loop;
    OwnedScope Scope = Scope::Open(Loop, [](class Scope& scope) { scope.Add<Sounds>(scope.Loop(), true); });
    Sounds& All = Scope->Get<Sounds>();
    std::shared_ptr<const Clip> Second = std::make_shared<Clip>("second", 1.0);

    void Run(double seconds)
    {
        // Adding 0.1 is inexact: ten additions give 0.9999999999999999, which is still below 1 and
        // would cost an eleventh step. The margin prevents that.
        for (double t = 0; t < seconds - 0.0005; t += 0.1) Loop.Step(0.1);
    }
};

TEST_F(Playing, StartsAndEndsFollowRealTime)
{
    const Pause pause(Loop);
    // The clip lasts 1 second. At pitch 2 it is over after 0.5, and with a delay of 0.5 it ends at
    // 1.5, all while game time stands still.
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
    std::string wave = "RIFF....WAVEfmt \x10" + std::string("\0\0\0\1\0\1\0\x10\x27\0\0\x20\x4e\0\0\2\0\x10\0", 19) +
                       "data" + std::string("\x04\0\0\0\1\0\2\0", 8);
    Clip clip("beep", wave);
    EXPECT_DOUBLE_EQ(clip.Length, 2 / 10000.0);
    // The cut at 40 falls right behind the word data, before its length: 17 + 19 + 4 bytes.
    for (std::string broken : {std::string("RIFF"), wave.substr(0, 40), std::string("OggS broken"), std::string()})
        EXPECT_THROW(Clip("broken", broken), std::runtime_error);
}

// What the sound card would get, in steps of a frame.
TEST(Speakers, LetVoicesBeHeardAsLoudAsTheMixerSays)
{
    auto made = Speaker::OpenBuffer(44100);
    if (!made) GTEST_SKIP() << "this build of the sound library cannot render into memory";
    Speaker& speaker = *made;
    FrameLoop loop;
    auto scope = Scope::Open(loop, [&](Scope& scope) { scope.Add<Sounds>(scope.Loop(), std::move(made)); });
    auto& sounds = scope->Get<Sounds>();
    std::string samples;
    // A square wave that turns over every 50 samples. The length 2 keeps the zero byte, at which a
    // plain literal would end.
    for (int i = 0; i < 44100; ++i) samples += i / 50 % 2 ? std::string("\0\x20", 2) : std::string("\0\xe0", 2);
    auto number = [](uint32_t value) {
        return std::string{char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
    };
    auto clip = std::make_shared<Clip>("tone", "RIFF....WAVEfmt " + number(16) + number(1 | 1 << 16) + number(44100) +
                                                   number(88200) + number(2 | 16 << 16) + "data" +
                                                   number(uint32_t(samples.size())) + samples);

    // Each step of 0.02 seconds takes 882 frames of two channels, as 44100 * 0.02 = 882. The first
    // three steps are not measured, so that a change or fade has settled.
    auto loudest = [&] {
        int most = 0;
        for (int frame = 0; frame < 6; ++frame)
        {
            loop.Step(0.02);
            std::vector<int16_t> heard(2 * 882);
            speaker.Render(heard.data(), 882);
            if (frame > 2)
                for (int16_t value : heard) most = std::max(most, std::abs(int(value)));
        }
        return most;
    };
    EXPECT_LE(loudest(), 2);  // the library adds a breath of noise
    Voice voice = sounds.Play(clip, {.Loop = true});
    int full = loudest();
    EXPECT_GT(full, 4000);
    // Set receives a whole set of options, so Loop is named again.
    voice.Set({.Volume = 0.5f, .Loop = true});
    EXPECT_NEAR(loudest(), full / 2, full / 20);
    sounds.SetLevel("SoundVolume", -80);
    EXPECT_LE(loudest(), 2);
    sounds.SetLevel("SoundVolume", 0);
    // Brings the voice back to full loudness, which the check after Stop needs.
    loudest();
    voice.Stop();
    std::vector<int16_t> next(2 * 100);
    speaker.Render(next.data(), 100);
    EXPECT_GT(std::ranges::max(next), full / 4) << "it fades within a moment: cut off, it would click";
    EXPECT_LE(loudest(), 2);
    for (int i = 0; i < 5; ++i) sounds.Play(clip);
    EXPECT_NEAR(loudest(), full, full / 20) << "copies that begin together are heard as one";
    // The clip of 1 second outlasts both measurements, 0.24 seconds together, so the five voices
    // from before still count: 5 + 95 = 100.
    for (int i = 0; i < 95; ++i) sounds.Play(clip, {.Delay = i * 1e-4});  // more than the card has room for
    EXPECT_GT(loudest(), full);
    EXPECT_EQ(sounds.Playing(), 100u);
}
