#pragma once
#include "Common/Menu/Latest.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class AudioVolumeSettings;
class EpisodeCharAnim;
class MergeEggPanel;
class PlayerPrefsPro;
struct MergeSettings;
struct NeedAutoMergeUpdate;

// The magnet's button. While it is held, eggs drop and the board merges by itself. Time is paid by the second and in
// advance, so a run goes on until the second in which the button was let go is over.
class MergeMagnetRun : public Component
{
public:
    void StartMagnet();
    void StopMagnet() { _btnAddEggDown = false; }
    void Stop();  // at once

    void Created() override;
    void Destroyed() override { Stop(); }
    void Fields(FieldList& f) override;

private:
    Task<> MagnetAddEgg(CancelToken run);
    Task<> MagnetTimeHandler(CancelToken run);
    void SilenceMenu(bool isSilent);

    Ref<MergeEggPanel> _eggPanel;
    Ref<EpisodeCharAnim> _character;
    Ref<SceneObject> _useAnim;  // shown during a run
    AssetRef<AudioPlayer> _magnetSFX;

    Service<MergeSettings> _settings;
    Service<AudioVolumeSettings> _volumes;
    Service<PlayerPrefsPro> _preferences;
    Service<Topic<NeedAutoMergeUpdate>> _autoMerge;

    Latest _run;
    AudioHandle _magnetSFXHandle;
    bool _magnetIsOn = false, _btnAddEggDown = false;
};
