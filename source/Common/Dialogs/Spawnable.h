#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Pool.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"

// What a factory makes and its owner ends with Dispose, without knowing whether it came from a pool.
//
//     class BuyDialog : public MonoSpawnableAsync<BuyDialog>
//     {
//     public:
//         struct Params  // what it is opened with, if anything
//         {
//             std::string Item;
//         };
//
//     private:
//         const Params _params = Given();
//         Service<IBankApi> _bank;
//     };
//
//     BindTemplateAsync<BuyDialog>(scene, "dialogs/buy", place);
//     Ref<BuyDialog> dialog = co_await scene.Get<BuyDialog::Factory>().Create({.Item = "Bomb"});
class SpawnableComponent : public Component
{
public:
    virtual void Dispose()
    {
        if (Exists()) Owner().Dispose();
    }
    virtual void OnPoolDespawned() {}  // stop and forget; a pool calls OnPoolSpawned with what it is asked for
};

struct NoParams
{};

namespace SpawnableDetail
{

template <class T> struct ParamsOf : std::type_identity<NoParams>
{};
template <class T>
    requires requires { typename T::Params; }
struct ParamsOf<T> : std::type_identity<typename T::Params>
{};

template <class T, class Params> T& Copy(const Template& from, Scope& scope, SceneObject& place, Params params)
{
    if constexpr (std::same_as<Params, NoParams>) return from.Copy(scope, place).template Get<T>();
    else return from.Copy(scope, place, std::move(params)).template Get<T>();
}

}  // namespace SpawnableDetail

// Copies a template into the scope that the factory belongs to.
template <class T> class SpawnableFactory : public Object
{
public:
    using Params = typename SpawnableDetail::ParamsOf<T>::type;

    SpawnableFactory(Scope& scope, std::shared_ptr<const Template> from, SceneObject& place)
        : _scope(scope), _from(std::move(from)), _place(place)
    {}
    T& Create(Params params = NoParams()) const  // a class with Params needs them
    {
        return SpawnableDetail::Copy<T>(*_from, _scope, *_place, std::move(params));
    }

private:
    Scope& _scope;
    AssetRef<Template> _from;
    Ref<SceneObject> _place;
};

// A factory that loads its template only when it is asked for a copy.
template <class T> class SpawnableFactoryAsync : public Object
{
public:
    using Params = typename SpawnableDetail::ParamsOf<T>::type;

    SpawnableFactoryAsync(Scope& scope, std::string address, SceneObject& place)
        : _scope(scope), _address(std::move(address)), _place(place)
    {}
    Task<Ref<T>> Create(Params params = NoParams())  // a class with Params needs them
    {
        const auto from = _scope.Get<Assets>().Load<Template>(_address);
        co_return Ref<T>(SpawnableDetail::Copy<T>(*from, _scope, *_place, std::move(params)));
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
template <class T> struct SpawnableObjectFactory
{
    template <class... Params> std::unique_ptr<T> Create(Params&&... params) const
    {
        return std::make_unique<T>(std::forward<Params>(params)...);
    }
};

template <class T> class MonoSpawnable : public SpawnableComponent
{
public:
    using Factory = SpawnableFactory<T>;
};
template <class T> class MonoSpawnableAsync : public SpawnableComponent
{
public:
    using Factory = SpawnableFactoryAsync<T>;
};
template <class T> class Spawnable : public SpawnableObject
{
public:
    using Factory = SpawnableObjectFactory<T>;
};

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
