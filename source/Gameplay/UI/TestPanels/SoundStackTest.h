#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"

// Plays a sound many times at once, as a cascade may.
// An aid in the developers' menu; also `./play --show hud/test-panels`.
class SoundStackTest : public Component
{
public:
    void TestPlay()
    {
        for (int i = 0; i < _count; ++i) _audioPlayer->PlayForget();
    }
    void Fields(FieldList& f) override
    {
        f.FIELDS(_audioPlayer);
        f("count", _count);
    }

private:
    AssetRef<AudioPlayer> _audioPlayer;
    int _count = 1;
};
