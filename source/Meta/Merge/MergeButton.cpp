#include "Meta/Merge/MergeButton.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/RewardTargets.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/ShellMessages.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Gameplay/Merge/MergeGridDataExtension.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Meta/Merge/MergeButtonTap.h"
#include "Meta/Merge/MergeClaims.h"
#include "Meta/Merge/MergeItemPicture.h"

void MergeButton::Created()
{
    const auto refresh = [this](const auto&) { SetBadgeState(); };
    const auto refreshMiniGame = [this](const auto&) { SetMiniGameBadgeState(); };
    _menuOpened->Subscribe(Life(), refresh);
    _menuOpened->Subscribe(Life(), refreshMiniGame);
    _walletUpdates->Subscribe(Life(), refresh);
    _prizeClaimed->Subscribe(Life(), refresh);
    _miniGameState->Subscribe(Life(), refreshMiniGame);
    _itemUnlocked->Subscribe(Life(), refreshMiniGame);
    _flights->Subscribe(Life(), [this](const RewardFlight& flight) { OnRewardFlight(flight); });
}

void MergeButton::Started()
{
    _claims->CatchUpMergeSets();
    SetBadgeState();
    SetMiniGameBadgeState();
}

void MergeButton::OnRewardFlight(const RewardFlight& flight)
{
    using enum RewardFlight::Phase;
    if (flight.Step == Arrive && flight.Target == RewardTarget::MergeButton) PlayHit();
    if (flight.Id != BankId::MergeBox) return;
    if (flight.Step == Start) StartAnimatedMergePrize();
    if (flight.Step == End) EndAnimatedMergePrize();
}

void MergeButton::StartAnimatedMergePrize()
{
    _underAnim = true;
    SetBadgeState();
}

void MergeButton::EndAnimatedMergePrize()
{
    if (std::exchange(_underAnim, false)) SetBadgeState();
}

void MergeButton::PlayIdle() { _idleAnim->Play(); }

void MergeButton::PlayHit()
{
    _hitAnim->Restore();
    _hitAnim->Play();
}

void MergeButton::SetBadgeState()
{
    _objMergeLock->SetActive((*_wallet)[BankId::Level] < MergeButtonTap::UnlockLevel);
    _magnetObj->SetActive((*_wallet)[BankId::MergeMagnet] > 0);

    const Area* episode = _areas->Item(_areaLogic->GetMergeEpisodeIndex());
    if (!episode) return;
    _mergeBadge->SetActive(_claims->CountWaitingPrizes(*episode) > (_underAnim ? 1 : 0));
    _picture->ShowEgg(*episode);
}

void MergeButton::SetMiniGameBadgeState()
{
    _miniGameBadge->SetActive(!MergeGridDataExtension::GetNotPlayedMiniGameIndexes(*_mergeGridData, *_areas).empty());
}

void MergeButton::Fields(FieldList& f)
{
    f.FIELDS(_picture, _idleAnim, _hitAnim, _mergeBadge, _miniGameBadge, _magnetObj, _objMergeLock);
}
