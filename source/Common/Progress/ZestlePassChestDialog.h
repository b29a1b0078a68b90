#pragma once
#include "Common/Dialogs/AnimatedUI.h"

// The chest that the player taps open when the season pass becomes active.
class ZestlePassChestDialog : public AnimatedUIAsync<ZestlePassChestDialog>
{
public:
    Task<> ShowChest();  // ends when the dialog begins to close
    void Fields(FieldList& f) override;

private:
    Ref<Timeline> _startAnim, _step1Anim, _step2Anim, _claimAnim;
    Ref<Button> _btnNextStep;
};
