#pragma once
#include "Engine/Base/Errors.h"
#include "Engine/Scene/Component.h"
#include <map>
#include <typeindex>

// How one class of components is made and used.
struct ComponentType
{
    std::unique_ptr<Component> New() const;  // says which class misses a service

    std::string Name;
    std::unique_ptr<Component> (*Make)() = nullptr;
    bool Updates = true, LateUpdates = true;  // it overrides them
};

// The component classes that templates may name. Each room lists its own in one function.
class ComponentTypes
{
public:
    template <class T> void Add(std::string name = ShortTypeName(typeid(T)));

    const ComponentType& Get(std::string_view name) const;
    const ComponentType& Get(const std::type_info& type) const;

private:
    void Enter(const std::type_info& type, ComponentType description);

    std::map<std::string, ComponentType, std::less<>> _byName;
    std::map<std::type_index, const ComponentType*> _byType;
};

namespace ComponentDetail
{

template <class T>
constexpr bool KeepsUpdate = requires { requires std::same_as<decltype(&T::Update), void (Component::*)()>; };
template <class T>
constexpr bool KeepsLateUpdate = requires { requires std::same_as<decltype(&T::LateUpdate), void (Component::*)()>; };

}  // namespace ComponentDetail

template <class T> void ComponentTypes::Add(std::string name)
{
    static_assert(std::derived_from<T, Component> && std::default_initializable<T>, "only what a template can name");
    ComponentType type;
    type.Name = std::move(name);
    type.Updates = !ComponentDetail::KeepsUpdate<T>;
    type.LateUpdates = !ComponentDetail::KeepsLateUpdate<T>;
    type.Make = [] { return std::unique_ptr<Component>(new T); };
    Enter(typeid(T), std::move(type));
}
