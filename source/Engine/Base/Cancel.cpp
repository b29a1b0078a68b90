#include "Engine/Base/Cancel.h"
#include "Engine/Base/Log.h"

CancelState* CancelState::Always()
{
    static CancelState always{Eternal, true};
    return &always;
}

void CancelState::Cancel()
{
    if (_cancelled) return;
    _cancelled = true;
    Hold();
    while (CancelLink* link = _first)
    {
        link->Disconnect();
        auto action = std::move(link->_action);  // the link may go while its action runs
        try
        {
            action();
        }
        catch (...)
        {
            Log::Exception(std::current_exception(), "cancelling");
        }
    }
    Drop();
}

void CancelLink::Start(const CancelToken& token, std::function<void()> action)
{
    Disconnect();
    CancelState* state = token._state;
    if (!state) return;
    if (state->IsCancelled()) return action();
    _action = std::move(action);
    _state = state;
    _state->Hold();  // the link may outlive source and tokens
    _before = state->_last;
    (_before ? _before->_after : state->_first) = this;
    state->_last = this;
}

void CancelLink::Disconnect() noexcept
{
    if (!_state) return;
    (_before ? _before->_after : _state->_first) = _after;
    (_after ? _after->_before : _state->_last) = _before;
    _before = _after = nullptr;
    std::exchange(_state, nullptr)->Drop();
}

CancelSource::CancelSource(const CancelToken& parent, const CancelToken& other)
{
    if (!parent.CanBeCancelled() && !other.CanBeCancelled()) return;
    _parents = std::make_unique<CancelLink[]>(2);
    _parents[0].Start(parent, [this] { Cancel(); });
    _parents[1].Start(other, [this] { Cancel(); });
}

void CancelSource::Cancel()
{
    if (_state) _state->Cancel();
    else _state = CancelState::Always();
}

CancelToken CancelSource::Token() const
{
    if (!_state) (_state = new CancelState)->Hold();
    return CancelToken(_state);
}

void CancelSource::Renew()
{
    if (CancelState* old = std::exchange(_state, nullptr)) old->Drop();
}
