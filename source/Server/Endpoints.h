#pragma once
#include "Engine/Web/WebAddress.h"
#include "Engine/Web/WebMessages.h"
#include "Server/Calls/Call.h"

namespace Server
{
// One address of the server. Framework/Network/README.md has the same list from the game's side.
struct Endpoint
{
    enum Access { Anybody, WithServerKey, WithTableToken, WithSession };
    static constexpr const char* JsonType = "application/json";

    std::string_view Method;
    std::string_view Path;  // * stands for one segment
    Access Needs;
    std::string (*Serve)(Call& call, const WebAddress& address);  // the call's payload is the body
    const char* ContentType = JsonType;                           // of a successful answer

    static const Endpoint* Find(std::string_view method, const WebAddress& address);
};
}  // namespace Server
