#pragma once
#include "Engine/Web/WebAddress.h"
#include "Server/Calls/Call.h"

// The small services of the game's operators: the newest version, reports, the table of configurations, and the page
// behind an invite link.
namespace Server::Operators
{
std::string GetVersion(Call& call, const WebAddress& address);
std::string KeepReport(Call& call, const WebAddress& address);   // in the table "reports", under the name of its path
std::string KeepMessage(Call& call, const WebAddress& address);  // there too; a player has written it
std::string GetTableRecords(Call& call, const WebAddress& address);
std::string GetInvitePage(Call& call, const WebAddress& address);
}  // namespace Server::Operators
