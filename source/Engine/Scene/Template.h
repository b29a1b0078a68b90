#pragma once
#include "Engine/Scene/Scene.h"

class Assets;
class Json;

// A tree of objects with components and fields, read once and copied many times. Copies outlive it.
class Template
{
public:
    Template(const std::string& file, const Json& json, const ComponentTypes& types, Assets* assets = nullptr);
    Template(const Template&) = delete;
    ~Template();

    // Lays one template's text over another's: children of one name and components of one type are merged field by
    // field, new ones follow, everything else replaces.
    static Json Merge(Json base, Json over);

    static Json WithBases(const Json& json, const Assets& assets);  // with every "base" in it merged in

    // Lets assets be loaded as templates. An object anywhere in one may name a "base" of its own, which it is laid
    // over. Paths inside that object begin at it; what is not found there is looked for further out.
    static void ReadFrom(Assets& assets, const ComponentTypes& types);

    // Made, filled, created and enabled, all inside this call. The arguments are found before the services of the
    // scope, also by whatever is later copied into the copy's own scope.
    template <class... Args> SceneObject& Copy(Scope& scope, SceneObject& parent, Args... args) const;

    const SceneObject& Root() const { return *_root; }  // readable without a copy

private:
    using Pairs = std::vector<std::pair<Component*, const Component*>>;  // each copy with what it was made from

    struct Source;
    void Build(SceneObject& object, const Json& json, const Source& source);
    void Fill(SceneObject& object, SceneObject& root, const Json& json, const Source& source);
    static void Free(SceneObject& object);

    void NeedPlace(const Scope& scope, const SceneObject& parent) const;
    SceneObject& CopyInto(Scope& scope, SceneObject& parent, OwnedScope arguments) const;
    static void Clone(SceneObject& from, SceneObject& to, Pairs& made);

    const std::string _file;
    SceneObject* _root;
};

template <class... Args> SceneObject& Template::Copy(Scope& scope, SceneObject& parent, Args... args) const
{
    static_assert((std::is_class_v<Args> && ...), "give a plain value a type of its own: it is found by its type");
    NeedPlace(scope, parent);
    if constexpr (sizeof...(Args) == 0) return CopyInto(scope, parent, {});
    else
    {
        OwnedScope arguments = Scope::Open(scope);
        (arguments->template Add<Args>(std::move(args)), ...);
        Scope& inner = *arguments;
        return CopyInto(inner, parent, std::move(arguments));
    }
}
