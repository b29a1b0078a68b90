#pragma once
#include "Common/Dialogs/Spawnable.h"

// A dialog's factory for rooms that may not know its class. The room that owns the dialog fills the door with BindDoor;
// everybody else names the door as a service.
template <class T, class OpenedWith = NoParams> class Door : public Object
{
public:
    using Dialog = T;
    using Params = OpenedWith;

    // Fails with the door's name while nobody has filled it.
    Task<Ref<SpawnableComponent>> Create(Params params = NoParams())
    {
        if (!IsFilled()) throw std::logic_error("Nobody has filled " + TypeName(typeid(*this)));
        return _create(*_factory, std::move(params));
    }
    bool IsFilled() const { return bool(_factory); }

    template <class Factory> void Fill(Factory& factory)  // for as long as the factory lives
    {
        _factory = factory;
        _create = &CreateWith<Factory>;
    }

private:
    template <class Factory> static Task<Ref<SpawnableComponent>> CreateWith(Object& factory, Params params)
    {
        Ref<T> dialog = co_await static_cast<Factory&>(factory).Create({std::move(params)});
        co_return Ref<SpawnableComponent>(*dialog);
    }

    Ref<Object> _factory;
    Task<Ref<SpawnableComponent>> (*_create)(Object&, Params) = nullptr;
};

// Offers the dialog's own factory in a scope, as BindTemplateAsync does, and fills its door with it.
template <class SomeDoor> void BindDoor(Scope& scope, std::string address, SceneObject& place)
{
    scope.Get<SomeDoor>().Fill(BindTemplateAsync<typename SomeDoor::Dialog>(scope, std::move(address), place));
}
