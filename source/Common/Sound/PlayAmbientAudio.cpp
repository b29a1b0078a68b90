#include "Common/Sound/PlayAmbientAudio.h"
#include "Engine/Data/Assets.h"

void PlayAmbientAudio::Fields(FieldList& f)
{
    ScenePlayerBase::Fields(f);
    f.FIELDS(_trackingTarget, _stopOnDisable);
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
