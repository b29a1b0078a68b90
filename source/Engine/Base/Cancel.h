#pragma once
#include "Engine/Base/Errors.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>

class CancelLink;

// Shared by a source, its tokens and every Ref to an object whose life it is.
class CancelState
{
public:
    CancelState() = default;
    static CancelState* Always();  // the one that is cancelled from the beginning

    void Hold() noexcept
    {
        if (_refs != Eternal) ++_refs;
    }
    void Drop() noexcept
    {
        if (_refs != Eternal && --_refs == 0) delete this;
    }
    bool IsCancelled() const noexcept { return _cancelled; }
    void Cancel();

private:
    friend class CancelLink;
    static constexpr uint32_t Eternal = ~0u;
    CancelState(uint32_t refs, bool cancelled) : _refs(refs), _cancelled(cancelled) {}

    uint32_t _refs = 0;
    bool _cancelled = false;
    CancelLink* _first = nullptr;
    CancelLink* _last = nullptr;
};

// Tells whether something is still wanted. CancelToken{} is never cancelled.
class CancelToken
{
public:
    CancelToken() = default;
    explicit CancelToken(CancelState* state) : _state(state)
    {
        if (_state) _state->Hold();
    }
    CancelToken(const CancelToken& o) : CancelToken(o._state) {}
    CancelToken(CancelToken&& o) noexcept : _state(std::exchange(o._state, nullptr)) {}
    CancelToken& operator=(CancelToken o) noexcept
    {
        std::swap(_state, o._state);
        return *this;
    }
    ~CancelToken()
    {
        if (_state) _state->Drop();
    }

    static CancelToken Cancelled() { return CancelToken(CancelState::Always()); }

    bool IsCancelled() const noexcept { return _state && _state->IsCancelled(); }
    bool CanBeCancelled() const noexcept { return _state != nullptr; }
    void ThrowIfCancelled() const
    {
        if (IsCancelled()) throw ::Cancelled{};
    }

private:
    friend class CancelLink;
    CancelState* _state = nullptr;
};

// Runs its action inside Cancel(), in the order of linking; at once when the token is cancelled already.
// Ends with its own life.
class CancelLink
{
public:
    CancelLink() = default;
    CancelLink(const CancelToken& token, std::function<void()> action) { Start(token, std::move(action)); }
    CancelLink(const CancelLink&) = delete;
    CancelLink& operator=(const CancelLink&) = delete;
    ~CancelLink() { Disconnect(); }

    void Start(const CancelToken& token, std::function<void()> action);
    void Disconnect() noexcept;

private:
    friend class CancelState;
    std::function<void()> _action;
    CancelState* _state = nullptr;
    CancelLink* _before = nullptr;
    CancelLink* _after = nullptr;
};

// Cancels its tokens, once and for good. Its destruction cancels nothing: tokens keep their last state.
class CancelSource
{
public:
    CancelSource() = default;
    explicit CancelSource(const CancelToken& parent, const CancelToken& other = {});  // cancelled with either
    CancelSource(const CancelSource&) = delete;
    CancelSource& operator=(const CancelSource&) = delete;
    ~CancelSource()
    {
        if (_state) _state->Drop();
    }

    void Cancel();
    bool IsCancelled() const noexcept { return _state && _state->IsCancelled(); }
    CancelToken Token() const;
    void Renew();  // tokens from here on know nothing of the past

private:
    mutable CancelState* _state = nullptr;  // made when first asked for
    std::unique_ptr<CancelLink[]> _parents;
};
