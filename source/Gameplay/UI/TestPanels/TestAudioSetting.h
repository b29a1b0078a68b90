#pragma once
#include "Common/Sound/AudioVolumeSettings.h"
#include "Engine/Scene/Component.h"
#include "Engine/Sound/MixerKeys.h"

// Mutes the music or the sounds, or lets them be heard again.
// An aid in the developers' menu; also `./play --show hud/test-panels`.
class TestAudioSetting : public Component
{
public:
    void TestMusic() { _settings->SetVolume(_music ? MixerKey::Music : MixerKey::Sound, _state ? 0 : 1, 0, true); }

    void Fields(FieldList& f) override { f("music", _music)("state", _state); }

private:
    bool _music = false, _state = false;  // state: muted
    Service<AudioVolumeSettings> _settings;
};
