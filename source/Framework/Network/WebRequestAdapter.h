#pragma once
#include "Engine/Web/Web.h"
#include "Framework/Network/Response.h"

class OnlineTime;

// Carries the requests of the game server's client: turns every failure and every fault into a ResponseException, and
// sets the server clock by the date of every answer.
class WebRequestAdapter : public Object
{
public:
    WebRequestAdapter(Web& web, OnlineTime& onlineTime) : _web(web), _onlineTime(onlineTime) {}

    std::function<void(const std::string& line)> Logger;  // hears method and path of every request; may be empty

    // The text of the answer. A cancelled token counts as no answer.
    Task<std::string> SendAsync(WebRequest request, CancelToken token = {});

    // Whether it may pass by itself. What SendAsync throws never counts as that: whoever has asked decides.
    static bool IsTransientException(const std::exception& error);

    static WebRequest BuildRequest(WebRequest request);
    static std::optional<ResponseException> ConstructApiException(const WebAnswer& answer);  // none: it succeeded

private:
    Web& _web;
    OnlineTime& _onlineTime;
};
