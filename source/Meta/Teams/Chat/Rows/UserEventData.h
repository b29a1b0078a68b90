#pragma once
#include "Framework/Chat/MessageData.h"
#include <optional>
#include <string>

// The content of a message that announces who came or went.
struct UserEventData
{
    std::optional<std::string> secondUserName;  // who was accepted, kicked or banned
    GroupMessageType type = GroupMessageType::ChatMessage;

    void Fields(auto& f) { f("a", secondUserName)("b", type); }
};
