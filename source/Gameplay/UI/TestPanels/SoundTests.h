#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"

// Aids for whoever tunes the sounds of a level: `./play --show hud/test-panels`.

// Mutes the music or the sounds, or lets them be heard again.
class TestAudioSetting : public Component
{
public:
    void TestMusic() { _settings->SetVolume(_music ? "MusicVolume" : "SoundVolume", _state ? 0 : 1, 0, true); }

    void Init(AudioVolumeSettings& settings) { _settings = &settings; }
    void Fields(FieldList& f) override { f("music", _music)("state", _state); }

private:
    AudioVolumeSettings* _settings = nullptr;
    bool _music = false, _state = false;  // state: muted
};

// Plays a sound many times at once, as a cascade may.
class SoundStackTest : public Component
{
public:
    void TestPlay()
    {
        for (int i = 0; i < _count; ++i) _audioPlayer->PlayForget();
    }
    void Fields(FieldList& f) override { f("_audioPlayer", _audioPlayer)("count", _count); }

private:
    std::shared_ptr<const AudioPlayer> _audioPlayer;
    int _count = 1;
};
