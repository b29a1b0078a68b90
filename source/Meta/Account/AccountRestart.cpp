#include "Meta/Account/AccountRestart.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Scenes/SceneLoader.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Common/Text/Language.h"
#include "Engine/Services/Scope.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/Device.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Network/Connection.h"
#include "Framework/Offline/OfflineApi.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <algorithm>

Task<Response> AccountRestart::SwitchTo(std::string customId)
{
    if (!co_await SendQueuedRequests()) co_return Response::OfflineError();
    ClearUserData(customId);
    co_await _project.Get<IConnection>().Disconnect();
    LoadFirstScene();
    co_return Response::Success();
}

Task<Response> AccountRestart::ResetProgress()
{
    const Response response = co_await _project.Get<NetworkCaller>().Invoke(
        [this] { return ResetOnServer(); }, ConnectionType::ForceRetryCancel);
    if (!response.IsSuccessful() && !_mayBeReset) co_return response;
    _mayBeReset = false;
    ClearUserData(_project.Get<PlayerPrefsPro>().GetString(IConnection::CustomIdKey));
    LoadFirstScene();
    co_return response;
}

// A game that is killed during the call, or gets no answer, cannot know what the server did, and starts anew with the
// server's data. That needs the network, so a server that is already silent is not asked.
Task<Response> AccountRestart::ResetOnServer()
{
    if (!co_await SendQueuedRequests()) co_return Response::OfflineError();
    if (const Response ping = co_await Caught(_project.Get<IOnlineTime>().SyncTime()); !ping.IsSuccessful())
        co_return ping;
    SetPlayerDataInDoubt(_project, true);
    const Response response = co_await Caught(_project.Get<IBankApi>().ResetProgress());
    if (!response.IsFault()) _mayBeReset = true;
    SetPlayerDataInDoubt(_project, _mayBeReset);
    co_return response;
}

// The queues send by themselves, and so does an online build, which has none. They are given time for one pause after a
// failure, and longer while they get on.
Task<bool> AccountRestart::SendQueuedRequests()
{
    constexpr double Patience = OfflineApi::RetryPause + 2;
    auto countPending = [this] {
        int count = _project.Get<Connection>().CountUnanswered();
        for (IOfflineApi* queue : _project.All<IOfflineApi>()) count += std::max(0, queue->GetPendingRequestCount());
        return count;
    };
    for (int pending = countPending(); pending > 0; pending = countPending())
    {
        const CancelToken limit = _project.Loop().After(Patience);
        auto isHopeless = [&] { return limit.IsCancelled() || !_project.Get<Device>().IsOnline(); };
        co_await WaitUntil([&] { return countPending() < pending || isHopeless(); }, Life());
        if (countPending() >= pending) co_return false;
    }
    co_return true;
}

void AccountRestart::ClearUserData(const std::string& customId)
{
    auto& preferences = _project.Get<PlayerPrefsPro>();
    const int32_t hints = preferences.GetInt(SettingKey::Hints, 1);
    ForgetPlayerData(_project, customId);
    _project.Get<CurrentLevel>() = {};

    // The settings stay in effect, so the next start shall find them too.
    preferences.SetInt(SettingKey::Hints, hints);
    preferences.SetString(SettingKey::Locale, _project.Get<Language>().Code());
    _project.Get<AudioVolumeSettings>().SaveSettings();
}

void AccountRestart::LoadFirstScene() { _project.Get<SceneLoader>().Load("Loading", SceneLoader::Mode::Single); }
