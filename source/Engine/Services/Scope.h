#pragma once
#include "Engine/Tasks/Loop.h"

// What a service may derive from; the scope finds these by itself.
struct IStart { virtual void Start() = 0; protected: ~IStart() = default; };        // once, when the scope is composed
struct ITick { virtual void Tick() = 0; protected: ~ITick() = default; };           // every frame
struct IDispose { virtual void Dispose() = 0; protected: ~IDispose() = default; };  // once, when the scope ends

// One address for each type: compared faster than its name.
template <class T> inline constexpr char IdOf{};

template <class T> class Topic;

// Disposes the scope at its own end, unless the parent scope did so before.
class OwnedScope
{
public:
    OwnedScope() = default;
    explicit OwnedScope(Scope& scope);
    OwnedScope(OwnedScope&&) noexcept = default;
    OwnedScope& operator=(OwnedScope o) noexcept { std::swap(_scope, o._scope); return *this; }
    ~OwnedScope() { reset(); }

    void reset();
    explicit operator bool() const noexcept { return bool(_scope); }
    Scope& operator*() const { return *_scope; }
    Scope* operator->() const { return &*_scope; }

private:
    Ref<Scope> _scope;
};

class Scope : public Home
{
public:
    ~Scope()
    {
        while (!_services.empty()) _services.pop_back();
        if (_parent) _parent->Release();
    }

    Scope& In() const override { return const_cast<Scope&>(*this); }

    // Composes a scope, then starts its services in order. When either fails, it is disposed like any other.
    template <class Parent, class Compose, class... Args>
    static OwnedScope Open(Parent& parent, Compose compose, Args&&... args)
    {
        Scope& scope = *new Scope(parent);
        OwnedScope owned(scope);
        compose(scope, std::forward<Args>(args)...);
        for (size_t i = 0; owned && i < scope._starts.size(); ++i) scope._starts[i]->Start();
        return owned;
    }
    template <class Parent> static OwnedScope Open(Parent& parent) { return Open(parent, [](Scope&) {}); }

    // Makes a service, found as T and as each of As.
    template <class T, class... As, class... Args>
    T& Add(Args&&... args)
    {
        Building in(this);
        auto held = std::make_unique<Held<T>>(std::forward<Args>(args)...);
        T& service = held->Service;
        if constexpr (std::derived_from<T, Object>) held->Living = &service;
        if constexpr (std::derived_from<T, IDispose>) held->Disposed = &service;
        if constexpr (std::derived_from<T, IStart>) _starts.push_back(&service);
        if constexpr (std::derived_from<T, ITick>) Loop().Every(FrameLoop::Hook::Update, Life(), [&service] { service.Tick(); });
        _services.push_back(std::move(held));
        Provide<T>(service);
        (Provide<As>(service), ...);
        return service;
    }

    template <class... Messages> void AddTopics() { (Add<Topic<Messages>>(), ...); }

    // Found as T, owned by somebody who lives longer.
    template <class T> void Provide(T& value)
    {
        _entries.push_back({&IdOf<T>, const_cast<void*>(static_cast<const volatile void*>(&value))});
    }

    template <class T> T* Find() const
    {
        for (const Scope* scope = this; scope; scope = scope->_parent)
            for (size_t i = scope->_entries.size(); i-- > 0;)
                if (scope->_entries[i].Type == &IdOf<T>) return static_cast<T*>(scope->_entries[i].Value);
        return nullptr;
    }
    template <class T> T& Get() const
    {
        if (T* value = Find<T>()) return *value;
        throw std::logic_error("no " + TypeName(typeid(T)) + " in scope");
    }
    // Of the nearest scope that has any, in the order they were added.
    template <class T> std::vector<T*> All() const
    {
        std::vector<T*> found;
        for (const Scope* scope = this; scope && found.empty(); scope = scope->_parent)
            for (const Entry& entry : scope->_entries)
                if (entry.Type == &IdOf<T>) found.push_back(static_cast<T*>(entry.Value));
        return found;
    }

    // Child scopes first, then the services, last made first. The memory stays while tasks run in it.
    void Dispose()
    {
        if (std::exchange(_disposing, true)) return;
        if (_parent) std::erase(_parent->_children, this);      // first: the parent may end in here too
        while (!_children.empty()) _children.back()->Dispose();
        _closing.Cancel();                                      // scene objects made in it
        for (size_t i = _services.size(); i-- > 0;)
        {
            HeldBase& held = *_services[i];
            if (held.Disposed)
                try { held.Disposed->Dispose(); }
                catch (...) { Log::Exception(std::current_exception(), "disposing"); }
            if (held.Living) End(*held.Living);
        }
        End(*this);
        Release();
    }

    CancelToken Closing() const { return _closing.Token(); }    // cancelled while its services still live

private:
    explicit Scope(FrameLoop& loop) : Home(loop) { Provide(loop); Provide(*this); }
    explicit Scope(Scope& parent) : Home(parent.Loop()), _parent(&parent)
    {
        if (!parent.Exists()) throw Gone("the scope is disposed");
        parent.Hold();
        parent._children.push_back(this);
        Provide(*this);
    }

    struct HeldBase
    {
        virtual ~HeldBase() = default;
        Object* Living = nullptr;
        IDispose* Disposed = nullptr;
    };
    template <class T> struct Held final : HeldBase
    {
        template <class... Args> explicit Held(Args&&... args) : Service(std::forward<Args>(args)...) {}
        T Service;
    };
    struct Entry { const char* Type; void* Value; };

    Scope* _parent = nullptr;
    std::vector<Scope*> _children;
    std::vector<std::unique_ptr<HeldBase>> _services;
    std::vector<Entry> _entries;
    std::vector<IStart*> _starts;
    CancelSource _closing;
    bool _disposing = false;
};

inline OwnedScope::OwnedScope(Scope& scope) : _scope(scope) {}
inline void OwnedScope::reset() { if (Ref<Scope> scope = std::exchange(_scope, {})) scope->Dispose(); }

// ---- injection by the parameter types of Init ----

template <class A> struct Injected;
template <class T> struct Injected<T&> { static T& From(Scope& scope) { return scope.Get<std::remove_const_t<T>>(); } };
template <class T> struct Injected<T*> { static T* From(Scope& scope) { return scope.Find<T>(); } };                       // may be missing
template <class T> struct Injected<std::vector<T*>> { static auto From(Scope& scope) { return scope.All<T>(); } };
template <class T> struct Injected { static T From(Scope& scope) { return scope.Get<T>(); } };                             // a copy

template <class F> struct InitOf;
template <class C, class R, class... Args> struct InitOf<R (C::*)(Args...)>
{
    using Class = C;
    static void Call(C& object, Scope& scope) { object.Init(Injected<Args>::From(scope)...); }
};
