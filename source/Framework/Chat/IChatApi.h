#pragma once
#include "Engine/Base/Clock.h"
#include "Framework/Chat/MessageData.h"
#include "Framework/Network/Response.h"

// The chat of the player's team. Every operation joins the team's channel when it has to. What arrives is published by
// ITeamManager.
class IChatApi
{
public:
    virtual ~IChatApi() = default;

    virtual Task<ResponseOf<std::string>> SendMessage(MessageData message) = 0;  // answers the new message's id
    virtual Task<Response> UpdateMessage(std::string id, MessageData data) = 0;
    virtual Task<Response> DeleteMessage(std::string id) = 0;

    // Both list chat messages only, newest first, and go on where the last load ended. A page that fails ends the load
    // with what it has.
    virtual Task<TeamMessageList> LoadChatHistory(int32_t messageCount) = 0;  // at least half as many, if there are
    // Its realMessageCount is the number of messages that the player has not seen.
    virtual Task<TeamMessageList> LoadOfflineMessages(LocalTime lastViewedMessageTime) = 0;
    virtual void ClearHistoryCursor() = 0;  // the next load begins with the newest

    virtual LocalTime GetLastViewedMessageTime() const = 0;  // now, when none is stored
    virtual void UpdateLastViewedMessageData(LocalTime dateTime) = 0;
    virtual void ReleaseTeamData() = 0;  // forgets the channel without leaving it
};
