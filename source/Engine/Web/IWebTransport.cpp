/*
 * Passes answers and socket events from whichever thread produces them to the frame loop, with the
 * object's own mutex held for each access.
 */
#include "Engine/Web/IWebTransport.h"

void PendingAnswer::Set(WebAnswer answer)
{
    std::scoped_lock lock(_guard);
    if (!_answer) _answer = std::move(answer);
}

bool PendingAnswer::IsAbandoned() const
{
    std::scoped_lock lock(_guard);
    return _isAbandoned;
}

bool PendingAnswer::IsSet() const
{
    std::scoped_lock lock(_guard);
    return _answer.has_value();
}

WebAnswer PendingAnswer::Take()
{
    std::scoped_lock lock(_guard);
    // IsSet must have been true, since value() throws on an empty optional; after the move the
    // answer still counts as set.
    return std::move(_answer.value());
}

void PendingAnswer::Abandon()
{
    std::scoped_lock lock(_guard);
    _isAbandoned = true;
}

void SocketInbox::Add(Event event)
{
    std::scoped_lock lock(_guard);
    _events.push_back(std::move(event));
}

std::optional<SocketInbox::Event> SocketInbox::Take()
{
    std::scoped_lock lock(_guard);
    if (_events.empty()) return std::nullopt;
    Event event = std::move(_events.front());
    _events.pop_front();
    return event;
}
