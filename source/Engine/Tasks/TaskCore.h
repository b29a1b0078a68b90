#pragma once
#include "Engine/Base/Object.h"
#include <optional>

enum class TaskStatus : uint8_t { Pending, Succeeded, Failed, Cancelled };

// Told once, when a task ends.
struct TaskWaiter
{
    virtual void Ended() = 0;
    TaskWaiter* Next = nullptr;

protected:
    ~TaskWaiter() = default;
};

// The state that all Task handles of one coroutine run share.
class TaskCore
{
public:
    void Hold() noexcept { ++_refs; }
    void Drop() noexcept
    {
        if (--_refs == 0) Finish();
    }

    TaskStatus Status() const noexcept { return _status; }
    bool IsLast() const noexcept { return _refs == 1; }
    void Wait(TaskWaiter& waiter) noexcept;
    void Rethrow();                       // when it failed or was cancelled
    std::exception_ptr Error() noexcept;  // the caller must handle or log the error

    // Everyone who waits goes on inside this call, in the order they began to wait.
    void End(TaskStatus status, std::exception_ptr error = {}) noexcept;

protected:
    ~TaskCore() = default;
    virtual void Free() noexcept = 0;
    virtual std::string Name() const { return "a task"; }

private:
    void Finish() noexcept;

    uint32_t _refs = 0;
    TaskStatus _status = TaskStatus::Pending;
    bool _isSeen = false;
    std::exception_ptr _error;
    TaskWaiter* _first = nullptr;
    TaskWaiter* _last = nullptr;
};

template <class T> struct TaskState : TaskCore
{
    std::optional<T> Value;

    T Take()
    {
        Rethrow();
        if constexpr (std::copy_constructible<T>)
            if (!IsLast()) return *Value;
        return std::move(*Value);
    }
};

template <> struct TaskState<void> : TaskCore
{
    void Take() { Rethrow(); }
};
