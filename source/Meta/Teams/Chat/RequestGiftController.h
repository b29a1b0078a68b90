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

    void Init(TeamMembership& membership, IExchangeApi& exchangeApi, UserInventory& userInventory,
        InventoryDef& inventoryDef, IOnlineTime& onlineTime, Toast& toast, DynamicTexts& texts,
        Topic<DoneExchangesUpdate>& exchangesUpdates, Topic<AppResumed>& resumed);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnRequestGiftClicked();
    Task<> RunGiftTimer();
    void ShowReady(bool isReady);
    bool IsCoolingDown() const;

    Ref<Button> _requestGiftButton, _btnRequestGiftDeactive;
    Ref<Countdown> _giftTimer;

    TeamMembership* _membership = nullptr;
    IExchangeApi* _exchangeApi = nullptr;
    UserInventory* _userInventory = nullptr;
    InventoryDef* _inventoryDef = nullptr;
    IOnlineTime* _onlineTime = nullptr;
    Toast* _toast = nullptr;
    DynamicTexts* _texts = nullptr;
    Topic<DoneExchangesUpdate>* _exchangesUpdates = nullptr;
};
