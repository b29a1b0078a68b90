#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Sound/Sounds.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <map>

// The volumes of the mixer, from 0 to 1, and those that are kept between runs. A service.
class AudioVolumeSettings : public Object, public IStart
{
public:
    static constexpr float MixerMaxVolume = 0, MixerMinVolume = -80;  // decibels

    AudioVolumeSettings(Sounds& mixer, PlayerPrefsPro* stored) : _mixer(mixer), _stored(stored) {}
    void Start() override;

    static float NormalToMixerVolume(float normalVolume);  // linear in decibels, as the ear hears
    static float MixerToNormalVolume(float mixerVolume);

    void LoadSettings();
    void SaveSettings();  // stores the current level of each kept volume
    void SetVolume(const std::string& mixerKey, float volume, double duration, bool save);
    float GetVolume(const std::string& mixerKey) const;
    std::vector<std::string> GetAudioMixerExposedParameters() const { return Sounds::Parameters(); }
    void Fields(FieldList& f);

private:
    void MatchMergeVolumeToSounds();

    Sounds& _mixer;
    PlayerPrefsPro* _stored;
    std::vector<std::string> _mixerParamsToSave;
    std::map<std::string, Motion> _changing;
};
