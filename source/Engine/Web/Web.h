#pragma once
#include "Engine/Tasks/Task.h"
#include "Engine/Web/IWebTransport.h"
#include <map>

class FrameLoop;

// Web requests, a service. Whoever sends one does not know whether it crosses the network or stays in the program.
class Web : public Object
{
public:
    explicit Web(FrameLoop& loop);

    // Never throws for what the other side does; a cancelled token aborts the request and throws. GET and DELETE send
    // no body, and DELETE answers no text.
    Task<WebAnswer> Send(WebRequest request, CancelToken token = {});

    void Route(std::string authority, IWebTransport& transport);  // "host:port" is served by this from now on
    bool IsInside(std::string_view address) const;                // a route serves it, so no other program reaches it

    bool IsUnplugged = false;  // nothing is reached, routes included, and open sockets close
    // For a loop that runs faster than the clock: a frame waits so many seconds for answers that are on the network.
    double Patience = 0;

private:
    friend class WebSocket;
    IWebTransport* TransportFor(const WebRequest& request, std::string& fault);
    void Poll();

    FrameLoop& _loop;
    std::map<std::string, IWebTransport*> _routes;
    std::unique_ptr<IWebTransport> _network;  // made when first needed
};
