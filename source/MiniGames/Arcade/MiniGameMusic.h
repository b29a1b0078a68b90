#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Component.h"

// A game's music, for as long as its object lives.
class MiniGameMusic : public Component
{
public:
    void Play()
    {
        if (!_handle.IsPlaying()) _handle = _music->Play();
    }
    void Stop() { _handle.Stop(); }

    void Started() override { Play(); }
    void Destroyed() override { Stop(); }
    void Fields(FieldList& f) override { f("_musicRef", _music); }

private:
    AssetRef<AudioPlayer> _music;
    AudioHandle _handle;
};
