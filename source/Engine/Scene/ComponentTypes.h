#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Services/Injection.h"
#include <map>
#include <typeindex>

// How one class of components is made and used.
struct ComponentType
{
    void Inject(Component& component, Scope& scope) const;  // calls every Init, base class first

    std::string Name;
    const ComponentType* Base = nullptr;
    std::unique_ptr<Component> (*Make)() = nullptr;  // none for abstract classes
    void (*Init)(Component&, Scope&) = nullptr;      // none when the class has none of its own
    bool Updates = true, LateUpdates = true;         // it overrides them
};

// The component classes that templates may name. Each room lists its own in one function.
class ComponentTypes
{
public:
    // The class, and the base whose Init comes first.
    template <class T, class Base = Component> void Add(std::string name = ShortTypeName(typeid(T)));

    const ComponentType& Get(std::string_view name) const;
    const ComponentType& Get(const std::type_info& type) const;

private:
    void Enter(const std::type_info& type, ComponentType description);

    std::map<std::string, ComponentType, std::less<>> _byName;
    std::map<std::type_index, const ComponentType*> _byType;
};

namespace ComponentDetail
{

// Finds a member named Init however it is declared: then the name is ambiguous here.
struct HasInit
{
    int Init;
};
template <class T> struct WithInit : T, HasInit
{};

template <class T> constexpr bool NamesInit()
{
    if constexpr (std::is_final_v<T>) return requires { &T::Init; };
    else return !requires { &WithInit<T>::Init; };
}

template <class T>
constexpr bool KeepsUpdate = requires { requires std::same_as<decltype(&T::Update), void (Component::*)()>; };
template <class T>
constexpr bool KeepsLateUpdate = requires { requires std::same_as<decltype(&T::LateUpdate), void (Component::*)()>; };

}  // namespace ComponentDetail

template <class T, class Base> void ComponentTypes::Add(std::string name)
{
    static_assert(std::derived_from<T, Base>);
    ComponentType type;
    type.Name = std::move(name);
    type.Updates = !ComponentDetail::KeepsUpdate<T>;
    type.LateUpdates = !ComponentDetail::KeepsLateUpdate<T>;
    if constexpr (!std::same_as<Base, Component>) type.Base = &Get(typeid(Base));
    if constexpr (std::default_initializable<T>) type.Make = [] { return std::unique_ptr<Component>(new T); };
    if constexpr (requires { &T::Init; })
    {
        using Init = InitOf<decltype(&T::Init)>;
        using Class = typename Init::Class;
        static_assert(
            std::same_as<Class, T> || std::derived_from<Base, Class>, "name the direct base, whose Init comes first");
        if constexpr (std::same_as<Class, T>)
            type.Init = [](Component& component, Scope& scope) { Init::Call(static_cast<T&>(component), scope); };
    }
    else static_assert(!ComponentDetail::NamesInit<T>(), "Init must be public, and there must be one only");
    Enter(typeid(T), std::move(type));
}
