#pragma once
#include "Framework/Users/UserHeader.h"

// Below 0 the server's own, above it the game's.
enum class ServerNotificationCode {
    FriendJoinedGame = -6,
    JoinGroupRequest,
    GroupRequestAccepted,
    FriendRequestAccepted,
    FriendRequestReceived,
    ChatRequestReceived,
    ExchangeUpdated = 10,
    GroupUserKicked,
    InventoryUpdated,
    GroupUserRoleChanged
};

// Asks the server to notify another player.
struct NotificationDTO
{
    std::optional<std::string> ReceiverId, SenderId;
    ServerNotificationCode Code{};
    std::optional<std::string> Subject;
    Metadata Content;
    bool Persistent = false;
    void Fields(FieldList& f);
};
