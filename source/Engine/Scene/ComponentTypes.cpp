#include "Engine/Scene/ComponentTypes.h"

std::unique_ptr<Component> ComponentType::New() const
{
    try
    {
        return Make();
    }
    catch (const std::logic_error& error)
    {
        throw std::logic_error(Name + ": " + error.what());
    }
}

void ComponentTypes::Enter(const std::type_info& type, ComponentType description)
{
    std::string name = description.Name;
    auto [place, isNew] = _byName.emplace(name, std::move(description));
    if (!isNew) throw std::logic_error("two components are named " + name);
    _byType.emplace(type, &place->second);
}

const ComponentType& ComponentTypes::Get(std::string_view name) const
{
    auto found = _byName.find(name);
    if (found == _byName.end()) throw std::runtime_error("no component " + std::string(name));
    return found->second;
}

const ComponentType& ComponentTypes::Get(const std::type_info& type) const
{
    auto found = _byType.find(type);
    if (found == _byType.end()) throw std::logic_error(TypeName(type) + " is in no list of components");
    return *found->second;
}
