#pragma once
#include "Engine/Base/Cancel.h"
#include "Engine/Base/FieldName.h"
#include <concepts>
#include <cstddef>

// Points to an Object and says "gone" once that is destroyed; using it then throws.
template <class T> class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& object) : _object(&object), _life(object.LifeState()) { _life->Hold(); }
    Ref(T* object)
    {
        if (object) *this = Ref(*object);
    }
    template <class U>
        requires std::derived_from<U, T>
    Ref(const Ref<U>& o) : _object(o._object), _life(o._life)
    {
        if (_life) _life->Hold();
    }
    Ref(const Ref& o) : _object(o._object), _life(o._life)
    {
        if (_life) _life->Hold();
    }
    Ref(Ref&& o) noexcept : _object(std::exchange(o._object, nullptr)), _life(std::exchange(o._life, nullptr)) {}
    Ref& operator=(Ref o) noexcept
    {
        std::swap(_object, o._object);
        std::swap(_life, o._life);
        return *this;
    }
    ~Ref()
    {
        if (_life) _life->Drop();
    }

    explicit operator bool() const noexcept { return _life && !_life->IsCancelled(); }
    T* Get() const noexcept { return *this ? _object : nullptr; }
    T& operator*() const { return Checked(); }
    T* operator->() const { return &Checked(); }

    void SetFieldName(const char* name, const Object* holder) { _name.Set(name, holder); }

    // Two that are gone are alike.
    friend bool operator==(const Ref& a, const Ref& b) noexcept { return a.Get() == b.Get(); }

private:
    template <class U> friend class Ref;
    T& Checked() const
    {
        if (*this) [[likely]]
            return *_object;
        Fail();
    }
    [[noreturn]] void Fail() const { _name.Throw(typeid(T), _life); }

    T* _object = nullptr;
    CancelState* _life = nullptr;
    FieldName _name;
};
