#pragma once
#include "Engine/Base/Cancel.h"
#include <cxxabi.h>
#include <memory>
#include <typeinfo>

class FrameLoop;
class Home;
class Scope;

inline std::string TypeName(const std::type_info& type)
{
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type.name();
}

// Anything whose tasks, references and subscriptions must know whether it still exists.
class Object
{
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object()
    {
        EndLife();
        _life->Drop();
    }

    bool Exists() const noexcept { return !_life || !_life->IsCancelled(); }
    CancelToken Life() const { return CancelToken(LifeState()); }      // cancelled when it is destroyed or disposed

    CancelState* LifeState() const
    {
        if (!_life) { _life = new CancelState; _life->Hold(); }
        return _life;
    }
    Home* MemoryHome() const noexcept { return _home; }

protected:
    Object();
    explicit Object(Home* home) : _home(home) {}
    void EndLife()
    {
        if (!_life) { _life = CancelState::Always(); }
        else _life->Cancel();
    }

private:
    friend class Home;
    Home* _home;
    mutable CancelState* _life = nullptr;
};

// The unit of memory that running tasks hold: a scene object with its components, a scope with its services.
class Home : public Object
{
public:
    void Hold() noexcept { ++_holds; }
    void Release() noexcept;                                    // the last one buries it; the loop frees it between frames
    FrameLoop& Loop() const noexcept { return _loop; }
    virtual Scope& In() const { throw std::logic_error("in no scope"); }

    // Objects made while this stands belong to the home.
    class Building
    {
    public:
        explicit Building(Home* home) : _before(std::exchange(Current, home)) {}
        ~Building() { Current = _before; }
        Building(const Building&) = delete;
        static inline thread_local Home* Current = nullptr;
    private:
        Home* _before;
    };

protected:
    explicit Home(FrameLoop& loop) : Object(this), _loop(loop) {}
    static void End(Object& object) { object.EndLife(); }

private:
    friend class FrameLoop;
    bool _buried = false;
    uint32_t _holds = 1;                                        // its owner's
    FrameLoop& _loop;
};

inline Object::Object() : _home(Home::Building::Current) {}

// Says "gone" once the object is destroyed; using it then throws.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& object) : _object(&object), _life(object.LifeState()) { _life->Hold(); }
    Ref(T* object) { if (object) *this = Ref(*object); }
    template <class U> requires std::derived_from<U, T>
    Ref(const Ref<U>& o) : _object(o._object), _life(o._life) { if (_life) _life->Hold(); }
    Ref(const Ref& o) : _object(o._object), _life(o._life) { if (_life) _life->Hold(); }
    Ref(Ref&& o) noexcept : _object(std::exchange(o._object, nullptr)), _life(std::exchange(o._life, nullptr)) {}
    Ref& operator=(Ref o) noexcept { std::swap(_object, o._object); std::swap(_life, o._life); return *this; }
    ~Ref() { if (_life) _life->Drop(); }

    explicit operator bool() const noexcept { return _life && !_life->IsCancelled(); }
    T* Get() const noexcept { return *this ? _object : nullptr; }
    T& operator*() const { return Checked(); }
    T* operator->() const { return &Checked(); }
    friend bool operator==(const Ref& a, const Ref& b) noexcept { return a.Get() == b.Get(); }

private:
    template <class U> friend class Ref;
    T& Checked() const
    {
        if (*this) [[likely]] return *_object;
        Fail();
    }
    [[noreturn]] void Fail() const { throw Gone(TypeName(typeid(T)) + (_life ? " is gone" : " is not set")); }

    T* _object = nullptr;
    CancelState* _life = nullptr;
};
