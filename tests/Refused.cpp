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

struct Worker : Object
{
    // expected-error@Engine/Tasks/Promise.h:* 7 {{a coroutine takes values and references to Objects}}
    Task<> Text(const std::string&) { co_return; }
    Task<> View(std::string_view) { co_return; }
    Task<> Span(std::span<int>) { co_return; }
    Task<> Pointer(Plain*) { co_return; }

    Task<> Fine(Worker& other, Ref<Worker>, std::string, const char*, std::vector<int>)
    {
        co_await NextFrame();
        co_await other.Constant();
    }
    virtual Task<> Constant() const { co_return; }
};

void Capture(Worker& service)
{
    int x = 0;
    auto byValue = [x](Worker&) -> Task<> {
        (void)x;
        co_return;
    };
    auto byReference = [&](Worker&) -> Task<> {
        ++x;
        co_return;
    };
    auto fine = [](Worker& service, int) -> Task<> { co_await service.Constant(); };
    byValue(service).Forget();
    byReference(service).Forget();
    fine(service, 1).Forget();
    service.Constant();  // expected-warning {{ignoring return value}}
}

// expected-error@Engine/Tasks/Promise.h:* {{waiting for a frame needs an Object}}
Task<> NoObject(int) { co_await NextFrame(); }
Task<int> Fine(int value) { co_return value; }

struct Misnamed
{
    Vector2 Place;
    int Count() const { return 1; }
    void Fields(FieldList& f)
    {
        // expected-error@Engine/Data/FieldRules.h:* 3 {{FIELDS takes members only}}
        f.FIELDS(Place.X);
        f.FIELDS(Count());
        f.FIELDS(Place, Replace);
    }
};

struct Abstract : Component
{
    virtual void Open() = 0;
};
void List(ComponentTypes& types)
{
    // expected-error@Engine/Scene/ComponentTypes.h:* {{only what a template can name}}
    // expected-error@Engine/Scene/ComponentTypes.h:* {{allocating an object of abstract class type}}
    types.Add<Abstract>();
}

struct Till : Component
{
    Service<Plain> _coins;
    OptionalService<Plain> _gift;
    bool HasCoins() const { return _coins ? true : false; }  // expected-error {{deleted function}}
    bool HasGift() const { return _gift && _gift->X > 0; }
};
