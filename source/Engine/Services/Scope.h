#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Loop.h"

template <class T> class Topic;
class OwnedScope;

// Owns services, made in the order in which the composing function adds them, and finds them by type.
class Scope : public MemoryOwner
{
public:
    // Composes a scope, then starts its services in order. One that fails at either is disposed.
    template <class Parent, class Compose, class... Args>
    static OwnedScope Open(Parent& parent, Compose compose, Args&&... args);  // parent: a scope or the loop
    template <class Parent> static OwnedScope Open(Parent& parent);

    // Makes a service, found as T and as each of As.
    template <class T, class... As, class... Args> T& Add(Args&&... args);
    template <class... Messages> void AddTopics() { (Add<Topic<Messages>>(), ...); }
    template <class T> void Provide(T& notOwned) { Enter(&ServiceDetail::IdOf<T>, &notOwned); }  // it lives longer
    template <class T, class... As> void Withdraw(T& service);  // found no more as these; it lives on

    // The nearest scope that has one wins, in it the last added. Fetch in constructors, not in loops.
    template <class T> T& Get() const;  // throws when there is none
    template <class T> T* Find() const { return static_cast<T*>(FindEntry(&ServiceDetail::IdOf<T>)); }
    template <class T> std::vector<T*> All() const;  // of the nearest that has any, in order

    // At once: child scopes, scene objects made in it, services last made first. Running tasks keep the memory.
    void Dispose();
    CancelToken Closing() const { return _closing.Token(); }  // cancelled while its services still live
    void NeedLife() const;                                    // throws Gone when nothing can be placed in it

    Scope& In() const override { return const_cast<Scope&>(*this); }

private:
    struct Entry
    {
        const char* Type;
        void* Value;
    };
    struct Held
    {
        virtual ~Held() = default;
        Object* Living = nullptr;
        IDispose* Disposed = nullptr;
    };
    template <class T> struct HeldAs final : Held
    {
        template <class... Args> explicit HeldAs(Args&&... args) : Service(std::forward<Args>(args)...) {}
        T Service;
    };

    explicit Scope(FrameLoop& loop);
    explicit Scope(Scope& parent);
    ~Scope() override;

    void Start();
    void Enter(const char* type, const volatile void* value);
    void Leave(const char* type, const volatile void* value);
    void* FindEntry(const char* type) const;
    void TickEveryFrame(ITick& service, const std::type_info& type);
    [[noreturn]] static void Miss(const std::type_info& pointer);
    friend void* ServiceDetail::FindForNew(const char* type, const std::type_info& pointer, bool isNeeded);

    Scope* _parent = nullptr;
    std::vector<Scope*> _children;
    std::vector<std::unique_ptr<Held>> _services;
    std::vector<Entry> _entries;
    std::vector<IStart*> _starts;
    CancelSource _closing;
    bool _isDisposing = false;
};

// Disposes its scope at its own end. Empty once the parent scope has done so.
class OwnedScope
{
public:
    OwnedScope() = default;
    explicit OwnedScope(Scope& scope) : _scope(scope) {}
    OwnedScope(OwnedScope&&) noexcept = default;
    OwnedScope& operator=(OwnedScope o) noexcept
    {
        std::swap(_scope, o._scope);
        return *this;
    }
    ~OwnedScope() { reset(); }

    void reset();
    explicit operator bool() const noexcept { return bool(_scope); }
    Scope& operator*() const { return *_scope; }
    Scope* operator->() const { return &*_scope; }

private:
    Ref<Scope> _scope;
};

template <class Parent, class Compose, class... Args>
OwnedScope Scope::Open(Parent& parent, Compose compose, Args&&... args)
{
    OwnedScope owned(*new Scope(parent));
    compose(*owned, std::forward<Args>(args)...);
    if (owned) owned->Start();
    return owned;
}

template <class Parent> OwnedScope Scope::Open(Parent& parent) { return OwnedScope(*new Scope(parent)); }

template <class T, class... As, class... Args> T& Scope::Add(Args&&... args)
{
    NeedLife();
    std::unique_ptr<HeldAs<T>> held;
    {
        Building in(*this);
        held = std::make_unique<HeldAs<T>>(std::forward<Args>(args)...);
    }
    T& service = held->Service;
    if constexpr (std::derived_from<T, Object>) held->Living = &service;
    if constexpr (std::derived_from<T, IDispose>) held->Disposed = &service;
    if constexpr (std::derived_from<T, IStart>) _starts.push_back(&service);
    if constexpr (std::derived_from<T, ITick>) TickEveryFrame(service, typeid(T));
    _services.push_back(std::move(held));
    Provide<T>(service);
    (Provide<As>(service), ...);
    return service;
}

template <class T, class... As> void Scope::Withdraw(T& service)
{
    Leave(&ServiceDetail::IdOf<T>, &service);
    (Leave(&ServiceDetail::IdOf<As>, static_cast<As*>(&service)), ...);
}

template <class T> T& Scope::Get() const
{
    if (T* value = Find<T>()) return *value;
    Miss(typeid(T*));  // of a pointer: the type need not be complete
}

template <class T> std::vector<T*> Scope::All() const
{
    std::vector<T*> found;
    for (const Scope* scope = this; scope && found.empty(); scope = scope->_parent)
        for (const Entry& entry : scope->_entries)
            if (entry.Type == &ServiceDetail::IdOf<T>) found.push_back(static_cast<T*>(entry.Value));
    return found;
}
