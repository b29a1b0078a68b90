#pragma once
#include "Engine/Base/Log.h"
#include <cstdint>
#include <utility>

class CancelLink;

// Shared by a source, its tokens and every Ref to an object whose life it is.
class CancelState
{
public:
    void Hold() noexcept { if (_refs != Eternal) ++_refs; }
    void Drop() noexcept { if (_refs != Eternal && --_refs == 0) delete this; }
    bool IsCancelled() const noexcept { return _cancelled; }
    void Cancel();

    static CancelState* Always()
    {
        static CancelState always{Eternal, true};
        return &always;
    }

    CancelState() = default;

private:
    friend class CancelLink;
    static constexpr uint32_t Eternal = ~0u;
    CancelState(uint32_t refs, bool cancelled) : _refs(refs), _cancelled(cancelled) {}

    uint32_t _refs = 0;
    bool _cancelled = false;
    CancelLink* _first = nullptr;
    CancelLink* _last = nullptr;
};

class CancelToken
{
public:
    CancelToken() = default;                                   // never cancelled
    explicit CancelToken(CancelState* state) : _state(state) { if (_state) _state->Hold(); }
    CancelToken(const CancelToken& o) : CancelToken(o._state) {}
    CancelToken(CancelToken&& o) noexcept : _state(std::exchange(o._state, nullptr)) {}
    CancelToken& operator=(CancelToken o) noexcept { std::swap(_state, o._state); return *this; }
    ~CancelToken() { if (_state) _state->Drop(); }

    static CancelToken Cancelled() { return CancelToken(CancelState::Always()); }

    bool IsCancelled() const noexcept { return _state && _state->IsCancelled(); }
    bool CanBeCancelled() const noexcept { return _state != nullptr; }
    void ThrowIfCancelled() const { if (IsCancelled()) throw ::Cancelled{}; }

private:
    friend class CancelLink;
    CancelState* _state = nullptr;
};

// Runs its action inside Cancel(); at once when the token is cancelled already. Ends with its own life.
class CancelLink
{
public:
    CancelLink() = default;
    CancelLink(const CancelToken& token, std::function<void()> action) : _action(std::move(action)) { Connect(token._state); }
    CancelLink(const CancelLink&) = delete;
    CancelLink& operator=(const CancelLink&) = delete;
    ~CancelLink() { Disconnect(); }

    void Start(const CancelToken& token, std::function<void()> action)
    {
        Disconnect();
        _action = std::move(action);
        Connect(token._state);
    }

    void Disconnect() noexcept
    {
        if (!_state) return;
        (_before ? _before->_after : _state->_first) = _after;
        (_after ? _after->_before : _state->_last) = _before;
        _before = _after = nullptr;
        std::exchange(_state, nullptr)->Drop();
    }

private:
    friend class CancelState;
    void Connect(CancelState* state)
    {
        if (!state) return;
        if (state->IsCancelled()) { _action(); return; }
        _state = state;
        _state->Hold();                                        // the link may outlive source and tokens
        _before = state->_last;
        (_before ? _before->_after : state->_first) = this;
        state->_last = this;
    }

    std::function<void()> _action;
    CancelState* _state = nullptr;
    CancelLink* _before = nullptr;
    CancelLink* _after = nullptr;
};

inline void CancelState::Cancel()
{
    if (_cancelled) return;
    _cancelled = true;
    Hold();
    while (CancelLink* link = _first)
    {
        link->Disconnect();
        auto action = std::move(link->_action);                // the link may go while its action runs
        try { action(); }
        catch (...) { Log::Exception(std::current_exception(), "while cancelling"); }
    }
    Drop();
}

class CancelSource
{
public:
    CancelSource() : _state(new CancelState) { _state->Hold(); }
    explicit CancelSource(const CancelToken& parent, const CancelToken& other = {}) : CancelSource()
    {
        _parents[0].Start(parent, [this] { Cancel(); });
        _parents[1].Start(other, [this] { Cancel(); });
    }
    CancelSource(const CancelSource&) = delete;
    CancelSource& operator=(const CancelSource&) = delete;
    ~CancelSource() { _state->Drop(); }                        // does not cancel: tokens keep their last state

    void Cancel() { _state->Cancel(); }
    bool IsCancelled() const { return _state->IsCancelled(); }
    CancelToken Token() const { return CancelToken(_state); }
    void Renew() { _state->Drop(); _state = new CancelState; _state->Hold(); }

private:
    CancelState* _state;
    CancelLink _parents[2];
};
