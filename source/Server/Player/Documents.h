#pragma once
#include "Server/Calls/Call.h"

// What the game keeps on the server without the server looking inside: the merge boards, the pass, and so on.
namespace Server::Documents
{
bool Exists(std::string_view name);  // whether it is a kind of document

std::string Get(Call& call, std::string_view name);
std::string Set(Call& call, std::string_view name);  // answers the number of changes, or the document that stays
void Empty(Call& call, std::string_view name);
}  // namespace Server::Documents
