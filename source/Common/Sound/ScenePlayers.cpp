#include "Common/Sound/ScenePlayers.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Toggle.h"

void ScenePlayerBase::Fields(FieldList& f)
{
    f("_audio", _audio)("_useRandomClip", _useRandomClip)("_clipName", _clipName);
}
int ScenePlayerBase::ClipIndex() const { return _audio && !_clipName.empty() ? _audio->FindIndex(_clipName) : -1; }

AudioHandle ScenePlayerBase::PlayChosen(const char* name, SceneObject* tracking)
{
    if (!_audio) return Log::Error("{0} does not have AudioPlayer assigned.", name), AudioHandle();
    if (_audio->GetClips().empty()) return {};
    if (_useRandomClip) return _audio->Play({}, {}, tracking);
    if (ClipIndex() < 0) return Log::Error("No clip is selected in {0}", name), AudioHandle();
    return _audio->Play(ClipIndex(), {}, tracking);
}

void PlayAmbientAudio::Fields(FieldList& f)
{
    ScenePlayerBase::Fields(f);
    f("_trackingTarget", _trackingTarget)("_stopOnDisable", _stopOnDisable);
}

void PlayAmbientAudio::Replace(std::shared_ptr<const AudioPlayer> audio)
{
    const bool wasPlaying = _handle.IsPlaying();
    _handle.Stop();
    SetAudio(std::move(audio));
    if (wasPlaying) OnEnabled();
}

void PlayAmbientAudio::OnEnabled() { _handle = PlayChosen("PlayAmbientAudio", _trackingTarget.Get()); }
void PlayAmbientAudio::OnDisabled()
{
    if (_stopOnDisable) _handle.Stop();
}

template <class T> static bool Allows(const SceneObject& object)
{
    const T* control = object.Find<T>();
    return !control || (control->Interactable && control->IsEnabled());
}

void PlayAudioOnClick::PointerDown(PointerEvent&)
{
    _play =
        Allows<Button>(Owner()) && Allows<Toggle>(Owner()) && Allows<Slider>(Owner()) && Allows<InputField>(Owner());
}

void PlayAudioOnClick::PointerClick(PointerEvent&)
{
    if (_play) PlayChosen("PlayAudioOnClick", nullptr);
}
