#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Common/Sound/ScenePlayerBase.h"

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
