#include "Framework/Player/DataInstaller.h"
#include "Engine/Data/Assets.h"
#include "Engine/Services/Scope.h"
#include "Engine/Services/Topic.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/UserBundleList.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/EventDef.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Notification/NotificationDef.h"
#include "Framework/Storage/MergeMagnetTime.h"
#include "Framework/Storage/SavedDocuments.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Store/StoreDef.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/LastLevel.h"
#include <chrono>

namespace
{
// What has no file starts empty, and is the server's to fill.
Json AuthoredContent(Scope& project, const std::string& id)
{
    auto& assets = project.Get<Assets>();
    return assets.Has("definitions/" + id) ? WithLastLevel(assets.ReadJson("definitions/" + id), assets)
                                           : Json(Json::Object());
}

template <class T> T& FillAsAuthored(Scope& project, T& data, const std::string& id)
{
    FromJson(data, AuthoredContent(project, id), Reading("definitions/" + id + ".json"));
    return data;
}

template <class T> T& RegisterGameData(Scope& project)
{
    T& data = project.Add<T, OnlineStorageObject>();
    if constexpr (std::derived_from<T, DefinitionObject>) return FillAsAuthored(project, data, data.DefinitionId());
    else return FillAsAuthored(project, data, data.StorageId());
}

void InstallTournaments(Scope& project)
{
    RegisterGameData<LevelTournamentDef>(project);
    RegisterGameData<TournamentTime>(project);
    RegisterGameData<InTeamTournamentDef>(project);
    auto& inTeamTime = RegisterGameData<InTeamTournamentTime>(project);
    if (int64_t duration = AuthoredContent(project, inTeamTime.StorageId())["_duration"].AsWhole())
        inTeamTime.SetDuration(duration);
    RegisterGameData<RoyalLeagueTime>(project);
    RegisterGameData<RoyalLeagueDef>(project);
    RegisterGameData<TeamsTournamentDef>(project);
    RegisterGameData<TeamsTournamentTime>(project);
}

// What comes in variants, between which the player's test groups choose.
void InstallVariants(Scope& project)
{
    auto& groups = project.Get<UserABTestList>();
    RegisterGameData<ABTestList>(project);
    std::vector<StoreDef*> stores{&RegisterGameData<StoreDefA>(project), &RegisterGameData<StoreDefB>(project)};
    project.Add<StoreDefs>(std::move(stores)).Init(groups);
    std::vector<NotificationDef*> notifications{
        &RegisterGameData<NotificationDefA>(project), &RegisterGameData<NotificationDefB>(project)};
    auto& byDefault = RegisterGameData<NotificationDefDefault>(project);
    project.Add<NotificationDefs>(byDefault, std::move(notifications)).Init(groups);
}

void InstallGameData(Scope& project)
{
    RegisterGameData<GiftRules>(project);
    RegisterGameData<DonationRules>(project);
    RegisterGameData<BankDef>(project);
    RegisterGameData<InventoryDef>(project);
    RegisterGameData<EventDefList>(project);
    InstallTournaments(project);
    RegisterGameData<ZestlePassDef>(project);
    FillAsAuthored(project, project.Add<MergeMagnetTime>(), "merge_magnet_time");
    InstallVariants(project);
}

void InstallStorageTopics(Scope& project)
{
    project.AddTopics<NeedWalletUpdate, DoneWalletUpdate, NeedUserUpdate, DoneUserUpdate, NeedEventsUpdate,
        DoneEventsUpdate, NeedInventoryUpdate, DoneInventoryUpdate, NeedBundleUpdate, DoneBundleUpdate,
        NeedFriendsUpdate, DoneFriendsUpdate, NeedExchangesUpdate, DoneExchangesUpdate, NeedTeamUpdate, DoneTeamUpdate,
        NeedABTestUpdate, DoneABTestUpdate, SaveOfflineData, DoneOnlineObjectLoad>();
}
}  // namespace

template <class T> T& DataInstaller::RegisterUserData(Scope& project)
{
    T& data = project.Add<T, OnlineStorageObject>();
    _userData.push_back(&data);
    return data;
}

DataInstaller& DataInstaller::InstallBindings(Scope& project)
{
    using namespace std::chrono;
    const auto begun = steady_clock::now();
    auto& installer = project.Add<DataInstaller>();
    InstallStorageTopics(project);
    installer.InstallUserData(project);
    InstallGameData(project);
    Log::Info("DataInstaller: {0}", duration_cast<milliseconds>(steady_clock::now() - begun).count());
    return installer;
}

// The order is that in which the objects are read at the start.
void DataInstaller::InstallUserData(Scope& project)
{
    RegisterUserData<UserEventList>(project);
    auto& wallet = RegisterUserData<UserWallet>(project);
    RegisterUserData<UserBundleList>(project);
    RegisterUserData<MyProfile>(project).Init(wallet, project.Get<Topic<DoneUserUpdate>>());
    RegisterUserData<FriendList>(project);
    RegisterUserData<ExchangesInbox>(project);
    RegisterUserData<MyTeam>(project).Init(project.Get<Topic<DoneTeamUpdate>>());
    RegisterUserData<UserInventory>(project);
    RegisterUserData<UserABTestList>(project).Init(project.Get<PlayerPrefsPro>());
    RegisterUserData<SyncUserWallet>(project);
    SavedDocuments::ForEach([&]<class Document>() { RegisterUserData<Document>(project); });
}

void DataInstaller::RebindUserData()
{
    for (OnlineStorageObject* data : _userData)
    {
        data->OutdateReads();  // an answer that is under way is about the former account
        data->ClearForAnotherAccount();
    }
}
