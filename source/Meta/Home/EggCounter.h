#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class AreaLogic;
class AreasCollection;
struct DoneTaskUpdate;
struct DoneWalletUpdate;
struct RewardFlight;

// Makes the WalletCounter beside it count the merge currency of the current episode, or the one that a win brings.
class EggCounter : public Component
{
public:
    void Created() override;
    void OnEnabled() override { Refresh(); }

private:
    void OnRewardFlight(const RewardFlight& flight);
    Task<> MoveOn();
    void Refresh();

    Service<const AreaLogic> _areaLogic;
    Service<AreasCollection> _areas;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<DoneTaskUpdate>> _taskUpdates;
    Service<Topic<RewardFlight>> _flights;

    std::string _wonCurrency;  // while that of the last win is counted
};
