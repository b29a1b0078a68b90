#include "Common/Sound/ScenePlayerBase.h"
#include "Engine/Data/Assets.h"

void ScenePlayerBase::Fields(FieldList& f) { f.FIELDS(_audio, _useRandomClip, _clipName); }
int ScenePlayerBase::ClipIndex() const { return _audio && !_clipName.empty() ? _audio->FindIndex(_clipName) : -1; }

AudioHandle ScenePlayerBase::PlayChosen(const char* name, SceneObject* tracking)
{
    if (!_audio) return Log::Error("{0} does not have AudioPlayer assigned.", name), AudioHandle();
    if (_audio->GetClips().empty()) return {};
    if (_useRandomClip) return _audio->Play({}, {}, tracking);
    if (ClipIndex() < 0) return Log::Error("No clip is selected in {0}", name), AudioHandle();
    return _audio->Play(ClipIndex(), {}, tracking);
}
