/*
 * Feeds FramePace a made-up clock instead of a real screen, once with late starts and uneven work
 * at several refresh rates and once with nothing that waits for a refresh.
 */
#include "App/FramePace.h"

#include <cmath>
#include <gtest/gtest.h>
#include <utility>

TEST(FramePace, FramesAreEquallyLongOnAnyScreen)
{
    struct Case
    {
        int Refreshes, Frames;  // in a second
    };
    for (const auto& [refreshes, frames] : {Case{60, 60}, {75, 75}, {120, 60}, {144, 72}, {240, 60}})
    {
        SCOPED_TRACE(refreshes);
        FramePace pace;
        double shown = 0;
        for (int frame = 0; frame < 500; ++frame)
        {
            const double late = frame % 3 * 0.0002, work = 0.0003 + frame % 5 * 0.0005;
            const double begin = std::max(shown, pace.NextBegin(refreshes)) + late;
            pace.Begin(begin);
            // A frame appears at the first refresh after its work: at 60 a second, work done at
            // 0.001 shows at floor(0.06 + 1) / 60 = 1/60.
            const double before = std::exchange(shown, std::floor((begin + work) * refreshes + 1) / refreshes);
            pace.End(shown);
            if (frame > 5) ASSERT_NEAR(shown - before, 1.0 / frames, 1e-9) << "frame " << frame;  // in step by then
        }
    }
}

TEST(FramePace, NothingThatWaitsForTheScreenLeavesAboutSixtyAllTheSame)
{
    FramePace pace;
    int frames = 0;
    for (double now = 0; now < 1; ++frames)
    {
        pace.Begin(now);
        pace.End(now += 0.002);
        now = std::max(now, pace.NextBegin(0));
    }
    EXPECT_NEAR(frames, 60, 2);
}
