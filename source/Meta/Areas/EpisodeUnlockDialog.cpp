#include "Meta/Areas/EpisodeUnlockDialog.h"

#include "Common/Progress/AreaLogic.h"
#include "Common/Progress/EpisodeCharAnimData.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Areas/EpisodeRoad.h"
#include "Meta/Areas/SceneView.h"

void EpisodeUnlockDialog::Created()
{
    AnimatedDialog::Created();
    _btnContinue->AddListener([this] { CloseAnimated(); }, Life());
}

Task<> EpisodeUnlockDialog::Introduce()
{
    const Area* episode = _areasCollection->Item(_areaLogic->GetCurrentEpisodeIndex());
    if (!episode || episode->ComingSoon)
    {
        Dispose();
        co_return;
    }
    _txtName->SetText(_dynamicTexts->GetText(AreaNameKey(episode->Id)));
    _txtDesc->SetText(_dynamicTexts->GetText(episode->Id + "_UnlockDesc"));
    _view->Show(episode->AreaPageBG);

    const auto character = _assets->Load<EpisodeCharAnimData>(episode->AnimData.Path());
    _skeleton->SetData(character->SkeletonData);
    _skeleton->Play(character->LockToIdleAnim.GetRandomAnim(*_random), false);
    co_await Delay(character->LockToIdleAnim.DurationRange.X, Life());
    _skeleton->Play(character->IdleAnim.GetRandomAnim(*_random), true);
}

void EpisodeUnlockDialog::Fields(FieldList& f) { f.FIELDS(_skeleton, _txtName, _txtDesc, _btnContinue, _view); }
