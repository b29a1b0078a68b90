#pragma once
#include "Common/Sound/AudioPlayer.h"

// Plays one sound asset for the object it stands on: any of its clips, or a chosen one.
class ScenePlayerBase : public Component
{
public:
    const std::shared_ptr<const AudioPlayer>& Audio() const { return _audio; }
    int ClipIndex() const;  // -1: none is chosen
    bool UseRandomClip() const { return _useRandomClip; }
    void Fields(FieldList& f) override;

protected:
    AudioHandle PlayChosen(const char* name, SceneObject* tracking);  // logs what is missing
    void SetAudio(std::shared_ptr<const AudioPlayer> audio) { _audio = std::move(audio); }

private:
    AssetRef<AudioPlayer> _audio;
    bool _useRandomClip = true;
    std::string _clipName;
};
