#pragma once
#include "Engine/Data/Json.h"
#include "Framework/Chat/MessageData.h"
#include "Framework/Notification/NotificationDTO.h"
#include <optional>

// What travels between the game and its server, for both sides. README.md tells which request takes which record.

namespace Protocol
{
inline constexpr const char* AuthorizationHeader = "Authorization";
inline constexpr std::string_view BearerPrefix = "Bearer ";
inline constexpr const char* ServerKeyHeader = "X-Server-Key";
inline constexpr const char* RequestIdHeader = "X-Request-Id";
inline constexpr const char* RequestTimeHeader = "X-Request-Time";
inline constexpr const char* DateHeader = "Date";

inline constexpr int UnauthorizedStatus = 401;
inline constexpr int NotFoundStatus = 404;
inline constexpr int ConflictStatus = 409;
inline constexpr int UnauthenticatedCode = 16;
inline constexpr const char* UnauthorizedLine = "401 Unauthorized";

// The actions of a SocketRequest.
inline constexpr const char* Join = "join";
inline constexpr const char* Leave = "leave";
inline constexpr const char* Write = "write";
inline constexpr const char* Update = "update";
inline constexpr const char* Remove = "remove";
}  // namespace Protocol

struct SignInRequest
{
    std::string Id;       // of the device, or the custom id of a linked account
    bool Create = false;  // an unknown id gets a new account
    std::string Username;
    void Fields(FieldList& f);
};

struct SignInAnswer
{
    std::string Token;
    void Fields(FieldList& f);
};

// Both directions of a remote procedure call.
struct RpcBody
{
    std::optional<std::string> Payload;  // "payload"
    void Fields(FieldList& f);
};

struct ServerNotification
{
    std::string Id;
    ServerNotificationCode Code{};
    std::string Subject;
    std::string Content;  // JSON text
    std::string SenderId;
    bool Persistent = false;  // kept on the server until the game deletes it
    void Fields(FieldList& f);
};

struct NotificationList
{
    std::vector<ServerNotification> Notifications;
    std::string CacheableCursor;  // asks for the entries that came after these
    void Fields(FieldList& f);
};

// A team as the server lists it.
struct ServerGroup
{
    std::string Id, Name, Description, AvatarUrl;
    bool Open = true;
    int32_t EdgeCount = 0, MaxCount = 0;  // members
    std::string Metadata;                 // JSON text
    void Fields(FieldList& f);
};

struct GroupList
{
    std::vector<ServerGroup> Groups;
    void Fields(FieldList& f);
};

struct ChatChannel
{
    std::string Id, GroupId;
    void Fields(FieldList& f);
};

struct ChannelMessageList
{
    std::vector<TeamMessage> Messages;
    std::string NextCursor;  // empty on the last page
    void Fields(FieldList& f);
};

struct AccountUpdate
{
    std::string Timezone;  // seconds east of UTC
    void Fields(FieldList& f);
};

struct SocialRequest
{
    std::string Token;           // of the social network
    bool ImportFriends = false;  // when linking
    bool Reset = false;          // when importing: the friends so far are replaced
    void Fields(FieldList& f);
};

struct SocketRequest
{
    int64_t Number = 0;
    std::string Action;
    std::string ChannelId, MessageId, Content;
    void Fields(FieldList& f);
};

// The answer to the SocketRequest of the same number, or with number 0 something pushed.
struct SocketFrame
{
    int64_t Number = 0;
    Json Error;  // null: it was done
    std::optional<ChatChannel> Channel;
    std::optional<std::string> MessageId;
    std::optional<TeamMessage> Message;
    std::optional<ServerNotification> Notification;
    void Fields(FieldList& f);
};
