#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Engine/Interface/Button.h"
#include "Engine/Motion/Timeline.h"

class AreaLogic;
class AreaView;
class AreasCollection;
class DynamicTexts;
class SceneView;
class Scrivo;

// Unveils the area that follows the one just completed.
class AreaCompletedDialog : public MonoSpawnableAsync<AreaCompletedDialog>
{
public:
    Task<> Play();            // until the player goes on
    void Dispose() override;  // fades away: the page below shows the same scenery by then

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> ShowLandmarks();

    float _startTime = 1.4f;  // seconds until the button is heard
    Ref<Timeline> _startAnim, _idleAnim, _closeAnim, _leaveAnim;
    Ref<Button> _btnSkip;
    Ref<SceneView> _imgAreaBG, _imageAreaBigBG;
    Ref<AreaView> _newArea;  // in the large one; none where no landmark is new
    Ref<Scrivo> _txtAreaName, _txtAreaNo;

    Service<DynamicTexts> _dynamicTexts;
    Service<const AreaLogic> _areaLogic;
    Service<AreasCollection> _areasCollection;
};
