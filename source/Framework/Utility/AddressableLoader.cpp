#include "Framework/Utility/AddressableLoader.h"
#include "Engine/Scene/Template.h"

SceneObject* AddressableLoader::InstantiateAsset(Scope& scope, SceneObject& parent) const
{
    return IsValid() ? &scope.Get<Assets>().Load<Template>(_path)->Copy(scope, parent) : nullptr;
}

SceneObject* AddressableLoader::InstantiateAsset(
    Scope& scope, SceneObject& parent, Vector3 position, float rotation) const
{
    SceneObject* object = InstantiateAsset(scope, parent);
    if (!object) return nullptr;
    object->SetPosition(position);
    object->SetRotation(rotation);
    return object;
}

void FieldRules<AddressableLoader>::Read(AddressableLoader& to, const Json& json, Reading& reading, FieldRule rule)
{
    std::string path;
    FieldRules<std::string>::Read(path, json, reading, rule);
    to = AddressableLoader(std::move(path));
}
