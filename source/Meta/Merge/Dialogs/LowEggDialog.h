#pragma once

#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

class AreasCollection;
class DynamicTexts;
class MergeItemPicture;
class Scrivo;

// The eggs have run out: leads to the next level, which brings more.
class LowEggDialog : public AnimatedUIAsync<LowEggDialog>
{
public:
    void SetEpisodeIndex(int index);
    void SetContinueCallback(std::function<void()> continueAction) { _continueAction = std::move(continueAction); }

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Continue();

    Ref<Button> _btnContinue;
    Ref<MergeItemPicture> _imgMergeItem, _imgReward;
    Ref<Scrivo> _txtDesc;

    Service<PlayDoor> _playDoor;
    Service<DynamicTexts> _texts;
    Service<AreasCollection> _areas;

    std::function<void()> _continueAction;
};
