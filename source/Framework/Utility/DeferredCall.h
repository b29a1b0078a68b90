#pragma once
#include "Engine/Base/Log.h"
#include <memory>
#include <memory_resource>
#include <optional>
#include <tuple>

// The undoing of a step, run once: by Dispose, or when whoever holds it goes. Taking and ending one allocates nothing
// once as many have lived at the same time.
class [[nodiscard]] DeferredCall
{
public:
    DeferredCall() = default;
    template <class Callback, class... Args> static DeferredCall Create(Callback callback, Args... args)
    {
        DeferredCall call;
        if constexpr (requires { callback == nullptr; })
            if (callback == nullptr) return call;
        auto work = [callback = std::move(callback), args = std::tuple(std::move(args)...)]() mutable {
            std::apply(callback, args);
        };
        call._step =
            std::allocate_shared<Held<decltype(work)>>(std::pmr::polymorphic_allocator<>(&Memory()), std::move(work));
        return call;
    }
    DeferredCall(DeferredCall&&) noexcept = default;
    DeferredCall& operator=(DeferredCall&& o) noexcept  // undoes the step that it held
    {
        DeferredCall taken(std::move(o));
        std::swap(_step, taken._step);
        return *this;
    }
    ~DeferredCall()
    {
        try
        {
            Dispose();
        }
        catch (...)
        {
            Log::Exception(std::current_exception(), "undoing a step");
        }
    }

    bool IsArmed() const { return _step && !_step->Running; }

    // When the callback throws, it stays armed.
    void Dispose()
    {
        if (!IsArmed()) return;
        auto step = _step;  // a copy: the holder may be destroyed during the step
        step->Running = true;
        try
        {
            step->Run();
        }
        catch (...)
        {
            step->Running = false;
            throw;
        }
        step->Clear();
    }

private:
    struct Step
    {
        virtual ~Step() = default;
        virtual void Run() = 0;
        virtual void Clear() = 0;
        bool Running = false;  // or done
    };
    template <class Work> struct Held final : Step
    {
        explicit Held(Work work) : Call(std::move(work)) {}
        void Run() override { (*Call)(); }
        void Clear() override { Call.reset(); }  // keeps nothing alive
        std::optional<Work> Call;
    };
    static std::pmr::memory_resource& Memory()
    {
        static auto& pool = *new std::pmr::unsynchronized_pool_resource();  // outlives every holder
        return pool;
    }
    std::shared_ptr<Step> _step;
};
