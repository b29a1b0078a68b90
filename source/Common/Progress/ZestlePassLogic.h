#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Common/Progress/ZestlePassChestDialog.h"
#include "Engine/Services/Service.h"
#include "Framework/Network/Response.h"
#include "Framework/Storage/ZestlePassData.h"

class IBankApi;
class IStorageApi;
class IStorageSync;
class ITeamManager;
class IUsersApi;
class MyProfile;
class NetworkCaller;
class UserWallet;
struct IOnlineTime;

// The rules of the season pass: a monthly ladder of steps that keys climb. Every answer is computed from the wallet,
// the claims and the clock. Times are Unix seconds; the wallet keeps hours.
class ZestlePassLogic : public Object
{
public:
    // A season is a calendar month in UTC; its timers count down to 08:30 of the next one's first day.
    int64_t GetZestlePassEndTs() const;
    int64_t GetZestlePassEndTs(int64_t activeTs) const;
    bool IsZestlePassActive() const;  // it was bought in this season
    bool IsZestlePassActive(int64_t enterTs) const;
    bool CanBuyZestlePass() const;

    int64_t GetZestlePassBuyTs() const;
    int64_t GetZestlePassEnterTs() const;  // when the player last entered a season
    void SetZestlePassBuyTs();
    void SetZestlePassEnterTs();

    struct StepProgress
    {
        int Keys = 0, Needed = 0;  // inside one step
    };
    StepProgress GetStepProgress(int key, int stepIndex) const;
    StepProgress GetStepProgress(int key) const { return GetStepProgress(key, GetStepIndex(key)); }
    int GetStepIndex(int key) const;  // the step that is worked on; the last when all are passed
    int GetCurrentStepIndex() const { return GetStepIndex(Keys()); }
    int GetTotalKeysBeforeStepIndex(int stepIndex) const;
    bool IsEveryStepPassed() const { return GetPassedStepCount(Keys()) > GetCurrentStepIndex(); }

    // The prizes of passed steps that are not claimed yet; their items are totalled by id.
    std::vector<BankItem> GetZestlePassReadyItems(bool isZestlePassActive) const;
    std::vector<BankItem> GetZestlePassReadyItems() const { return GetZestlePassReadyItems(IsZestlePassActive()); }
    int GetZestlePassReadyItemsCount(int key) const { return int(ReadyPrizes(key, IsZestlePassActive()).size()); }
    int GetZestlePassReadyItemsCount() const { return GetZestlePassReadyItemsCount(Keys()); }

    // After the purchase; false when the server could not be told. However often it is called, it happens once a
    // season.
    Task<bool> ActivateZestlePass();
    bool AwaitsActivation() const { return IsZestlePassActive() && !_zestlePassData->IsZestlePrizeClaimed(0); }

private:
    int Keys() const;
    int GetPassedStepCount(int key) const;
    std::vector<const ZestlePassStepPrize*> ReadyPrizes(int key, bool isActive) const;
    void StoreHour(const std::string& counter, const char* reason);
    Task<bool> Activate();
    Task<bool> MakeAvatarShiny(int32_t untilHour);

    Service<UserWallet> _userWallet;
    Service<IOnlineTime> _onlineTime;
    Service<const ZestlePassDef> _zestlePassDef;
    Service<ZestlePassData> _zestlePassData;
    Service<IBankApi> _bankApi;
    Service<NetworkCaller> _networkCaller;
    Service<MyProfile> _profile;
    Service<IUsersApi> _usersApi;
    Service<IStorageSync> _sync;
    Service<ITeamManager> _teamManager;
    Service<IStorageApi> _storageApi;
    Service<ZestlePassChestDialog::Factory> _zestlePassChest;
    Service<Topic<DoneZestlePassUpdate>> _activated;
    std::optional<Task<bool>> _activation;
};
