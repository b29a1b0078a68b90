#pragma once
#include "Common/Sound/ScenePlayerBase.h"
#include "Engine/Interface/PointerEvents.h"

class PlayAudioOnClick : public ScenePlayerBase, public IPointerDown, public IPointerClick
{
public:
    void PointerDown(PointerEvent& event) override;
    void PointerClick(PointerEvent& event) override;

private:
    bool _play = false;  // the control could be used when it was pressed
};
