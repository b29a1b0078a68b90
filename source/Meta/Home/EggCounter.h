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
    void Created() override;
    void OnEnabled() override { Refresh(); }

private:
    void Refresh();

    Service<const AreaLogic> _areaLogic;
    Service<AreasCollection> _areas;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<DoneTaskUpdate>> _taskUpdates;
};
