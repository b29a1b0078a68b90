#pragma once
#include "Engine/Data/Instant.h"
#include "Framework/Users/AvatarData.h"

// The server's codes of what happens in a team's channel.
enum class GroupMessageType {
    ChatMessage,
    ChatUpdate,
    ChatRemove,
    UserJoined,
    UserJoinRequestAccept,
    UserLeft,
    UserKicked,
    UserPromoted,
    UserBanned,
    UserDemoted,
    GroupCreated
};

enum class ChatMessageType { TextMessage, Sticker, UserEvent, BattleRequest, Gift, ZestlePassActivation };

// One chat message, as its JSON text travels through the team's channel.
struct MessageData
{
    std::string userId, userName, displayName;
    std::string profilePic;  // the sender's avatar as JSON text
    ChatMessageType type = ChatMessageType::TextMessage;
    std::string content;  // a text, or the JSON text of what the type needs
    Instant date{};       // by the server's clock
    std::string messageId;

    AvatarData Avatar() const { return AvatarData::FromString(profilePic, userId); }
    void Fields(FieldList& f);
};

// The content of a message that announces who came or went.
struct UserEventData
{
    std::optional<std::string> secondUserName;  // who was accepted, kicked or banned
    GroupMessageType type = GroupMessageType::ChatMessage;
    void Fields(FieldList& f);
};

// A message of the channel as the server delivers it.
struct TeamMessage
{
    std::string MessageId;
    GroupMessageType Code = GroupMessageType::ChatMessage;
    std::string Content;  // a MessageData for chat messages
    std::string CreateTime, SenderId, Username;
    std::string TeamId{};  // of a pushed message, whose frame names it; may be empty
    void Fields(FieldList& f);
};

// A page of the channel's history.
struct TeamMessageList
{
    std::vector<TeamMessage> messages;
    bool existMoreMessages = true;
    int32_t realMessageCount = 0;
    void Fields(FieldList& f);
};
