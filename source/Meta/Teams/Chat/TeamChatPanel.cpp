#include "Meta/Teams/Chat/TeamChatPanel.h"

#include "Common/Controls/PopUp.h"
#include "Common/Text/TextUtility.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Need.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Instant.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/WebSocket.h"
#include "Framework/Chat/IChatApi.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/RealtimeSocket.h"
#include "Framework/Network/Response.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Users/UserHeader.h"
#include "Meta/Teams/Chat/ChatStickerManager.h"
#include "Meta/Teams/Chat/RequestGiftController.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"
#include "Meta/Teams/Chat/SwearController.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"
#include "Meta/Teams/TeamMembership.h"
#include <algorithm>
#include <chrono>
#include <vector>

void TeamChatPanel::Created()
{
    _btnSend->AddListener([this] { SendTypedText(); }, Life());
    _txtInputMessage->Submitted.Subscribe(Life(), [this](const std::string&) {
        SendTypedText();
        _txtInputMessage->Focus();  // for the next message
    });
    _stickerManager->StickerPicked = [this](int number) {
        Send(CreateMessageData(ChatMessageType::Sticker, std::to_string(number))).Forget();
    };
    _giftRequests->RequestFailed = [this] { CallFailed(); };

    _board->EditRequested = [this](ChatMessageItem& row) { HoldMessageForUpdate(row); };
    _btnCancelEdit->AddListener([this] { RemoveKeptMessage(); }, Life());
    _btnDeleteMessage->AddListener(
        [this] {
            if (ChatMessageItem* kept = _board->FindMessageItem(_keptMessageId)) kept->DeleteMessage();
            RemoveKeptMessage();
        },
        Life());
    RegisterAnnouncements();
}

void TeamChatPanel::Destroyed()
{
    _session.Cancel();
    if (_hasSession) _teamManager->LeaveTeamChat().Forget();
}

// ---- joining and leaving ----

Task<bool> TeamChatPanel::JoinTeamChat(CancelToken token)
{
    const CancelToken session = _session.Begin();
    const CancelSource join(session, token);
    _hasSession = true;
    _board->DeleteAllItems();

    const Response joined = co_await _teamManager->JoinTeamChat();
    if (!joined.IsSuccessful() || join.IsCancelled()) co_return false;

    _chatApi->ClearHistoryCursor();
    Listen(session);
    if (!co_await LoadChatHistory(join.Token())) co_return false;
    co_await LoadExchangeItems(join.Token());
    if (join.IsCancelled()) co_return false;

    _board->BeginReading();
    _giftRequests->SetGiftTimer();
    _downPanel->SetActive(true);
    co_return true;
}

void TeamChatPanel::LeaveTeamChat()
{
    _session.Cancel();
    if (std::exchange(_hasSession, false)) _teamManager->LeaveTeamChat().Forget();
    _downPanel->SetActive(false);
    if (IsPopUpOpen(*_editPanel)) RemoveKeptMessage();
    _board->DeleteAllItems();
    _giftRequests->StopGiftTimer();
}

Task<> TeamChatPanel::LeaveAsRemoved()
{
    LeaveTeamChat();
    co_await _teamManager->LeaveTeamChat();
    if (!_hasSession) _chatApi->ReleaseTeamData();
}

// ---- receiving ----

void TeamChatPanel::Listen(CancelToken session)
{
    _teamManager->TeamMessageSubscriber.Subscribe(
        session, [this, session](const TeamMessage& message) { OnGroupChatReceived(message, session); });
    _exchangesUpdates->Subscribe(session, [this](const DoneExchangesUpdate& update) {
        if (update.Item) LoadExchangeItem(update.Item->Id);
    });
    _connection->Socket().Closed().Subscribe(session, [this](const SocketClosed&) {
        _hasSession = false;  // there is no channel left to leave
        ConnectionLost();
    });
}

// Adds one row a frame, so that a long history stalls no frame.
Task<bool> TeamChatPanel::LoadChatHistory(CancelToken join)
{
    constexpr int HistoryLength = 50;
    const TeamMessageList history = co_await _chatApi->LoadChatHistory(HistoryLength);
    if (history.messages.empty() && history.existMoreMessages) co_return false;  // not even the first page has come
    for (const TeamMessage& message : history.messages)
    {
        if (join.IsCancelled()) co_return false;
        _board->AddMessage(message, true);
        co_await NextFrame();
    }
    co_return true;
}

Task<> TeamChatPanel::LoadExchangeItems(CancelToken join)
{
    const std::vector<ExchangeItem> requests = _exchangesInbox->Items;  // the inbox may change between the frames
    for (const ExchangeItem& request : requests)
    {
        if (join.IsCancelled()) co_return;
        LoadExchangeItem(request.Id);
        co_await NextFrame();
    }
    if (!join.IsCancelled()) _board->ReorderMessages();
}

void TeamChatPanel::LoadExchangeItem(const std::string& exchangeId)
{
    const auto request = std::ranges::find(_exchangesInbox->Items, exchangeId, &ExchangeItem::Id);
    if (request == _exchangesInbox->Items.end()) return;

    // A request that the player can still help with counts as new, and so stands at the bottom.
    const Instant date = request->DonatedAmount > 0 ? Instant(std::chrono::seconds(request->CreateTS))
                                                    : std::chrono::floor<Instant::duration>(_onlineTime->UtcNow());
    _board->AddMessage({.userId = request->RequesterId,
        .displayName = request->RequesterName,
        .type = ChatMessageType::Gift,
        .content = exchangeId,
        .date = date,
        .messageId = exchangeId});
}

void TeamChatPanel::OnGroupChatReceived(const TeamMessage& message, CancelToken session)
{
    const bool isMine = message.SenderId == _membership->UserId();
    switch (message.Code)
    {
    case GroupMessageType::ChatMessage:
        if (isMine) return ShowOwnMessage(message, session).Forget();
        if (!message.Content.empty()) _board->AddMessage(message, false);
        return;
    case GroupMessageType::ChatUpdate: return _board->EditMessage(message.MessageId, message.Content);
    case GroupMessageType::ChatRemove: return _board->DeleteMessage(message.MessageId);
    case GroupMessageType::UserKicked:
    case GroupMessageType::UserBanned:
        if (isMine) return LeaveAsRemoved().Forget();
        [[fallthrough]];
    case GroupMessageType::UserJoined:
    case GroupMessageType::UserJoinRequestAccept:
    case GroupMessageType::UserLeft:
    case GroupMessageType::UserPromoted:
    case GroupMessageType::UserDemoted: return _teamManager->RemoveJoinRequestUserId(message.SenderId);
    default: return;
    }
}

// It got a row when it was sent, which knows its id a moment after this echo; unless another device has sent it.
Task<> TeamChatPanel::ShowOwnMessage(TeamMessage message, CancelToken session)
{
    constexpr double Moment = 0.5;  // seconds
    co_await Delay(Moment, session);
    _board->AddMessage(message, false);
}

// ---- sending ----

void TeamChatPanel::RegisterAnnouncements()
{
    using enum GroupMessageType;
    _teamManager->OnTeamUserJoinFunc.Register(
        Life(), [this](std::string, std::string name) { return Announce(UserJoined, name); });
    _teamManager->OnTeamUserLeftFunc.Register(
        Life(), [this](std::string, std::string name) { return Announce(UserLeft, name); });
    _teamManager->OnTeamCreatedFunc.Register(
        Life(), [this] { return Announce(GroupCreated, _membership->DisplayName()); });
    _teamManager->OnTeamUserKickedFunc.Register(
        Life(), [this](std::string name) { return Announce(UserKicked, _membership->DisplayName(), name); });
    _teamManager->OnJoinRequestAcceptedFunc.Register(
        Life(), [this](std::string name) { return Announce(UserJoinRequestAccept, _membership->DisplayName(), name); });
    _teamManager->OnZestlePassActivatedFunc.Register(Life(), [this](std::string passEnd) {
        return Send(CreateMessageData(ChatMessageType::ZestlePassActivation, passEnd));
    });
}

Task<> TeamChatPanel::SendUserBannedMessage(std::string secondUserName)
{
    return Announce(GroupMessageType::UserBanned, _membership->DisplayName(), std::move(secondUserName));
}

Task<> TeamChatPanel::Announce(GroupMessageType event, std::string userName, std::optional<std::string> secondUserName)
{
    MessageData data = CreateMessageData(ChatMessageType::UserEvent, ToJson(UserEventData{secondUserName, event}));
    if (!userName.empty()) data.userName = std::move(userName);
    return Send(std::move(data));
}

void TeamChatPanel::SendTypedText()
{
    const std::string text = _swearController->ValidateInput(TextUtility::GetValidString(_txtInputMessage->Value()));
    ChatMessageItem* edited = _board->FindMessageItem(_keptMessageId);
    RemoveKeptMessage();
    if (text.empty()) return;
    if (edited) edited->EditMessage(text);
    else Send(CreateMessageData(ChatMessageType::TextMessage, text)).Forget();
}

MessageData TeamChatPanel::CreateMessageData(ChatMessageType type, std::string content) const
{
    const UserProfile& me = Need(_myProfile->Profile(), "the own profile");
    return {.userId = me.Id,
        .userName = me.Username,
        .displayName = me.DisplayName,
        .profilePic = me.Avatar().ToString(),
        .type = type,
        .content = std::move(content),
        .date = std::chrono::floor<Instant::duration>(_onlineTime->UtcNow())};
}

Task<> TeamChatPanel::Send(MessageData data)
{
    if (!_membership->IsMember()) co_return;  // a pass is also bought without a team
    const std::string teamId = _membership->TeamId();
    const Ref<ChatMessageItem> row = _board->AddMessage(data);
    const ResponseOf<std::string> sent = co_await _chatApi->SendMessage(data);
    if (!Exists()) co_return;

    if (!sent.IsSuccessful()) Log::Warning("SendFailed: {0}", sent.ErrorMessage());
    if (sent.Result.empty()) co_return CallFailed();
    if (row) co_return _board->Acknowledge(*row, sent.Result);

    // Joining has cleared the board meanwhile, and its history may be older than this message.
    data.messageId = sent.Result;
    if (_hasSession && _membership->TeamId() == teamId) _board->AddMessage(std::move(data));
}

// ---- editing ----

void TeamChatPanel::HoldMessageForUpdate(ChatMessageItem& row)
{
    if (_keptMessageId.empty()) _draft = _txtInputMessage->Value();
    _keptMessageId = row.Data().messageId;
    OpenPopUp(*_editPanel);
    _txtInputMessage->Set(row.Data().content);
    _txtInputMessage->Focus();
}

void TeamChatPanel::RemoveKeptMessage()
{
    _keptMessageId.clear();
    ClosePopUp(*_editPanel);
    _txtInputMessage->Set(std::exchange(_draft, {}));
}

void TeamChatPanel::Fields(FieldList& f)
{
    f.FIELDS(_board, _downPanel, _txtInputMessage, _btnSend, _stickerManager, _giftRequests, _editPanel, _btnCancelEdit,
        _btnDeleteMessage);
}
