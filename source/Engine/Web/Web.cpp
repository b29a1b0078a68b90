/*
 * Sends each request through the transport that serves its address and waits for the answer in the
 * frame loop. TransportFor picks a registered route or else the network, or names a fault. Send
 * shares a PendingAnswer with that transport and sleeps until it is set or the time is up, while
 * Poll keeps the transports moving. Faults come back as answers with status 0; only cancellation
 * is thrown.
 */
#include "Engine/Web/Web.h"
#include "Engine/Tasks/Loop.h"
#include "Engine/Web/NetworkTransport.h"
#include "Engine/Web/WebAddress.h"
#include <algorithm>

namespace
{
// Such a header would let its text pass for further headers.
bool BreaksLine(const WebHeader& header)
{
    // The length is given because the view would otherwise end before the zero byte.
    constexpr std::string_view Breaks("\r\n\0", 3);
    return header.Name.find_first_of(Breaks) != std::string::npos ||
           header.Value.find_first_of(Breaks) != std::string::npos;
}

void Normalize(WebRequest& request)
{
    // Setting the headers anew merges names that differ only in case: "accept: a" and "Accept: b"
    // become "accept: b".
    for (WebHeader& header : std::exchange(request.Headers, {}))
        request.SetHeader(std::move(header.Name), std::move(header.Value));
    if (request.Method == "GET" || request.Method == "DELETE") request.Body.clear();
}

// Runs however Send ends, by answer, timeout or exception, so that the transport can drop a
// request nobody waits for.
struct AbandonAtEnd
{
    PendingAnswer& Answer;
    ~AbandonAtEnd() { Answer.Abandon(); }
};
}  // namespace

Web::Web(FrameLoop& loop) : _loop(loop)
{
    loop.Every(FrameLoop::Hook::Incoming, Life(), [this] { Poll(); });
}

// The key must match WebAddress::Authority letter for letter, port included, as in "localhost:80".
void Web::Route(std::string authority, IWebTransport& transport) { _routes[std::move(authority)] = &transport; }

bool Web::IsInside(std::string_view address) const
{
    const std::optional<WebAddress> parsed = WebAddress::Parse(address);
    return parsed && _routes.contains(parsed->Authority());
}

Task<WebAnswer> Web::Send(WebRequest request, CancelToken token)
{
    CancelSource wanted(token, Life());
    wanted.Token().ThrowIfCancelled();
    Normalize(request);

    auto pending = std::make_shared<PendingAnswer>();
    AbandonAtEnd abandon{*pending};
    std::string fault;
    if (IWebTransport* transport = TransportFor(request, fault)) transport->Send(request, pending);
    else pending->Set(WebAnswer::None(fault));

    const double end = _loop.RealTime() + request.TimeLimit - FrameLoop::Slack;
    co_await WaitUntil([&] { return pending->IsSet() || _loop.RealTime() >= end; }, wanted.Token());
    // An answer that arrives in the frame in which the time runs out still counts.
    if (!pending->IsSet()) co_return WebAnswer::None("no answer in time");

    WebAnswer answer = pending->Take();
    // The network stops at this limit by itself, but a route may hand over more.
    if (answer.Text && answer.Text->size() > WebAnswer::MaxText) co_return WebAnswer::None("the answer is too long");
    if (request.Method == "DELETE") answer.Text.reset();
    co_return answer;
}

IWebTransport* Web::TransportFor(const WebRequest& request, std::string& fault)
{
    std::optional<WebAddress> address = WebAddress::Parse(request.Address);
    if (IsUnplugged) fault = "there is no network";
    else if (!address || address->Host.empty()) fault = "the address is malformed";
    else if (std::ranges::any_of(request.Headers, BreaksLine)) fault = "a header is malformed";
    if (!fault.empty()) return nullptr;

    if (auto route = _routes.find(address->Authority()); route != _routes.end()) return route->second;
    // Patience is read only here, so a later change does not reach a network already made.
    if (!_network) _network = MakeNetworkTransport(Patience);
    return _network.get();
}

void Web::Poll()
{
    for (const auto& [authority, transport] : _routes) transport->Poll();
    if (_network) _network->Poll();
}
