#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Interface/PointerEvents.h"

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
    std::shared_ptr<const AudioPlayer> _audio;
    bool _useRandomClip = true;
    std::string _clipName;
};

class PlayAmbientAudio : public ScenePlayerBase  // while the object is shown
{
public:
    void Replace(std::shared_ptr<const AudioPlayer> audio);  // plays it in place of the old one, if that was playing

    void OnEnabled() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _trackingTarget;
    bool _stopOnDisable = true;
    AudioHandle _handle;
};

class PlayAudioOnClick : public ScenePlayerBase, public IPointerDown, public IPointerClick
{
public:
    void PointerDown(PointerEvent& event) override;
    void PointerClick(PointerEvent& event) override;

private:
    bool _play = false;  // the control could be used when it was pressed
};
