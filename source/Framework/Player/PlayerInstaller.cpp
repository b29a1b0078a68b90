#include "Framework/Player/PlayerInstaller.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/ABTest/ABTestApi.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/BundleManager.h"
#include "Framework/Bank/CollectibleManager.h"
#include "Framework/Bank/ItemManager.h"
#include "Framework/Bank/LocalAutoSourceTicker.h"
#include "Framework/Bank/RecordApi.h"
#include "Framework/Cache/GameUpdate1.h"
#include "Framework/Cache/OfflineStorageSync.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Events/EventsApi.h"
#include "Framework/Exchanges/ExchangeApi.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Inventory/InventoryApi.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Notification/NotificationApi.h"
#include "Framework/Notification/NotificationManager.h"
#include "Framework/Offline/OfflineApiManager.h"
#include "Framework/Offline/OfflineBank.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Offline/OfflineEvents.h"
#include "Framework/Offline/OfflineInventory.h"
#include "Framework/Offline/OfflineRecord.h"
#include "Framework/Offline/OfflineStorage.h"
#include "Framework/Player/DataInstaller.h"
#include "Framework/Prize/PrizeApi.h"
#include "Framework/Sync/DataSync.h"
#include "Framework/Sync/OnlineObjectLoading.h"
#include "Framework/Sync/OnlineStorageSync.h"
#include "Framework/Sync/StorageApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Users/MyProfile.h"

namespace
{
template <class TNeed, class TDone, class TData> void RegisterDataSync(Scope& project)
{
    project.Add<DataSync<TNeed, TDone, TData>>();
}

void AddOnlineClients(Scope& project)
{
    project.Add<OnlineStorageSync>();
    project.Add<StorageApi>();
    project.Add<BankApi>();
    project.Add<RecordApi>();
    project.Add<EventsApi>();
    project.Add<InventoryApi>();
}

void BindOnlineBuild(Scope& project)
{
    project.Provide<IStorageSync>(project.Get<OnlineStorageSync>());
    project.Provide<IBankApi>(project.Get<BankApi>());
    project.Provide<IRecordApi>(project.Get<RecordApi>());
    project.Provide<IEventsApi>(project.Get<EventsApi>());
    project.Provide<IInventoryApi>(project.Get<InventoryApi>());
    project.Provide<IStorageApi>(project.Get<StorageApi>());
    RegisterDataSync<NeedWalletUpdate, DoneWalletUpdate, UserWallet>(project);
    RegisterDataSync<NeedUserUpdate, DoneUserUpdate, MyProfile>(project);
    RegisterDataSync<NeedEventsUpdate, DoneEventsUpdate, UserEventList>(project);
    RegisterDataSync<NeedInventoryUpdate, DoneInventoryUpdate, UserInventory>(project);
}

// The cache comes before the queues, so that it is disposed after them and saves what they leave.
void BindOfflineFirstBuild(Scope& project)
{
    const auto objects = project.All<OnlineStorageObject>();
    auto& saveOfflineData = project.Get<Topic<SaveOfflineData>>();
    auto& cache = project.Add<OfflineStorageSync, IStorageSync>(
        project.Get<OnlineStorageSync>(), project.Get<ObjectCache>(), saveOfflineData, objects);

    project.Add<OfflineBank, IBankApi, OfflineApi, IOfflineApi>();
    project.Add<OfflineEvents, IEventsApi, OfflineApi, IOfflineApi>();
    project.Add<OfflineRecord, IRecordApi, OfflineApi, IOfflineApi>();
    project.Add<OfflineInventory, IInventoryApi, OfflineApi, IOfflineApi>();
    project.Add<OfflineStorage, IStorageApi, OfflineApi, IOfflineApi>(
        project.Get<StorageApi>(), cache, objects, project.All<OfflineApi>());

    auto& preferences = project.Get<PlayerPrefsPro>();
    auto& counter = project.Add<OfflineRequestCounter>();
    for (OfflineApi* queue : project.All<OfflineApi>())
        queue->Init(preferences, counter, saveOfflineData, project.Get<IOnlineTime>());
    project.Add<OfflineApiManager>(project.All<OfflineApi>(), cache);
}

void AddServicesOfBothBuilds(Scope& project)
{
    project.Add<ABTestApi, IABTestApi>();
    project.Add<PrizeApi, IPrizeApi>();
    project.Add<ExchangeApi, IExchangeApi>();
    project.Add<NotificationApi, INotificationApi>();
    RegisterDataSync<NeedBundleUpdate, DoneBundleUpdate, UserBundleList>(project);
    RegisterDataSync<NeedFriendsUpdate, DoneFriendsUpdate, FriendList>(project);
    RegisterDataSync<NeedExchangesUpdate, DoneExchangesUpdate, ExchangesInbox>(project);
    RegisterDataSync<NeedTeamUpdate, DoneTeamUpdate, MyTeam>(project);
    RegisterDataSync<NeedABTestUpdate, DoneABTestUpdate, UserABTestList>(project);
}

void AddManagers(Scope& project)
{
    project.Add<EventManager>();
    project.Add<BundleManager>();
    project.Add<CollectibleManager>();
    project.Add<ItemManager>();
    project.Add<LocalAutoSourceTicker>();
}

void AddStartUp(Scope& project)
{
    const auto objects = project.All<OnlineStorageObject>();
    project.Add<GameUpdate1, IGameUpdate>(
        project.Get<PlayerPrefsPro>(), project.Get<Files>(), project.Get<ObjectCache>(), objects);
    project.Add<OnlineObjectLoading>(objects);
    auto& validator = project.Add<OfflineDataValidator>(project.All<IOfflineApi>(), objects);
    project.Get<Topic<AppResumed>>().Subscribe(
        validator.Life(), [&validator](const AppResumed&) { validator.CatchUp(); });
}
}  // namespace

void AddPlayer(Scope& project)
{
    DataInstaller::InstallBindings(project);
    project.Add<ObjectCache>(project.Get<Files>(), project.Get<PlayerPrefsPro>(), project.Get<DevelopmentBuild>());
    project.Add<NotificationManager>();
    AddOnlineClients(project);
    if (project.Get<IsOffline>()) BindOfflineFirstBuild(project);
    else BindOnlineBuild(project);
    AddServicesOfBothBuilds(project);
    AddManagers(project);
    AddStartUp(project);
}
