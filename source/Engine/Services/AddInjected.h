#pragma once
#include "Engine/Services/Scope.h"

namespace InjectionDetail
{

// Becomes whichever service a parameter of T's constructor refers to.
template <class T> struct AnyService
{
    Scope& From;

    template <class Service>
        requires(!std::same_as<std::remove_const_t<Service>, T>)
    operator Service&() const
    {
        return From.Get<std::remove_const_t<Service>>();
    }
};

template <class T, class... As, class... Found> T& AddWith(Scope& scope, Found... found)
{
    constexpr size_t MostParameters = 24;
    static_assert(sizeof...(Found) <= MostParameters, "the constructor must take references to services only");
    if constexpr (std::is_constructible_v<T, Found...>) return scope.Add<T, As...>(found...);
    else return AddWith<T, As...>(scope, found..., AnyService<T>{scope});
}

}  // namespace InjectionDetail

// Scope::Add for a service whose constructor takes references to other services only: they are found in the scope.
template <class T, class... As> T& AddInjected(Scope& scope) { return InjectionDetail::AddWith<T, As...>(scope); }
