#pragma once
#include "Server/Calls/Call.h"

namespace Server
{
// Carries out the remote procedure of that name and answers its payload. Refuses a name that it does not know.
std::string RunProcedure(Call& call, std::string_view name);

std::vector<std::string_view> ProcedureNames();  // but for get_ and set_ of documents and definitions
}  // namespace Server
