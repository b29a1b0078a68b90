#pragma once
#include "Engine/Tasks/Task.h"

// A task ended by hand, once. Still open when its life ends or when it is destroyed, it is cancelled there and then.
template <class T = void> class Completion
{
public:
    explicit Completion(const CancelToken& life) : _state(new State), _task(_state)
    {
        _link.Start(life, [this] { Cancel(); });
    }
    Completion(const Completion&) = delete;
    ~Completion() { Cancel(); }

    // The setters answer false when the task had ended already. Waiting tasks have resumed when a setter returns.
    template <class... V> bool Set(V&&... value)
    {
        if (IsDone()) return false;
        if constexpr (!std::is_void_v<T>) _state->Value.emplace(std::forward<V>(value)...);
        return End(TaskStatus::Succeeded);
    }
    bool Fail(std::exception_ptr error) { return End(TaskStatus::Failed, std::move(error)); }
    bool Cancel() { return End(TaskStatus::Cancelled); }

    bool IsDone() const { return !_task.IsPending(); }
    const Task<T>& Wait() const { return _task; }  // any number may await it

private:
    struct State final : TaskState<T>
    {
        void Free() noexcept override { delete this; }
    };

    bool End(TaskStatus status, std::exception_ptr error = {})
    {
        if (IsDone()) return false;
        Task<T> keep = _task;  // a waiter may destroy this source
        _state->End(status, std::move(error));
        return true;
    }

    State* _state;
    Task<T> _task;
    CancelLink _link;
};
