#include "Framework/Network/WebRequestAdapter.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/Json.h"
#include "Engine/Web/WebSocket.h"
#include "Framework/Network/Protocol.h"
#include "Framework/Time/OnlineTime.h"

namespace
{
constexpr const char* FaultMark = "IsFault";

std::optional<Json> ParseJson(std::string_view text)
{
    try
    {
        return Json::Parse(text);
    }
    catch (const BadData&)
    {
        return std::nullopt;
    }
}

// The fault of a remote procedure stands inside the payload of its answer.
std::optional<Json> UnwrapPayload(std::optional<Json> body)
{
    const Json* payload = body ? body->Find("payload") : nullptr;
    if (!payload) return body;
    return payload->IsText() ? ParseJson(payload->AsText()) : *payload;
}

ResponseException WithoutBody(const WebAnswer& answer)
{
    constexpr size_t MaxMessage = 2000;  // it ends up in logs
    return ResponseException(answer.Text ? answer.Text->substr(0, MaxMessage) : answer.Fault);
}
}  // namespace

Task<std::string> WebRequestAdapter::SendAsync(WebRequest request, CancelToken token)
{
    request = BuildRequest(std::move(request));
    const std::string line = request.Method + " " + request.Address.substr(0, request.Address.find('?'));

    const UtcTime askedAt = _onlineTime.DeviceNow();
    WebAnswer answer = WebAnswer::None("no answer in time");
    try
    {
        answer = co_await _web.Send(std::move(request), token);
    }
    catch (const Cancelled&)
    {
        if (!token.IsCancelled() || !Exists()) throw;  // the program ends
    }
    _onlineTime.SetServerTime(answer.HeaderOf(Protocol::DateHeader), askedAt);
    if (Logger) Logger(line);

    if (auto failure = ConstructApiException(answer)) throw *failure;
    co_return std::move(answer.Text).value_or("");
}

bool WebRequestAdapter::IsTransientException(const std::exception& error)
{
    if (!dynamic_cast<const HandshakeRefused*>(&error)) return dynamic_cast<const SocketFailure*>(&error);
    const std::string_view line = error.what();
    const std::optional<int64_t> status = ParseNumber(line.substr(0, line.find(' ')));
    return !status || *status >= 500;
}

WebRequest WebRequestAdapter::BuildRequest(WebRequest request)
{
    const std::string asked = std::exchange(request.Method, "GET");
    for (const char* method : {"POST", "PUT", "DELETE"})
        if (EqualsIgnoringCase(asked, method)) request.Method = method;
    if (request.HeaderOf("Content-Type").empty()) request.SetHeader("Content-Type", "application/json");
    return request;
}

std::optional<ResponseException> WebRequestAdapter::ConstructApiException(const WebAnswer& answer)
{
    const std::string_view text = answer.Text ? std::string_view(*answer.Text) : std::string_view();
    const bool mayBeFault = text.find(FaultMark) != text.npos;
    if (answer.Ok() && !mayBeFault) return std::nullopt;

    std::optional<Json> body = mayBeFault ? UnwrapPayload(ParseJson(text)) : ParseJson(text);
    if (answer.Ok() && body && !body->Find(FaultMark)) return std::nullopt;  // a player or a team is called so
    if (!body || !body->IsObject()) return WithoutBody(answer);
    return ResponseException::FromBody(answer.Status, std::move(*body));
}
