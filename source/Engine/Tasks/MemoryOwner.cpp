#include "Engine/Tasks/MemoryOwner.h"
#include "Engine/Tasks/FrameLoop.h"

void MemoryOwner::Release() noexcept
{
    if (--_holds > 0) return;
    if (_loop) _loop->FreeLater(*this);
    else delete this;
}

FrameLoop& MemoryOwner::Loop() const
{
    if (!_loop) throw std::logic_error("nothing runs in a template");
    return *_loop;
}

Scope& MemoryOwner::In() const { throw std::logic_error(TypeName(typeid(*this)) + " lies in no scope"); }
