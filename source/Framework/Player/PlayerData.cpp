#include "Framework/Player/PlayerData.h"
#include "Engine/Services/Scope.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/Device.h"
#include "Framework/ABTest/IABTestApi.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Cache/OfflineStorageSync.h"
#include "Framework/Network/Connection.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Player/DataInstaller.h"
#include "Framework/Sync/OnlineObjectLoading.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/GameUpdate.h"

namespace
{
constexpr const char* InDoubtKey = "PlayerDataInDoubt";
constexpr const char* TestsLeftKey = "AB-Test-Deleted";

std::string GuestIdOf(Device& device)
{
    try
    {
        return device.Id();
    }
    catch (const std::exception& error)
    {
        Log::Warning("The device's id cannot be kept: {0}", error.what());
        return Device::UnknownId;
    }
}

// The server gives the player an id and a user name once it is reached, which may be in the middle of a run.
Task<> ReadProfileOfGuest(Scope& project)
{
    auto& validator = project.Get<OfflineDataValidator>();
    auto& profile = project.Get<MyProfile>();
    auto& sync = project.Get<IStorageSync>();
    const CancelToken life = validator.Life();
    co_await WaitUntil([&] { return validator.IsDone(); }, life);
    while (profile.IsGuestProfile() && !(co_await Caught(sync.OnlineGet(profile))).IsSuccessful())
        co_await Delay(OfflineDataValidator::RetryPause, life);
}

void BeginAsGuest(Scope& project)
{
    project.Get<MyProfile>().CreateGuestProfile(GuestIdOf(project.Get<Device>()));
    // Only the profile's file may have been lost, and the coins must not start anew for that.
    if (auto& wallet = project.Get<UserWallet>(); wallet.Wallet().empty())
        wallet.InitializeWallet(project.Get<BankDef>(), project.Get<IOnlineTime>().UtcNowOffset());
    project.Get<PlayerPrefsPro>().SetInt(GuestPlayerKey, 1);
    project.Get<Topic<SaveOfflineData>>().Publish();
    ReadProfileOfGuest(project).Forget();
}

// A former guest has played without the variants of any test, and would blur their results.
Task<> LeaveTestsIfOnceGuest(Scope& project)
{
    auto& preferences = project.Get<PlayerPrefsPro>();
    if (!preferences.HasKey(GuestPlayerKey) || preferences.HasKey(TestsLeftKey)) co_return;
    if (project.Get<MyProfile>().IsGuestProfile()) co_return;
    const bool hasLeft = (co_await Caught(project.Get<IABTestApi>().RemoveUserFromAllTests())).IsSuccessful();
    project.Get<Topic<NeedABTestUpdate>>().Publish();  // the device's notifications wait for the groups
    if (!hasLeft) co_return;
    preferences.SetInt(TestsLeftKey, 1);
    preferences.Save();
}

// Without what an update has yet to move, the player would begin anew, and that would be saved in its place.
bool RunUpdates(Scope& project)
{
    try
    {
        for (IGameUpdate* update : project.All<IGameUpdate>()) update->ExecuteUpdate();
        return true;
    }
    catch (const std::exception& error)
    {
        Log::Error("Internal Update Error: {0}", error.what());
        return false;
    }
}
}  // namespace

Task<bool> LoadPlayerData(Scope& project)
{
    if (!RunUpdates(project)) co_return false;
    auto& preferences = project.Get<PlayerPrefsPro>();
    auto& loading = project.Get<OnlineObjectLoading>();
    // After a kill or a failed loading: going on with what is here would make a guest of the player.
    if (preferences.HasKey(InDoubtKey) && !loading.ForceOnline)
        ForgetPlayerData(project, preferences.GetString(IConnection::CustomIdKey));
    if (!co_await project.Get<Connection>().Unanswered().SendAll() && !project.Get<IsOffline>()) co_return false;
    if (!co_await loading.LoadAllObjects()) co_return false;
    preferences.DeleteKey(InDoubtKey);  // reaches the disk together with the files of what was read
    if (project.Get<IsOffline>())
    {
        const UserProfile* profile = project.Get<MyProfile>().Profile();
        if (!profile || profile->Id.empty()) BeginAsGuest(project);
        else LeaveTestsIfOnceGuest(project).Forget();
    }
    project.Get<OfflineDataValidator>().Start();
    co_return true;
}

void ForgetPlayerData(Scope& project, const std::string& customId)
{
    auto& preferences = project.Get<PlayerPrefsPro>();
    preferences.DeleteAll();
    project.Get<Connection>().Unanswered().Clear();
    if (!customId.empty()) preferences.SetString(IConnection::CustomIdKey, customId);
    SetPlayerDataInDoubt(project, true);  // one save, so a kill leaves the old account or the new
    for (IOfflineApi* queue : project.All<IOfflineApi>()) queue->ReInitialize();
    if (auto* cache = project.Find<OfflineStorageSync>()) cache->DeleteCache();
    project.Get<DataInstaller>().RebindUserData();
    project.Get<OnlineObjectLoading>().ForceOnline = true;
}

void SetPlayerDataInDoubt(Scope& project, bool isInDoubt)
{
    auto& preferences = project.Get<PlayerPrefsPro>();
    if (isInDoubt) preferences.SetInt(InDoubtKey, 1);
    else preferences.DeleteKey(InDoubtKey);
    preferences.Save();
}
