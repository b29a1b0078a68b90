#pragma once
#include "Engine/Scene/Scene.h"

// Gives a view a presenter of its own: a member of the view's class, bound in its Created. The presenter finds the
// view as it finds any service. It ends with its view.
template <class TView, class TPresenter> class ViewPresenterBinder
{
public:
    void BindPresenter(TView& view)
    {
        _scope = Scope::Open(view.Owner().In());
        _scope->Provide(view);
        _presenter = &_scope->Add<TPresenter>();
    }
    TPresenter* operator->() const { return _presenter; }

private:
    OwnedScope _scope;
    TPresenter* _presenter = nullptr;
};
