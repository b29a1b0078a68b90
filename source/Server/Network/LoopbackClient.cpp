#include "Server/Network/LoopbackClient.h"
#include "Engine/Base/Format.h"
#include <netinet/in.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>
#include <utility>

namespace Server
{
LoopbackClient::LoopbackClient(int port) : _socket(socket(AF_INET, SOCK_STREAM, 0))
{
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr{htonl(INADDR_LOOPBACK)}};
    timeval patience{.tv_sec = 20};
    if (!setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience) &&
        !connect(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address))
        return;
    std::system_error error(errno, std::generic_category(), "connecting");
    close(_socket);
    throw error;
}

LoopbackClient::~LoopbackClient() { close(_socket); }

void LoopbackClient::SendBytes(std::string_view bytes)
{
    while (!bytes.empty())
    {
        ssize_t sent = send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent < 0) throw std::system_error(errno, std::generic_category(), "sending");
        bytes.remove_prefix(size_t(sent));
    }
}

void LoopbackClient::EndSending() { shutdown(_socket, SHUT_WR); }

std::string LoopbackClient::BytesOf(const WebRequest& request)
{
    std::string text =
        Format("{0} {1} HTTP/1.1\r\nContent-Length: {2}\r\n", request.Method, request.Address, request.Body.size());
    for (const WebHeader& header : request.Headers) text += header.Name + ": " + header.Value + "\r\n";
    return text + "\r\n" + request.Body;
}

bool LoopbackClient::ReadMore()
{
    char bytes[16 << 10];
    ssize_t count = recv(_socket, bytes, sizeof bytes, 0);
    if (count < 0) throw std::system_error(errno, std::generic_category(), "receiving");
    _received.append(bytes, size_t(count));
    return count > 0;
}

std::string LoopbackClient::ReceiveBytes()
{
    if (_received.empty()) ReadMore();
    return std::exchange(_received, {});
}

WebAnswer LoopbackClient::Receive()
{
    constexpr std::string_view HeaderEnd = "\r\n\r\n", LengthName = "Content-Length: ", Version = "HTTP/1.1 ";
    while (_received.find(HeaderEnd) == std::string::npos)
        if (!ReadMore()) return WebAnswer::None("closed");
    size_t body = _received.find(HeaderEnd) + HeaderEnd.size(), name = _received.find(LengthName);
    size_t length = name < body ? std::stoul(_received.substr(name + LengthName.size(), 20)) : 0;
    while (_received.size() < body + length)
        if (!ReadMore()) return WebAnswer::None("closed");

    WebAnswer answer = WebAnswer::Of(std::stoi(_received.substr(Version.size(), 3)), _received.substr(body, length));
    _received.erase(0, body + length);
    return answer;
}
}  // namespace Server
