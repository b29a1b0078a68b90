#pragma once
// The pace of the magnet: an asset, and a service of the project.
struct MergeSettings
{
    int AddEggPerSecond = 2;
    float AutoSwapDuration = 0.3f;  // seconds of one pull
    int AutoSwapDelay = 500;        // milliseconds between two pulls

    void Fields(auto& f)
    {
        f("AddEggPerSecond", AddEggPerSecond)("AutoSwapDuration", AutoSwapDuration)("AutoSwapDelay", AutoSwapDelay);
    }
};
