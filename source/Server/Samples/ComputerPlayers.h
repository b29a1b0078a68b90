#pragma once
#include "Framework/Chat/MessageData.h"
#include "Framework/Storage/Period.h"
#include "Server/Calls/Call.h"

// The company of a person who plays alone. They act through the same procedures as anybody; their scores in
// tournaments are a function of the clock (Competition/Heat.h).
namespace Server::ComputerPlayers
{
using Phrases = std::map<std::string, std::vector<std::string>>;  // by language

// Computer players answer a request to join their team or to be friends soon after the time that it was made. A sample
// that shall stay open is dated this far ahead, so that nobody answers it meanwhile.
constexpr int64_t LongestOpen = Day;

void Add(Call& call, PlayerId player, int32_t topLevel);
void Advance(Call& call, const Phrases& phrases);  // does all that has become due

// What the game of the caller would send.
std::string ChatContent(Call& call, ChatMessageType type, std::string content);
std::string EventContent(Call& call, GroupMessageType event, std::optional<std::string> otherName = {});
std::string AskForLives(Call& call);  // the id of the request
void SendLife(Call& call, const std::string& exchangeId);
}  // namespace Server::ComputerPlayers
