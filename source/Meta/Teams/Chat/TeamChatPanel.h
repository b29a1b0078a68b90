#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Base/Cancel.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Chat/MessageData.h"
#include <functional>
#include <optional>
#include <string>

class Button;
class ChatMessageItem;
class ChatStickerManager;
class ExchangesInbox;
class IChatApi;
class IGameServerConnection;
class ITeamManager;
class InputField;
class MyProfile;
class RequestGiftController;
class SceneObject;
class SwearController;
class TeamChatBoard;
class TeamMembership;
struct DoneExchangesUpdate;
struct IOnlineTime;
struct TeamMessage;

// The chat of the player's team: fills the board from the channel and the inbox of requests, and sends what the player
// writes and what they do in the team.
class TeamChatPanel : public Component
{
public:
    std::function<void()> CallFailed;      // a message or a request for lives did not get through
    std::function<void()> ConnectionLost;  // the socket has closed, so messages are being missed

    // Answers whether the chat is joined and filled. The token, leaving and a newer join all end it without a trace.
    Task<bool> JoinTeamChat(CancelToken token);
    void LeaveTeamChat();                                      // harmless when it is not joined
    Task<> SendUserBannedMessage(std::string secondUserName);  // for a server that can ban; the game's own only kicks

    void Created() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    void Listen(CancelToken session);
    Task<bool> LoadChatHistory(CancelToken join);  // whether it is on the board
    Task<> LoadExchangeItems(CancelToken join);
    void LoadExchangeItem(const std::string& exchangeId);
    void OnGroupChatReceived(const TeamMessage& message, CancelToken session);
    Task<> ShowOwnMessage(TeamMessage message, CancelToken session);
    Task<> LeaveAsRemoved();

    void RegisterAnnouncements();
    Task<> Announce(GroupMessageType event, std::string userName, std::optional<std::string> secondUserName = {});
    void SendTypedText();
    MessageData CreateMessageData(ChatMessageType type, std::string content) const;
    Task<> Send(MessageData data);

    void HoldMessageForUpdate(ChatMessageItem& row);
    void RemoveKeptMessage();

    Ref<TeamChatBoard> _board;
    Ref<SceneObject> _downPanel;  // the input bar
    Ref<InputField> _txtInputMessage;
    Ref<Button> _btnSend;
    Ref<ChatStickerManager> _stickerManager;
    Ref<RequestGiftController> _giftRequests;
    Ref<SceneObject> _editPanel;
    Ref<Button> _btnCancelEdit, _btnDeleteMessage;

    Service<IChatApi> _chatApi;
    Service<ITeamManager> _teamManager;
    Service<MyProfile> _myProfile;
    Service<TeamMembership> _membership;
    Service<ExchangesInbox> _exchangesInbox;
    Service<IOnlineTime> _onlineTime;
    Service<SwearController> _swearController;
    Service<Topic<DoneExchangesUpdate>> _exchangesUpdates;
    Service<IGameServerConnection> _connection;

    Latest _session;  // from joining to leaving
    bool _hasSession = false;
    std::string _keptMessageId;  // of the row whose text is being edited
    std::string _draft;          // what the player was writing before
};
