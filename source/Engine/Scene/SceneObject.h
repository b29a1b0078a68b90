#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Transform.h"
#include "Engine/Tasks/MemoryOwner.h"
#include <memory>
#include <vector>

class OwnedScope;
class SceneTree;

// A named place in the scene with components and children.
class SceneObject : public MemoryOwner
{
public:
    std::string Name, Tag;

    bool IsActiveSelf() const { return _isActive; }  // its own flag
    bool IsActive() const { return _isShown; }       // shown, with all its parents
    void SetActive(bool active);

    SceneObject* Parent() const { return _parent; }
    void SetParent(SceneObject& parent, bool keepPlace = false);  // keepPlace: its world position stays the same
    const std::vector<SceneObject*>& Children() const { return _children; }
    SceneObject* Child(std::string_view path) const;  // "Buttons/Play"; none when there is no such child
    int Index() const;                                // among its parent's children
    void SetIndex(int index);                         // -1: the last

    // In units; degrees about z. World places are remembered until something moves.
    Vector3 Position() const { return World().Place; }
    void SetPosition(Vector3 place);
    Vector3 LocalPosition() const { return _place; }
    void SetLocalPosition(Vector3 place);
    float Rotation() const { return World().Rotation; }
    void SetRotation(float degrees);
    float LocalRotation() const { return _rotation; }
    void SetLocalRotation(float degrees);
    Vector3 WorldScale() const { return World().Scale; }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalScale(Vector3 scale);
    void SetLocalScale(float all) { SetLocalScale({all, all, all}); }
    const Transform& World() const { return _isMoved ? FindWorld() : _world; }

    // The look-ups take classes and interfaces, begin with the object itself and see hidden ones too, depth first.
    template <class T> T& Get() const;  // throws when there is none
    template <class T> T& WithId(std::string_view id) const;
    template <class T> T* Find() const;
    template <class T> T* FindInChildren() const;
    template <class T> T* FindInParents() const;
    template <class T> std::vector<T*> All() const;
    template <class T> std::vector<T*> AllInChildren() const;

    template <class T> T& Add()
    {
        return static_cast<T&>(Add(typeid(T)));
    }  // like a copy: with its services, created, enabled
    void Remove(Component& component);
    const auto& Components() const { return _components; }  // removed ones are never active

    void Destroy(double afterGameSeconds = 0);  // at the end of the frame in which the time has passed
    void DestroyNow();                          // the hooks have run when this returns
    void Dispose();                             // back to its pool, else Destroy
    CancelToken Use() { return _use.Token(); }  // ends when it is given back or destroyed

    Scope& In() const override;  // where it was made; copy rows and dialogs into it

private:
    friend class Component;
    friend class PoolCore;
    friend class SceneTree;
    friend class Template;
    friend struct SceneReferences;

    SceneObject(Scope* scope, SceneObject* parent, SceneTree* tree);
    ~SceneObject() override;

    template <class T> void Collect(std::vector<T*>& found, bool withChildren) const;
    const Transform& FindWorld() const;
    void StandAt(const Transform& world);
    void Moved();
    void TellParentChanged(bool keptPlace);

    void NeedPlace(const std::string& child) const;  // throws Gone where nothing can be placed any more
    Component& Add(const std::type_info& type);
    Component& Attach(const ComponentType& type);
    void Refresh(bool parentIsShown);
    void Switch(bool on);
    void Turn(Component& component, bool on);
    void EndComponent(Component& component);
    void EndAll();
    void EndWith(Scope& scope);

    Vector3 _place, _scale{1, 1, 1};
    float _rotation = 0;
    mutable bool _isMoved = true;  // then so is everything below
    bool _isActive = true, _isShown = true, _isAsleep = false, _isEnding = false;
    mutable Transform _world;

    Scope* _scope;  // none in templates
    SceneObject* _parent;
    SceneTree* _tree;                    // none in templates
    SceneObject* _newestCopy = nullptr;  // in a template: the newest copy made of it
    std::vector<SceneObject*> _children;
    std::vector<std::unique_ptr<Component>> _components;  // removed ones stay: a task may run in them
    CancelSource _use;
    std::function<void(SceneObject&)> _giveBack;  // to its pool, while it is taken
    std::unique_ptr<OwnedScope> _arguments;       // of its copying
    CancelLink _withScope;
};

template <class T> T* SceneObject::Find() const
{
    for (auto& component : _components)
        if (T* found = dynamic_cast<T*>(component.get()); found && !component->_isRemoved) return found;
    return nullptr;
}

template <class T> T& SceneObject::Get() const
{
    if (T* found = Find<T>()) return *found;
    throw std::logic_error(Name + " has no " + TypeName(typeid(T)));
}

template <class T> T& SceneObject::WithId(std::string_view id) const
{
    for (auto& component : _components)
        if (component->_id == id && !component->_isRemoved)
            if (T* found = dynamic_cast<T*>(component.get())) return *found;
    throw std::logic_error(Name + " has no " + TypeName(typeid(T)) + "#" + std::string(id));
}

template <class T> T* SceneObject::FindInChildren() const
{
    if (T* found = Find<T>()) return found;
    for (SceneObject* child : _children)
        if (T* found = child->FindInChildren<T>()) return found;
    return nullptr;
}

template <class T> T* SceneObject::FindInParents() const
{
    for (const SceneObject* at = this; at; at = at->_parent)
        if (T* found = at->Find<T>()) return found;
    return nullptr;
}

template <class T> void SceneObject::Collect(std::vector<T*>& found, bool withChildren) const
{
    for (auto& component : _components)
        if (T* one = dynamic_cast<T*>(component.get()); one && !component->_isRemoved) found.push_back(one);
    if (withChildren)
        for (SceneObject* child : _children) child->Collect(found, true);
}

template <class T> std::vector<T*> SceneObject::All() const
{
    std::vector<T*> found;
    Collect(found, false);
    return found;
}

template <class T> std::vector<T*> SceneObject::AllInChildren() const
{
    std::vector<T*> found;
    Collect(found, true);
    return found;
}
