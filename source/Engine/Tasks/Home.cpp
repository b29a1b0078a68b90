#include "Engine/Tasks/Home.h"
#include "Engine/Tasks/FrameLoop.h"

void Home::Release() noexcept
{
    if (--_holds > 0) return;
    if (_loop) _loop->Bury(*this);
    else delete this;
}

FrameLoop& Home::Loop() const
{
    if (!_loop) throw std::logic_error("nothing runs in a template");
    return *_loop;
}

Scope& Home::In() const { throw std::logic_error(TypeName(typeid(*this)) + " lies in no scope"); }
