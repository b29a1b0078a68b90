#pragma once
#include "Engine/Scene/Scene.h"

// Gives a view a presenter of its own, built around that very view: a member of the view's class, bound in its Created.
// The presenter finds its services in the scope.
template <class TView, class TPresenter> class ViewPresenterBinder
{
public:
    void BindPresenter(TView& view)
    {
        _scope = Scope::Open(view.Owner().In());
        _presenter = &_scope->template Add<TPresenter>(view, *_scope);
    }
    TPresenter* operator->() const { return _presenter; }

private:
    OwnedScope _scope;
    TPresenter* _presenter = nullptr;
};
