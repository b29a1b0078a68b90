#pragma once

#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class AreaLogic;
class AreasCollection;
struct DoneTaskUpdate;
struct DoneWalletUpdate;

// Makes the WalletCounter beside it count the merge currency of the current episode.
class EggCounter : public Component
{
public:
    void Init(AreaLogic& areaLogic, AreasCollection& areas, Topic<DoneWalletUpdate>& walletUpdates,
        Topic<DoneTaskUpdate>& taskUpdates);
    void OnEnabled() override { Refresh(); }

private:
    void Refresh();

    AreaLogic* _areaLogic = nullptr;
    AreasCollection* _areas = nullptr;
};
