#pragma once
#include "Engine/Base/Object.h"
#include <array>
#include <concepts>
#include <coroutine>
#include <optional>
#include <span>
#include <string_view>

enum class TaskStatus : uint8_t { Pending, Succeeded, Failed, Cancelled };

// Told once, when a task ends.
struct TaskWaiter
{
    virtual void Ended() = 0;
    TaskWaiter* Next = nullptr;
protected:
    ~TaskWaiter() = default;
};

class TaskCore
{
public:
    void Hold() noexcept { ++_refs; }
    void Drop() noexcept
    {
        if (--_refs) return;
        if (_status == TaskStatus::Failed && !_seen) Log::Exception(_error, "unobserved in " + Owner());
        Free();
    }

    TaskStatus Status() const noexcept { return _status; }
    void Wait(TaskWaiter& waiter) noexcept
    {
        (_last ? _last->Next : _first) = &waiter;
        _last = &waiter;
    }
    void Rethrow()
    {
        if (_status == TaskStatus::Cancelled) throw Cancelled{};
        if (_status == TaskStatus::Failed) { _seen = true; std::rethrow_exception(_error); }
    }
    std::exception_ptr Error() { _seen = true; return _error; }
    bool IsLast() const noexcept { return _refs == 1; }

    // Ends the task and goes on with everyone who waits, in order, inside this call.
    void End(TaskStatus status, std::exception_ptr error = {}) noexcept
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
protected:
    virtual void Free() noexcept = 0;
    virtual std::string Owner() const { return "a task"; }
    ~TaskCore() = default;

private:
    uint32_t _refs = 0;
    TaskStatus _status = TaskStatus::Pending;
    bool _seen = false;
    std::exception_ptr _error;
    TaskWaiter* _first = nullptr;
    TaskWaiter* _last = nullptr;
};

template <class T>
struct TaskState : TaskCore
{
    std::optional<T> Value;
    T Take()
    {
        Rethrow();
        if constexpr (std::copy_constructible<T>) { if (!IsLast()) return *Value; }
        return std::move(*Value);
    }
};
template <>
struct TaskState<void> : TaskCore
{
    void Take() { Rethrow(); }
};

template <class T = void>
class [[nodiscard]] Task
{
public:
    using State = std::conditional_t<std::is_void_v<T>, TaskCore, TaskState<T>>;

    Task() = default;
    explicit Task(State* state) : _state(state) { _state->Hold(); }
    Task(const Task& o) : _state(o._state) { if (_state) _state->Hold(); }
    Task(Task&& o) noexcept : _state(std::exchange(o._state, nullptr)) {}
    template <class U> requires(std::is_void_v<T> && !std::is_void_v<U>)
    Task(const Task<U>& o) : _state(o._state) { if (_state) _state->Hold(); }
    Task& operator=(Task o) noexcept { std::swap(_state, o._state); return *this; }
    ~Task() { if (_state) _state->Drop(); }

    TaskStatus Status() const noexcept { return _state ? _state->Status() : TaskStatus::Succeeded; }
    bool IsPending() const noexcept { return Status() == TaskStatus::Pending; }
    void Forget() const noexcept {}                            // its failure is logged when the last handle goes

    struct Awaiter final : TaskWaiter
    {
        explicit Awaiter(Task task) : Waited(std::move(task)) {}
        bool await_ready() const noexcept { return !Waited.IsPending(); }
        void await_suspend(std::coroutine_handle<> handle) { Handle = handle; Waited._state->Wait(*this); }
        T await_resume()
        {
            if constexpr (std::is_void_v<T>) { if (Waited._state) Waited._state->Rethrow(); }
            else return Waited._state->Take();
        }
        void Ended() override { Handle.resume(); }
        Task Waited;
        std::coroutine_handle<> Handle;
    };
    Awaiter operator co_await() const& { return Awaiter(*this); }
    Awaiter operator co_await() && { return Awaiter(std::move(*this)); }

    // Waits for the end without taking its outcome.
    struct EndAwaiter final : TaskWaiter
    {
        explicit EndAwaiter(Task task) : Waited(std::move(task)) {}
        bool await_ready() const noexcept { return !Waited.IsPending(); }
        void await_suspend(std::coroutine_handle<> handle) { Handle = handle; Waited._state->Wait(*this); }
        TaskStatus await_resume() const noexcept { return Waited.Status(); }
        void Ended() override { Handle.resume(); }
        Task Waited;
        std::coroutine_handle<> Handle;
    };
    EndAwaiter Ended() const { return EndAwaiter(*this); }
    std::exception_ptr Error() const { return _state ? _state->Error() : nullptr; }

private:
    template <class U> friend class Task;
    State* _state = nullptr;
};

// ---- what a coroutine may take: values, and references to objects, whose memory it then holds ----

template <class A> using Bare = std::remove_cvref_t<A>;
template <class A> constexpr bool IsObject = std::is_lvalue_reference_v<A> && std::derived_from<Bare<A>, Object>;
template <class A> constexpr bool IsView = std::same_as<Bare<A>, std::string_view> ||
    (std::is_pointer_v<Bare<A>> && !std::same_as<Bare<A>, const char*>);
template <class A> struct SpanTest : std::false_type {};
template <class E, size_t N> struct SpanTest<std::span<E, N>> : std::true_type {};
template <class A> constexpr bool IsSafe =
    IsObject<A> || (std::is_reference_v<A> ? std::is_empty_v<Bare<A>> : !IsView<A> && !SpanTest<Bare<A>>::value);

template <class T>
struct Returns : TaskState<T>
{
    template <class V> void return_value(V&& value) { this->Value.emplace(std::forward<V>(value)); }
};
template <>
struct Returns<void> : TaskState<void>
{
    void return_void() noexcept {}
};

// Kept: how many parameters are references, hence objects (or a closure) whose memory is held.
template <class T, size_t Kept>
class Promise : public Returns<T>
{
public:
    Task<T> get_return_object() { return Task<T>(this); }
    auto initial_suspend() noexcept { this->Hold(); return std::suspend_never{}; }
    auto final_suspend() noexcept
    {
        struct Last
        {
            Promise& Of;
            bool await_ready() const noexcept { return false; }
            void await_suspend(std::coroutine_handle<>) noexcept { Of.Finish(); }
            void await_resume() const noexcept {}
        };
        return Last{*this};
    }
    void unhandled_exception() noexcept
    {
        const std::type_info& type = *abi::__cxa_current_exception_type();
        bool endsWithOwn = type == typeid(Gone) && _own && !_own->Exists();
        _outcome = endsWithOwn || type == typeid(Cancelled) ? TaskStatus::Cancelled : TaskStatus::Failed;
        if (endsWithOwn) Log::Info(this->Owner() + " ended with its object: " + Describe(std::current_exception()));
        if (_outcome == TaskStatus::Failed) _failure = std::current_exception();
    }

    FrameLoop& Loop() const
    {
        static_assert(Kept > 0, "waiting for a frame needs an Object: a member coroutine, or an Object& among the parameters");
        return _own->MemoryHome()->Loop();
    }

protected:
    template <class... Args>
    explicit Promise(std::coroutine_handle<> frame, Args&... args) : _frame(frame)
    {
        [[maybe_unused]] size_t next = 0;
        (Keep(args, next), ...);
        for (Home* home : _homes) if (home) home->Hold();
    }

private:
    template <class A> void Keep(A& arg, size_t& next)
    {
        if constexpr (std::derived_from<std::remove_const_t<A>, Object>)
        {
            if (!arg.MemoryHome()) throw std::logic_error(TypeName(typeid(arg)) + " belongs to no scope and no scene object");
            if (arg.MemoryHome() == Home::Building::Current)        // one that fails takes its memory with it
                throw std::logic_error(TypeName(typeid(arg)) + " starts a task in a constructor");
            if (!_own) _own = &arg;
            _homes[next++] = arg.MemoryHome();
        }
        else (void)arg, (void)next;
    }
    void Finish() noexcept
    {
        this->End(_outcome, std::exchange(_failure, {}));
        _own = nullptr;
        for (Home* home : _homes) if (home) home->Release();
        this->Drop();
    }
    void Free() noexcept override { _frame.destroy(); }

    std::coroutine_handle<> _frame;
    const Object* _own = nullptr;
    std::exception_ptr _failure;
    TaskStatus _outcome = TaskStatus::Succeeded;
    std::array<Home*, Kept> _homes{};
};

template <class T, size_t Kept, class... Args>
struct CheckedPromise final : Promise<T, Kept>
{
    template <class... P>
    explicit CheckedPromise(P&... params) : Promise<T, Kept>(std::coroutine_handle<CheckedPromise>::from_promise(*this), params...)
    {
        static_assert((IsSafe<Args> && ...),
            "a coroutine takes values and references to Objects: no other reference, pointer or view, no capturing lambda, "
            "no member of a class that is no Object");
    }
    std::string Owner() const override
    {
        std::string name = "a task";
        ([&] { if constexpr (std::derived_from<Bare<Args>, Object>) { name = TypeName(typeid(Bare<Args>)); return true; } return false; }() || ...);
        return name;
    }
};

template <class T, class... Args>
struct std::coroutine_traits<Task<T>, Args...>
{
    using promise_type = CheckedPromise<T, (size_t(std::is_lvalue_reference_v<Args>) + ... + 0), Args...>;
};

// ---- one-shot completion source ----

template <class T = void>
class Completion
{
    struct State final : TaskState<T>
    {
        void Free() noexcept override { delete this; }
    };

public:
    explicit Completion(const CancelToken& life) : _state(new State), _task(_state) { _link.Start(life, [this] { Cancel(); }); }
    ~Completion() { Cancel(); }

    template <class... V> bool Set(V&&... value)                // false when it was done already
    {
        if (!_task.IsPending()) return false;
        if constexpr (!std::is_void_v<T>) _state->Value.emplace(std::forward<V>(value)...);
        return End(TaskStatus::Succeeded);
    }
    bool Fail(std::exception_ptr error) { return End(TaskStatus::Failed, std::move(error)); }
    bool Cancel() { return End(TaskStatus::Cancelled); }
    bool IsDone() const { return !_task.IsPending(); }
    const Task<T>& Wait() const { return _task; }               // any number may await it

private:
    bool End(TaskStatus status, std::exception_ptr error = {})
    {
        if (!_task.IsPending()) return false;
        Task<T> keep = _task;                                   // a waiter may destroy this source
        _state->End(status, std::move(error));
        return true;
    }
    State* _state;
    Task<T> _task;
    CancelLink _link;
};

// ---- groups ----

// Ends when all have ended; then fails like the first in the list that failed, or is cancelled like the first cancelled.
inline Task<> All(std::vector<Task<>> tasks)
{
    Task<> bad;
    for (size_t i = 0; i < tasks.size(); ++i)
    {
        TaskStatus status = co_await tasks[i].Ended();
        if (status == TaskStatus::Failed && bad.Status() != TaskStatus::Failed) bad = tasks[i];
        if (status == TaskStatus::Cancelled && bad.Status() == TaskStatus::Succeeded) bad = tasks[i];
    }
    tasks.clear();
    co_await bad;
}

template <class... Ts> Task<> All(Task<Ts>... tasks)
{
    std::vector<Task<>> list;
    (list.push_back(std::move(tasks)), ...);
    return All(std::move(list));
}

// Ends with the first that ends, and like it; answers its place. The others run on.
inline Task<size_t> Any(std::vector<Task<>> tasks)
{
    struct Group : std::enable_shared_from_this<Group> { Completion<size_t> First{CancelToken{}}; };
    if (tasks.empty()) throw std::invalid_argument("any of no tasks");
    auto group = std::make_shared<Group>();
    struct Watch
    {
        static Task<> One(std::shared_ptr<Group> group, Task<> task, size_t place)
        {
            co_await task.Ended();
            group->First.Set(place);
        }
    };
    for (size_t i = 0; i < tasks.size(); ++i) Watch::One(group, tasks[i], i).Forget();
    size_t first = co_await group->First.Wait();
    co_await tasks[first];
    co_return first;
}
