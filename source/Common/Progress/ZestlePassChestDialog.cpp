#include "Common/Progress/ZestlePassChestDialog.h"

Task<> ZestlePassChestDialog::ShowChest()
{
    co_await _startAnim->Play().Done(Life());
    for (Ref<Timeline> step : {_step1Anim, _step2Anim, _claimAnim})
    {
        co_await _btnNextStep->NextClick(Life());
        co_await step->Play().Done(Life());
    }
    CloseAnimated();
}

void ZestlePassChestDialog::Fields(FieldList& f)
{
    f.FIELDS(_startAnim, _step1Anim, _step2Anim, _claimAnim, _btnNextStep);
}
