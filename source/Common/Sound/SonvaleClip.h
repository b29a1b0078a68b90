#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Motion/TimelineClip.h"

// A sound on a timeline: heard once in a play, however often it is passed.
class SonvaleClip : public TimelineClip
{
public:
    void Fields(FieldList& f) override;

private:
    bool IsEvent() const override { return true; }
    void Begin() override { _hasPlayed = false; }
    void Show(SceneObject* target, double place) override;
    void Leave() override;

    AssetRef<AudioPlayer> _audioPlayer;
    bool _stopWenOver = false;  // with the clip
    AudioHandle _audioHandle;
    bool _hasPlayed = false;
};
