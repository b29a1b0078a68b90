#pragma once
#include "Board/Level/LevelData.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Interface/Pointer.h"

// What is to be collected, shown for a moment when a level begins. The first touch ends it, and already plays.
class LevelTargetPopUp : public AnimatedUIAsync<LevelTargetPopUp>
{
public:
    Task<> Play();

    void Update() override
    {
        if (_pointer->IsDown()) _ct.Cancel();  // also by a touch that is older than the notice
    }
    void Fields(FieldList& f) override { f.FIELDS(_boardController, _goalItem); }

private:
    Ref<SceneObject> _boardController;
    AssetRef<Template> _goalItem;
    Service<const Core::LevelData> _levelData;
    Service<Pointer> _pointer;
    CancelSource _ct;
};
