// What must not compile: the compiler compares its own complaints with the "expected" comments here.
#include "Engine/Scene/Scene.h"
#include <span>

struct Plain
{
    int X = 0;
    Task<> Run()
    {
        ++X;
        co_return;
    }
};

struct Service : Object
{
    // expected-error@Engine/Tasks/Promise.h:* 7 {{a coroutine takes values and references to Objects}}
    Task<> Text(const std::string&) { co_return; }
    Task<> View(std::string_view) { co_return; }
    Task<> Span(std::span<int>) { co_return; }
    Task<> Pointer(Plain*) { co_return; }

    Task<> Fine(Service& other, Ref<Service>, std::string, const char*, std::vector<int>)
    {
        co_await NextFrame();
        co_await other.Constant();
    }
    virtual Task<> Constant() const { co_return; }
};

void Capture(Service& service)
{
    int x = 0;
    auto byValue = [x](Service&) -> Task<> {
        (void)x;
        co_return;
    };
    auto byReference = [&](Service&) -> Task<> {
        ++x;
        co_return;
    };
    auto fine = [](Service& service, int) -> Task<> { co_await service.Constant(); };
    byValue(service).Forget();
    byReference(service).Forget();
    fine(service, 1).Forget();
    service.Constant();  // expected-warning {{ignoring return value}}
}

// expected-error@Engine/Tasks/Promise.h:* {{waiting for a frame needs an Object}}
Task<> NoObject(int) { co_await NextFrame(); }
Task<int> Fine(int value) { co_return value; }

struct Base : Component
{
    void Init(Service&) {}
};
struct Middle : Base
{};
struct Derived : Middle
{};
struct Hidden : Component
{
private:
    void Init(Service&) {}
};
struct Twice : Component
{
    void Init(Service&) {}
    void Init(int) {}
};

void List(ComponentTypes& types, const SceneObject&)
{
    types.Add<Base>();
    types.Add<Middle, Base>();
    types.Add<Derived>();  // expected-error@Engine/Scene/ComponentTypes.h:* {{name the direct base}}
    types.Add<Hidden>();   // expected-error@Engine/Scene/ComponentTypes.h:* 2 {{Init must be public}}
    types.Add<Twice>();
}
