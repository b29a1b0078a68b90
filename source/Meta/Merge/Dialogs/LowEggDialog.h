#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Doors.h"

class AreaLogic;
class AreasCollection;
class DynamicTexts;
class MergeItemPicture;
class Scrivo;

// The eggs have run out: leads to the next level, which brings more. Levels bring none for an episode that is over:
// those eggs are bought with gems, so it leads to an advert that gives some.
class LowEggDialog : public AnimatedUIAsync<LowEggDialog>
{
public:
    void SetEpisodeIndex(int index);
    void SetContinueCallback(std::function<void()> continueAction) { _continueAction = std::move(continueAction); }
    void SetGemsCallback(TaskAction gemsAction) { _gemsAction = std::move(gemsAction); }

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Continue();

    Ref<Button> _btnContinue, _btnGems;
    std::vector<Ref<SceneObject>> _wonObjects, _boughtObjects;  // shown for the one way and for the other
    Ref<MergeItemPicture> _imgMergeItem, _imgReward;
    Ref<Scrivo> _txtDesc;

    Service<PlayDoor> _playDoor;
    Service<DynamicTexts> _texts;
    Service<AreasCollection> _areas;
    Service<const AreaLogic> _areaLogic;

    std::function<void()> _continueAction;
    TaskAction _gemsAction;
};
