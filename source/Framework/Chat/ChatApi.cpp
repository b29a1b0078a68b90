#include "Framework/Chat/ChatApi.h"
#include "Engine/Base/Need.h"
#include "Framework/Network/GameServerClient.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/RealtimeSocket.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/CalendarText.h"
#include "Framework/Utility/PlayerPrefsPro.h"

namespace
{
bool IsChatMessage(const TeamMessage& message)
{
    return message.Code == GroupMessageType::ChatMessage && !message.Content.empty();
}

void ThrowOfflineUnless(bool isReady)
{
    if (!isReady) Response::OfflineError().ThrowIfFaulty();
}
}  // namespace

// It listens whether or not the socket connects now: a game that starts offline gets its chat when the network is back.
void ChatApi::Start()
{
    RealtimeSocket& socket = _connection->Socket();
    socket.ReceivedChannelMessage.Subscribe(Life(), [this](const TeamMessage& message) {
        if (!IsOfFormerTeam(message)) TeamMessageReceived.Publish(message);
    });
    socket.Closed().Subscribe(Life(), [this](const SocketClosed&) { _chatChannel.reset(); });
    _connection->EnsureSocket().Forget();
}

// Such as that the player has left it, which may arrive only when the new team is known.
bool ChatApi::IsOfFormerTeam(const TeamMessage& message) const
{
    return !message.TeamId.empty() && _myTeam->HasTeam() && message.TeamId != _myTeam->Team->Id;
}

// ---- the channel ----

Task<Response> ChatApi::JoinTeamChat() { return Caught(Join()); }

Task<> ChatApi::Join()
{
    ThrowOfflineUnless(co_await _connection->EnsureSocket());
    if (!_myTeam->HasTeam()) throw ResponseException("User hasn't any team to join in chat");
    ChatChannel channel = co_await _connection->Socket().JoinChat(_myTeam->Team->Id);
    if (_connection->Socket().IsConnected()) _chatChannel = std::move(channel);
}

Task<Response> ChatApi::LeaveTeamChat()
{
    if (!co_await _connection->EnsureSocket()) co_return Response::OfflineError();
    if (!_chatChannel) co_return Response::Success();
    const Response response = co_await Caught(_connection->Socket().LeaveChat(*_chatChannel));
    if (response.IsSuccessful()) _chatChannel.reset();
    co_return response;
}

bool ChatApi::HoldsTeamChannel() const
{
    return _myTeam->Team && _chatChannel && _chatChannel->GroupId == _myTeam->Team->Id;
}

Task<bool> ChatApi::EnsureChatChannel()
{
    if (!_myTeam->Team) co_return false;
    if (HoldsTeamChannel()) co_return true;
    if (_chatChannel) co_await LeaveTeamChat();
    co_await JoinTeamChat();
    co_return HoldsTeamChannel();
}

// ---- writing ----

Task<> ChatApi::EnsureChannelToWrite()
{
    ThrowOfflineUnless(co_await _connection->EnsureSocket());
    ThrowOfflineUnless(co_await EnsureChatChannel());
}

Task<ResponseOf<std::string>> ChatApi::SendMessage(MessageData message) { return Caught(Write(ToJson(message))); }
Task<Response> ChatApi::UpdateMessage(std::string id, MessageData data) { return Caught(Update(id, ToJson(data))); }
Task<Response> ChatApi::DeleteMessage(std::string id) { return Caught(Remove(id)); }

Task<ResponseOf<std::string>> ChatApi::Write(std::string content)
{
    co_await EnsureChannelToWrite();
    co_return ResponseOf<std::string>::With(co_await _connection->Socket().WriteChatMessage(*_chatChannel, content));
}

Task<> ChatApi::Update(std::string id, std::string content)
{
    co_await EnsureChannelToWrite();
    co_await _connection->Socket().UpdateChatMessage(*_chatChannel, id, content);
}

Task<> ChatApi::Remove(std::string id)
{
    co_await EnsureChannelToWrite();
    co_await _connection->Socket().RemoveChatMessage(*_chatChannel, id);
}

// ---- the history ----

Task<ChannelMessageList> ChatApi::LoadTeamMessages(int32_t messageCount)
{
    ThrowOfflineUnless(co_await _connection->EnsureSession());
    ThrowOfflineUnless(co_await EnsureChatChannel());
    co_return co_await _connection->Client().ListChannelMessages(
        _connection->Session(), *_chatChannel, messageCount, false, _historyCursor);
}

Task<TeamMessageList> ChatApi::LoadPages(
    int32_t pageSize, std::function<bool(const std::vector<TeamMessage>&)> isEnough)
{
    constexpr int MaxPages = 100;  // a server may hand out cursors for ever
    TeamMessageList list;
    try
    {
        for (int pages = 0; pages < MaxPages; ++pages)
        {
            const ChannelMessageList page = co_await LoadTeamMessages(pageSize);
            std::ranges::copy_if(page.Messages, std::back_inserter(list.messages), IsChatMessage);
            _historyCursor = page.NextCursor;
            // Without a cursor the next page would be the newest again.
            list.existMoreMessages = std::ssize(page.Messages) >= pageSize && !page.NextCursor.empty();
            if (!list.existMoreMessages || isEnough(list.messages)) break;
        }
    }
    catch (const ResponseException& error)
    {
        Log::Info("The chat's history is loaded in part: {0}", error.what());
    }
    co_return list;
}

Task<TeamMessageList> ChatApi::LoadChatHistory(int32_t messageCount)
{
    auto isEnough = [&](const std::vector<TeamMessage>& loaded) { return std::ssize(loaded) >= messageCount / 2; };
    TeamMessageList list = co_await LoadPages(messageCount, isEnough);
    list.realMessageCount = int32_t(list.messages.size());
    co_return list;
}

Task<TeamMessageList> ChatApi::LoadOfflineMessages(LocalTime lastViewedMessageTime)
{
    constexpr int32_t PageSize = 10;
    auto wasSeen = [&](const TeamMessage& message) {
        const std::optional<UtcTime> created = _clock->ReadIso(message.CreateTime);
        if (created && _clock->ToLocal(*created) <= lastViewedMessageTime) return true;
        return _myProfile->Profile() && message.Username == _myProfile->Profile()->Username;
    };
    auto isEnough = [&](const std::vector<TeamMessage>& loaded) { return std::ranges::any_of(loaded, wasSeen); };
    TeamMessageList list = co_await LoadPages(PageSize, isEnough);
    list.realMessageCount = int32_t(std::ranges::find_if(list.messages, wasSeen) - list.messages.begin());
    co_return list;
}

std::string ChatApi::LastViewedKey() const
{
    return "LastViewedMessageDate" + Need(_myProfile->Profile(), "the own profile").Id;
}

LocalTime ChatApi::GetLastViewedMessageTime() const
{
    return FromCalendarText(_preferences->GetString(LastViewedKey())).value_or(_clock->Local());
}

void ChatApi::UpdateLastViewedMessageData(LocalTime dateTime)
{
    _preferences->SetString(LastViewedKey(), ToCalendarText(dateTime));
}
