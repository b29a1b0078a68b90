#include "Common/Sound/AudioVolumeSettings.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Sound/MixerKeys.h"

void AudioVolumeSettings::Fields(FieldList& f) { f("_mixerParamsToSave", _mixerParamsToSave, Replace); }

void AudioVolumeSettings::Start()
{
    const std::vector<std::string> exposed = GetAudioMixerExposedParameters();
    for (const std::string& name : _mixerParamsToSave)
        if (std::ranges::find(exposed, name) == exposed.end())
            Log::Warning("settings/volumes.json: the mixer has no volume {0} to keep", name);
    LoadSettings();
}

float AudioVolumeSettings::NormalToMixerVolume(float normalVolume)
{
    return std::clamp(normalVolume, 0.0f, 1.0f) * (MixerMaxVolume - MixerMinVolume) + MixerMinVolume;
}

float AudioVolumeSettings::MixerToNormalVolume(float mixerVolume)
{
    return (mixerVolume - MixerMinVolume) / (MixerMaxVolume - MixerMinVolume);
}

void AudioVolumeSettings::LoadSettings()
{
    for (const std::string& name : _mixerParamsToSave)
        _mixer.SetLevel(name, NormalToMixerVolume(_stored ? _stored->GetFloat(name, 1) : 1));
    MatchMergeVolumeToSounds();
}

void AudioVolumeSettings::SaveSettings()
{
    if (!_stored) return;
    for (const std::string& name : _mixerParamsToSave) _stored->SetFloat(name, GetVolume(name));
}

// The sounds of the merge board stay while the others are silenced for a while, but not when the player wants none.
void AudioVolumeSettings::MatchMergeVolumeToSounds()
{
    _mixer.SetLevel(MixerKey::Merge, _mixer.Level(MixerKey::Sound));
}

void AudioVolumeSettings::SetVolume(const std::string& mixerKey, float volume, double duration, bool save)
{
    float to = NormalToMixerVolume(volume);
    auto finish = [this, save] {
        if (!save) return;
        SaveSettings();
        MatchMergeVolumeToSounds();
    };
    _changing[mixerKey].Kill();  // the newest change wins
    if (duration <= 0)
    {
        _mixer.SetLevel(mixerKey, to);
        finish();
        return;
    }
    _changing[mixerKey] = Animate(*this, _mixer.Level(mixerKey), to, duration,
        [this, mixerKey](float level) { _mixer.SetLevel(mixerKey, level); });
    _changing[mixerKey].OnEnd(finish);
}

float AudioVolumeSettings::GetVolume(const std::string& mixerKey) const
{
    return MixerToNormalVolume(_mixer.Level(mixerKey));
}
