#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Data/Assets.h"

class SceneObject;
class Scope;

// An asset named in authored data by its address, loaded when it is needed.
class AddressableLoader
{
public:
    AddressableLoader() = default;
    explicit AddressableLoader(std::string path) : _path(std::move(path)) {}

    const std::string& Path() const { return _path; }
    std::string Name() const { return _path.substr(_path.rfind('/') + 1); }  // the last part of the address
    bool IsValid() const { return !_path.empty(); }

    // None when the address is empty; throws when nothing is there.
    template <class T> std::shared_ptr<const T> GetAsset(Assets& assets) const
    {
        return IsValid() ? assets.Load<T>(_path) : nullptr;
    }

    // A copy of the template under the parent; with a position it stands there in the world, before it starts.
    SceneObject* InstantiateAsset(Scope& scope, SceneObject& parent) const;
    SceneObject* InstantiateAsset(Scope& scope, SceneObject& parent, Vector3 position, float rotation) const;

private:
    std::string _path;
};

template <> struct FieldRules<AddressableLoader>
{
    static void Read(AddressableLoader& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const AddressableLoader& value, JsonWriter& writer, FieldRule) { writer.Text(value.Path()); }
    static void Copy(AddressableLoader& to, const AddressableLoader& from, const Copying&) { to = from; }
};
