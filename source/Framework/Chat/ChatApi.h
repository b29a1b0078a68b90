#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Chat/IChatApi.h"
#include "Framework/Network/Protocol.h"

class IGameServerConnection;
class MyProfile;
class MyTeam;
class PlayerPrefsPro;

// Holds the team's channel on the realtime socket.
class ChatApi : public Object, public IChatApi, public IStart
{
public:
    Task<ResponseOf<std::string>> SendMessage(MessageData message) override;
    Task<Response> UpdateMessage(std::string id, MessageData data) override;
    Task<Response> DeleteMessage(std::string id) override;
    Task<TeamMessageList> LoadChatHistory(int32_t messageCount) override;
    Task<TeamMessageList> LoadOfflineMessages(LocalTime lastViewedMessageTime) override;
    void ClearHistoryCursor() override { _historyCursor.clear(); }
    LocalTime GetLastViewedMessageTime() const override;
    void UpdateLastViewedMessageData(LocalTime dateTime) override;
    void ReleaseTeamData() override { _chatChannel.reset(); }

    Task<Response> JoinTeamChat();
    Task<Response> LeaveTeamChat();

    Topic<TeamMessage> TeamMessageReceived;  // every message of the channel, whatever its code

private:
    void Start() override;
    bool IsOfFormerTeam(const TeamMessage& message) const;
    bool HoldsTeamChannel() const;
    Task<bool> EnsureChatChannel();
    Task<> EnsureChannelToWrite();
    Task<ResponseOf<std::string>> Write(std::string content);
    Task<> Update(std::string id, std::string content);
    Task<> Remove(std::string id);
    Task<> Join();
    Task<ChannelMessageList> LoadTeamMessages(int32_t messageCount);
    Task<TeamMessageList> LoadPages(int32_t pageSize, std::function<bool(const std::vector<TeamMessage>&)> isEnough);
    std::string LastViewedKey() const;

    Service<IGameServerConnection> _connection;
    Service<MyTeam> _myTeam;
    Service<MyProfile> _myProfile;
    Service<PlayerPrefsPro> _preferences;
    Service<const Clock> _clock;

    std::string _historyCursor;  // where the next page begins; empty: with the newest message
    std::optional<ChatChannel> _chatChannel;
};
