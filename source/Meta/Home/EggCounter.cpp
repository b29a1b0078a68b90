#include "Meta/Home/EggCounter.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/Widgets/WalletCounter.h"
#include "Common/Progress/AreaLogic.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Storage/StorageTopics.h"

void EggCounter::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { Refresh(); });
    _taskUpdates->Subscribe(Life(), [this](const DoneTaskUpdate&) { Refresh(); });
}

void EggCounter::Refresh()
{
    auto& counter = Owner().Get<WalletCounter>();
    if (!IsActive() || counter.IsHeldBack()) return;
    if (const Area* episode = _areas->Item(_areaLogic->GetCurrentEpisodeIndex()))
        counter.SetCurrency(episode->MergeItemKey);
}
