#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Pool.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"

// What a factory makes and its owner ends with Dispose, without knowing whether it came from a pool.
//
//     class PlayDialog : public MonoSpawnableAsync<PlayDialog> { Service<BankApi> _bank; };
//     BindTemplateAsync<PlayDialog>(scene, "dialogs/play", place);
//     Ref<PlayDialog> dialog = co_await scene.Get<PlayDialog::Factory>().Create();
//
// Parameters stand before the class: MonoSpawnable<std::string, BuyDialog>. Those of a factory
// are there when the copy is made, `std::string _item = Given();`; those of a Pool reach OnPoolSpawned.
class SpawnableComponent : public Component
{
public:
    virtual void Dispose()
    {
        if (Exists()) Owner().Dispose();
    }
    virtual void OnPoolDespawned() {}  // stop and forget
};

// Copies a template into the scope that the factory belongs to.
template <class T, class... Params> class SpawnableFactory : public Object
{
public:
    SpawnableFactory(Scope& scope, std::shared_ptr<const Template> from, SceneObject& place)
        : _scope(scope), _from(std::move(from)), _place(place)
    {}
    T& Create(Params... params) const { return _from->Copy(_scope, *_place, std::move(params)...).template Get<T>(); }

private:
    Scope& _scope;
    AssetRef<Template> _from;
    Ref<SceneObject> _place;
};

// A factory that loads its template only when it is asked for a copy.
template <class T, class... Params> class SpawnableFactoryAsync : public Object
{
public:
    SpawnableFactoryAsync(Scope& scope, std::string address, SceneObject& place)
        : _scope(scope), _address(std::move(address)), _place(place)
    {}
    Task<Ref<T>> Create(Params... params)
    {
        auto from = _scope.Get<Assets>().Load<Template>(_address);
        co_return Ref<T>(from->Copy(_scope, *_place, std::move(params)...).template Get<T>());
    }

private:
    Scope& _scope;
    std::string _address;
    Ref<SceneObject> _place;
};

// A spawnable outside the scene. A pool that hands one out tells it how to go back.
class SpawnableObject
{
public:
    virtual ~SpawnableObject() = default;
    virtual void Dispose()
    {
        if (auto giveBack = std::exchange(_giveBack, nullptr)) giveBack();
    }
    virtual void OnPoolDespawned() {}
    void GiveBackWith(std::function<void()> giveBack) { _giveBack = std::move(giveBack); }

private:
    std::function<void()> _giveBack;
};
template <class T, class... Params> struct SpawnableObjectFactory
{
    std::unique_ptr<T> Create(Params... params) const { return std::make_unique<T>(std::move(params)...); }
};

namespace SpawnableDetail
{

template <class Base, template <class, class...> class Maker, class T, class... Params> class Spawned : public Base
{
public:
    using Factory = Maker<T, Params...>;
    virtual void OnPoolSpawned(Params...) {}  // take them and start afresh
};

// Moves the class, which is named last, to the front.
template <class Base, template <class, class...> class Maker, class Before, class... Rest> struct Sort;
template <class Base, template <class, class...> class Maker, class... Params, class T>
struct Sort<Base, Maker, std::tuple<Params...>, T>
{
    using Type = Spawned<Base, Maker, T, Params...>;
};
template <class Base, template <class, class...> class Maker, class... Params, class Next, class... Rest>
struct Sort<Base, Maker, std::tuple<Params...>, Next, Rest...> : Sort<Base, Maker, std::tuple<Params..., Next>, Rest...>
{};

template <class Base, template <class, class...> class Maker, class... ParamsAndClass>
using For = typename Sort<Base, Maker, std::tuple<>, ParamsAndClass...>::Type;

}  // namespace SpawnableDetail

template <class... ParamsAndClass>
using MonoSpawnable = SpawnableDetail::For<SpawnableComponent, SpawnableFactory, ParamsAndClass...>;
template <class... ParamsAndClass>
using Spawnable = SpawnableDetail::For<SpawnableObject, SpawnableObjectFactory, ParamsAndClass...>;
template <class... ParamsAndClass>
using MonoSpawnableAsync = SpawnableDetail::For<SpawnableComponent, SpawnableFactoryAsync, ParamsAndClass...>;

// Offers T::Factory in a scope. What it makes stands under the given place and ends with the scope.
template <class T>
typename T::Factory& BindTemplate(Scope& scope, std::shared_ptr<const Template> from, SceneObject& place)
{
    return scope.Add<typename T::Factory>(scope, std::move(from), place);
}
template <class T> typename T::Factory& BindTemplateAsync(Scope& scope, std::string address, SceneObject& place)
{
    return scope.Add<typename T::Factory>(scope, std::move(address), place);
}
