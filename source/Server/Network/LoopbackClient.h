#pragma once
#include "Engine/Web/WebMessages.h"

namespace Server
{
// One plain connection to a server on this machine. The benchmark uses it because it costs next to nothing, and tests
// because it sends any bytes. Throws when the connection breaks.
class LoopbackClient
{
public:
    explicit LoopbackClient(int port);
    ~LoopbackClient();
    LoopbackClient(const LoopbackClient&) = delete;

    static std::string BytesOf(const WebRequest& request);  // its address begins with the path
    void Send(const WebRequest& request) { SendBytes(BytesOf(request)); }
    void SendBytes(std::string_view bytes);
    void EndSending();

    // Both wait.
    WebAnswer Receive();         // status 0 when the server has closed the connection
    std::string ReceiveBytes();  // as they come; none when it has

private:
    bool ReadMore();

    int _socket;
    std::string _received;
};
}  // namespace Server
