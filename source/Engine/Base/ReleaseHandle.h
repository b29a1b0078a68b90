#pragma once
#include "Engine/Base/Ref.h"
#include <utility>

// Calls a member of an object once, when the handle is disposed or goes; not at all if the object has gone before.
template <class T, void (T::*Release)()> class [[nodiscard]] ReleaseHandle
{
public:
    explicit ReleaseHandle(T& held) : _held(held) {}
    ReleaseHandle(ReleaseHandle&& o) noexcept : _held(std::exchange(o._held, nullptr)) {}
    ReleaseHandle& operator=(ReleaseHandle o) noexcept
    {
        std::swap(_held, o._held);
        return *this;
    }
    ~ReleaseHandle() { Dispose(); }

    void Dispose()
    {
        if (Ref<T> held = std::exchange(_held, nullptr)) ((*held).*Release)();
    }

private:
    Ref<T> _held;
};
