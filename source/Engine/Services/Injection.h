#pragma once
#include "Engine/Services/Scope.h"

// What a parameter of Init gets from the scope.
template <class A> struct Injected
{
    static A From(Scope& scope) { return scope.Get<A>(); }
};  // a copy
template <class T> struct Injected<T&>
{
    static T& From(Scope& scope) { return scope.Get<std::remove_const_t<T>>(); }
};  // must be there
template <class T> struct Injected<T*>
{
    static T* From(Scope& scope) { return scope.Find<std::remove_const_t<T>>(); }
};  // may be missing
template <class T> struct Injected<std::vector<T*>>
{
    static auto From(Scope& scope) { return scope.All<T>(); }
};  // everything

template <class Method> struct InitOf;
template <class C, class R, class... Args> struct InitOf<R (C::*)(Args...)>
{
    using Class = C;
    static void Call(C& object, Scope& scope) { object.Init(Injected<Args>::From(scope)...); }
};
