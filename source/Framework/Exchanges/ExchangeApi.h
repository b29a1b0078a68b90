#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Exchanges/IExchangeApi.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"
#include <map>

class IGameServerConnection;
class MyProfile;
class NotificationManager;
struct ServerNotification;

// Makes the exchange calls and keeps the inbox up to date: with their answers, with what the server pushes, and by
// dropping requests that are fulfilled or have expired.
class ExchangeApi : public Object, public IExchangeApi, public IStart, public ITick
{
public:
    void Start() override;
    void Tick() override;

    Task<ResponseOf<ExchangeItem>> RequestDonate(RequestExchangeDTO dto) override;
    Task<ResponseOf<ExchangeItem>> RequestGift(RequestExchangeDTO dto) override;
    Task<Response> SendDonate(SendExchangeDTO dto) override;
    Task<Response> SendGift(SendExchangeDTO dto) override;

private:
    static constexpr uint64_t FramesPerCleanUp = 30;

    Task<ResponseOf<ExchangeItem>> Request(std::string procedure, RequestExchangeDTO dto);
    Task<Response> Send(std::string procedure, SendExchangeDTO dto);
    void OnExchangeUpdated(const ServerNotification& notification);
    void UpdateList(ExchangeItem item, bool setPreviousDonatedCount);
    void UpdateLastExchangeTime();
    bool ShouldRemoveItem(const ExchangeItem& item) const;

    Service<IGameServerConnection> _connection;
    Service<Topic<DoneExchangesUpdate>> _doneExchangeUpdate;
    Service<ExchangesInbox> _inbox;
    Service<NotificationManager> _notificationManager;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
    Service<MyProfile> _myProfile;
    Service<Topic<DoneUserUpdate>> _doneUserUpdate;
    Service<const IOnlineTime> _onlineTime;
    std::map<std::string, std::string> _unansweredHelp;  // request ids by what was sent
};
