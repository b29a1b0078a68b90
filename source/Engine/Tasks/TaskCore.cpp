#include "Engine/Tasks/TaskCore.h"
#include "Engine/Base/Log.h"

void TaskCore::Wait(TaskWaiter& waiter) noexcept
{
    (_last ? _last->Next : _first) = &waiter;
    _last = &waiter;
}

void TaskCore::Rethrow()
{
    if (_status == TaskStatus::Cancelled) throw Cancelled{};
    if (_status == TaskStatus::Failed) std::rethrow_exception(Error());
}

std::exception_ptr TaskCore::Error() noexcept
{
    _isSeen = _error != nullptr;  // a task that still runs may fail later
    return _error;
}

void TaskCore::End(TaskStatus status, std::exception_ptr error) noexcept
{
    _status = status;
    _error = std::move(error);
    while (TaskWaiter* waiter = _first)
    {
        _first = waiter->Next;
        if (!_first) _last = nullptr;
        waiter->Ended();
    }
}

void TaskCore::Finish() noexcept
{
    if (_status == TaskStatus::Failed && !_isSeen) Log::Exception(_error, Name());
    Free();
}
