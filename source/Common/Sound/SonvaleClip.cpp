#include "Common/Sound/SonvaleClip.h"
#include "Engine/Data/Assets.h"

void SonvaleClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(_audioPlayer, _stopWenOver);
}

void SonvaleClip::Show(SceneObject*, double)
{
    if (std::exchange(_hasPlayed, true)) return;
    if (_stopWenOver) _audioHandle.Stop();  // of a play that was begun anew; any other rings out
    if (_audioPlayer) _audioHandle = _audioPlayer->Play();
}

void SonvaleClip::Leave()
{
    if (!_stopWenOver) return;
    _audioHandle.Stop();
    _audioHandle = {};
}
