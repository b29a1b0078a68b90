#pragma once
#include "Engine/Tasks/MemoryOwner.h"
#include "Engine/Tasks/Task.h"
#include <span>
#include <string_view>

// What a coroutine may take: values, and references to Objects, whose memory it then holds until it ends.
namespace CoroutineParameters
{

template <class A> using Bare = std::remove_cvref_t<A>;
template <class A> struct IsSpan : std::false_type
{};
template <class E, size_t N> struct IsSpan<std::span<E, N>> : std::true_type
{};

template <class A> constexpr bool IsObject = std::is_lvalue_reference_v<A> && std::derived_from<Bare<A>, Object>;
template <class A>
constexpr bool IsView =
    std::same_as<A, std::string_view> || IsSpan<A>::value || (std::is_pointer_v<A> && !std::same_as<A, const char*>);
template <class A>
constexpr bool IsSafe =
    IsObject<A> ||
    (std::is_reference_v<A> ? std::is_empty_v<Bare<A>> : !IsView<Bare<A>>);  // empty: a lambda without captures

}  // namespace CoroutineParameters

// The part of every coroutine that does not depend on its types.
class CoroutineCore
{
protected:
    static MemoryOwner& MemoryOf(const Object& object);  // throws where no task may start
    void Catch(const std::string& name) noexcept;        // the exception that left the coroutine
    static void Release(std::span<MemoryOwner* const> owners) noexcept;

    const Object* _own = nullptr;  // the first object: a member coroutine's this
    std::exception_ptr _failure;
    TaskStatus _outcome = TaskStatus::Succeeded;
};

template <class T> struct Returns : TaskState<T>
{
    template <class V> void return_value(V&& value) { this->Value.emplace(std::forward<V>(value)); }
};
template <> struct Returns<void> : TaskState<void>
{
    void return_void() noexcept {}
};

// Kept: how many parameters are references, hence Objects whose memory is held.
template <class T, size_t Kept> class Promise : public Returns<T>, protected CoroutineCore
{
public:
    Task<T> get_return_object() { return Task<T>(this); }
    auto initial_suspend() noexcept
    {
        this->Hold();
        return std::suspend_never{};
    }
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
    void unhandled_exception() noexcept { Catch(this->Name()); }

    FrameLoop& Loop() const
    {
        static_assert(
            Kept > 0, "waiting for a frame needs an Object: a member coroutine, or an Object& among the parameters");
        return _own->Memory()->Loop();
    }

protected:
    template <class... Args> explicit Promise(std::coroutine_handle<> frame, Args&... args) : _frame(frame)
    {
        [[maybe_unused]] size_t next = 0;
        (Keep(args, next), ...);
        for (MemoryOwner* owner : _memories)
            if (owner) owner->Hold();
    }

private:
    template <class A> void Keep([[maybe_unused]] A& arg, [[maybe_unused]] size_t& next)
    {
        if constexpr (std::derived_from<std::remove_const_t<A>, Object>)
        {
            _memories[next++] = &MemoryOf(arg);
            if (!_own) _own = &arg;
        }
    }
    void Finish() noexcept
    {
        this->End(_outcome, std::exchange(_failure, {}));
        _own = nullptr;
        Release(_memories);
        this->Drop();
    }
    void Free() noexcept override { _frame.destroy(); }

    std::coroutine_handle<> _frame;
    std::array<MemoryOwner*, Kept> _memories{};
};

template <class T, size_t Kept, class... Args> struct CheckedPromise final : Promise<T, Kept>
{
    template <class... P>
    explicit CheckedPromise(P&... params)
        : Promise<T, Kept>(std::coroutine_handle<CheckedPromise>::from_promise(*this), params...)
    {
        static_assert((CoroutineParameters::IsSafe<Args> && ...),
            "a coroutine takes values and references to Objects: no other reference, pointer or view, "
            "no capturing lambda, no member of a class that is no Object");
    }

    std::string Name() const override
    {
        const std::type_info* type = nullptr;
        ((CoroutineParameters::IsObject<Args> && !type ? void(type = &typeid(std::remove_cvref_t<Args>)) : void()),
            ...);
        return type ? "a task of " + TypeName(*type) : "a task";
    }
};

template <class T, class... Args> struct std::coroutine_traits<Task<T>, Args...>
{
    using promise_type = CheckedPromise<T, (size_t(std::is_lvalue_reference_v<Args>) + ... + 0), Args...>;
};
