#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Scene/SceneObject.h"

// A Ref in a template is authored as the path of its object from the template's root: "Buttons/Play", or "Body#Idle"
// when several components of one type are told apart; "" is the root itself. In a child with a base of its own the
// paths begin at that child, and then at what surrounds it. In a copy a Ref means the same place there.
struct SceneReferences
{
    struct Path
    {
        SceneObject* Object = nullptr;  // none when null is authored
        std::string Id;
    };
    static Path Read(const Json& json, Reading& reading);
    [[noreturn]] static void Miss(const Path& path, const std::type_info& type, Reading& reading);

    static SceneObject* NewestCopyOf(SceneObject& object) { return object._newestCopy; }
    static Component* NewestCopyOf(Component& component) { return component._newestCopy; }
};

template <class T> struct FieldRules<Ref<T>>
{
    static void Read(Ref<T>& to, const Json& json, Reading& reading, FieldRule)
    {
        SceneReferences::Path path = SceneReferences::Read(json, reading);
        to = {};
        if (!path.Object) return;
        if constexpr (std::same_as<T, SceneObject>) to = path.Object;
        else
        {
            for (T* found : path.Object->template All<T>())
                if (!to && (path.Id.empty() || dynamic_cast<Component&>(*found).Id() == path.Id)) to = found;
            if (!to) SceneReferences::Miss(path, typeid(T), reading);
        }
    }
    static void Write(const Ref<T>&, JsonWriter& writer, FieldRule) { writer.Null(); }
    static void Copy(Ref<T>& to, const Ref<T>& from, const Copying&)
    {
        T* old = from.Get();
        if constexpr (std::same_as<T, SceneObject>) to = old ? SceneReferences::NewestCopyOf(*old) : nullptr;
        else to = old ? dynamic_cast<T*>(SceneReferences::NewestCopyOf(dynamic_cast<Component&>(*old))) : nullptr;
    }
};
