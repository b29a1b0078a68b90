#pragma once
#include "Engine/Tasks/TaskCore.h"
#include <coroutine>

// One run of a coroutine, begun by the call that made it. Copies share the run; an empty one is done.
template <class T = void> class [[nodiscard]] Task
{
public:
    using State = std::conditional_t<std::is_void_v<T>, TaskCore, TaskState<T>>;

    Task() = default;
    explicit Task(State* state) : _state(state) { _state->Hold(); }
    Task(const Task& o) : _state(o._state)
    {
        if (_state) _state->Hold();
    }
    Task(Task&& o) noexcept : _state(std::exchange(o._state, nullptr)) {}
    template <class U>
        requires(std::is_void_v<T> && !std::is_void_v<U>)
    Task(const Task<U>& o) : _state(o._state)
    {
        if (_state) _state->Hold();
    }
    Task& operator=(Task o) noexcept
    {
        std::swap(_state, o._state);
        return *this;
    }
    ~Task()
    {
        if (_state) _state->Drop();
    }

    TaskStatus Status() const noexcept { return _state ? _state->Status() : TaskStatus::Succeeded; }
    bool IsPending() const noexcept { return Status() == TaskStatus::Pending; }
    std::exception_ptr Error() const { return _state ? _state->Error() : nullptr; }
    void Forget() const noexcept {}  // a failure is logged when the last handle goes

    // co_await task: its value, else its failure or Cancelled is thrown.
    auto operator co_await() const& { return Outcome(*this); }
    auto operator co_await() && { return Outcome(std::move(*this)); }

    // co_await task.Ended(): the status; never throws.
    auto Ended() const { return End(*this); }

private:
    template <class U> friend class Task;

    struct Awaiter : TaskWaiter
    {
        explicit Awaiter(Task task) : Waited(std::move(task)) {}
        bool await_ready() const noexcept { return !Waited.IsPending(); }
        void await_suspend(std::coroutine_handle<> handle) noexcept
        {
            Handle = handle;
            Waited._state->Wait(*this);
        }
        void Ended() override { Handle.resume(); }

        Task Waited;
        std::coroutine_handle<> Handle;
    };
    struct Outcome final : Awaiter
    {
        using Awaiter::Awaiter;
        T await_resume()
        {
            State* state = this->Waited._state;
            if constexpr (std::is_void_v<T>)
            {
                if (state) state->Rethrow();
            }
            else if (state) return state->Take();
            else throw std::logic_error("an empty task has no value");
        }
    };
    struct End final : Awaiter
    {
        using Awaiter::Awaiter;
        TaskStatus await_resume() const noexcept { return this->Waited.Status(); }
    };

    State* _state = nullptr;
};

// The rest of the family: functions that return a Task, tasks ended by hand, groups of tasks.
#include "Engine/Tasks/Completion.h"
#include "Engine/Tasks/Groups.h"
#include "Engine/Tasks/Promise.h"
