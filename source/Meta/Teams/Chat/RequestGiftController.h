#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include <functional>

class Button;
class Countdown;
class DynamicTexts;
class IExchangeApi;
class InventoryDef;
class IStorageSync;
class MyProfile;
class TeamMembership;
class Toast;
class UserInventory;
struct AppResumed;
struct DoneExchangesUpdate;
struct IOnlineTime;

// The button that asks the team for lives, and the time until it may be used again.
class RequestGiftController : public Component
{
public:
    std::function<void()> RequestFailed;

    void SetGiftTimer() { RunGiftTimer().Forget(); }
    void StopGiftTimer();

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnRequestGiftClicked();
    Task<> RunGiftTimer();
    void ShowReady(bool isReady);
    bool IsCoolingDown() const;

    Ref<Button> _requestGiftButton, _btnRequestGiftDeactive;
    Ref<Countdown> _giftTimer;

    Service<TeamMembership> _membership;
    Service<IExchangeApi> _exchangeApi;
    Service<IStorageSync> _storageSync;
    Service<MyProfile> _myProfile;
    Service<UserInventory> _userInventory;
    Service<InventoryDef> _inventoryDef;
    Service<IOnlineTime> _onlineTime;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
    Service<Topic<DoneExchangesUpdate>> _exchangesUpdates;
    Service<Topic<AppResumed>> _resumed;
};
