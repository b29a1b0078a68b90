#pragma once
#include "Engine/Services/Scope.h"

// What a parameter of Init gets from the scope: a value is a copy, a reference must be there, a pointer is null when
// it is missing, and a list holds all there are.
template <class A> struct Injected
{
    static A From(Scope& scope) { return scope.Get<A>(); }
};
template <class T> struct Injected<T&>
{
    static T& From(Scope& scope) { return scope.Get<std::remove_const_t<T>>(); }
};
template <class T> struct Injected<T*>
{
    static T* From(Scope& scope) { return scope.Find<std::remove_const_t<T>>(); }
};
template <class T> struct Injected<std::vector<T*>>
{
    static auto From(Scope& scope) { return scope.All<T>(); }
};

template <class Method> struct InitOf;
template <class C, class R, class... Args> struct InitOf<R (C::*)(Args...)>
{
    using Class = C;
    static void Call(C& object, Scope& scope) { object.Init(Injected<Args>::From(scope)...); }
};
