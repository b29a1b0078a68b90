#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Chat/MessageData.h"
#include "Framework/Network/Response.h"
#include "Framework/Utility/AsyncHook.h"

// What happens around the player's team, and the way to announce something in its chat without knowing the chat's
// panel.
class ITeamManager
{
public:
    struct Notice
    {};

    virtual ~ITeamManager() = default;

    Topic<TeamMessage> TeamMessageSubscriber;  // every message of the team's channel
    Topic<int32_t> JoinRequestUsersChanged;
    Topic<Notice> JoinRequestReceived;
    Topic<Notice> JoinRequestAccepted;  // also any other change of the player's role
    Topic<Notice> UserKicked;           // the player was

    virtual Task<Response> JoinTeamChat() = 0;
    virtual Task<Response> LeaveTeamChat() = 0;
    virtual void RemoveJoinRequestUserId(const std::string& userId) = 0;
    virtual void ResetUnreadMessageCount() = 0;
    virtual void SetUnreadMessageCount(int32_t count) = 0;

    // The chat's panel registers how each event is posted. While it is not there, sending posts nothing.
    AsyncHook<std::string, std::string> OnTeamUserLeftFunc, OnTeamUserJoinFunc;  // user id, display name
    AsyncHook<> OnTeamCreatedFunc;
    AsyncHook<std::string> OnTeamUserKickedFunc, OnJoinRequestAcceptedFunc;  // display name
    AsyncHook<std::string> OnZestlePassActivatedFunc;                        // content

    Task<> SendUserLeftMessage(const std::string& userId, const std::string& displayName)
    {
        return OnTeamUserLeftFunc(userId, displayName);
    }
    Task<> SendUserJoinMessage(const std::string& userId, const std::string& displayName)
    {
        return OnTeamUserJoinFunc(userId, displayName);
    }
    Task<> SendTeamCreatedMessage() { return OnTeamCreatedFunc(); }
    Task<> SendTeamUserKickedMessage(const std::string& displayName) { return OnTeamUserKickedFunc(displayName); }
    Task<> SendJoinRequestAcceptedMessage(const std::string& displayName)
    {
        return OnJoinRequestAcceptedFunc(displayName);
    }
    Task<> SendUserActivateZestlePass(const std::string& content) { return OnZestlePassActivatedFunc(content); }
};
