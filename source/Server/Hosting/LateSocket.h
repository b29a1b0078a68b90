#pragma once
#include "Engine/Web/IWebTransport.h"
#include <deque>
#include <functional>

namespace Server
{
// Brings the game what a server inside it pushes on a socket some polls later, in the same order.
class LateSocket : public ISocketPeer
{
public:
    using Delay = std::function<uint64_t()>;  // in polls, of what arrives now

    LateSocket(std::shared_ptr<SocketInbox> game, Delay delay) : _game(std::move(game)), _delay(std::move(delay)) {}

    std::shared_ptr<SocketInbox> Inbox = std::make_shared<SocketInbox>();  // for the server
    std::unique_ptr<ISocketPeer> Server;

    void Receive(std::string frame) override { Server->Receive(std::move(frame)); }

    void Poll() override
    {
        ++_polls;
        while (auto event = Inbox->Take()) _events.push_back({_polls + _delay(), std::move(*event)});
        for (; !_events.empty() && _events.front().Due <= _polls; _events.pop_front())
            _game->Add(std::move(_events.front().What));
    }

private:
    struct Late
    {
        uint64_t Due;
        SocketInbox::Event What;
    };

    std::shared_ptr<SocketInbox> _game;
    Delay _delay;
    std::deque<Late> _events;
    uint64_t _polls = 0;
};
}  // namespace Server
