#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Framework/Chat/MessageData.h"
#include <optional>
#include <string>

class AvatarPanel;
class Clock;
class IChatApi;
class Scrivo;
class ShinyScrivo;
class TeamChatBoard;

// A row of the chat. It shows who sent its message and when, as far as its template has places for that; each kind of
// message adds the rest.
class ChatMessageItem : public Component
{
public:
    const MessageData& Data() const { return _messageData; }
    virtual void SetItemData(MessageData data);
    virtual void OnMessageUpdated(const std::string& /*newContent*/) {}
    void SetMessageId(std::string id) { _messageData.messageId = std::move(id); }

    // These only ask the server. The row changes when the channel reports it.
    void EditMessage(std::string newContent);
    void DeleteMessage();

    void Fields(FieldList& f) override;

protected:
    TeamChatBoard& Board() const;
    std::optional<int64_t> ContentAsNumber() const;

private:
    Ref<AvatarPanel> _userAvatar;  // all optional
    Ref<ShinyScrivo> _txtUserName;
    Ref<Scrivo> _txtTime;

    Service<IChatApi> _chatApi;
    Service<Clock> _clock;

    MessageData _messageData;
};
