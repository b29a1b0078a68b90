#pragma once
#include "Engine/Scene/SceneObject.h"

// All scene objects, and their hooks in every frame. A service.
class SceneTree : public Object
{
public:
    explicit SceneTree(Scope& scope);

    SceneObject& Root() { return *_root; }
    SceneObject& Make(Scope& scope, SceneObject& parent, std::string name);  // an empty one
    SceneObject* FindActive(std::string_view name) const { return FindActive(*_root, name); }
    template <class T> T* First() const { return _root->FindInChildren<T>(); }

private:
    friend class SceneObject;
    static SceneObject* FindActive(SceneObject& from, std::string_view name);
    void Mark(SceneObject& object, double afterGameSeconds);

    void List();
    void List(const SceneObject& object);
    void Start();
    void Run(const std::vector<Component*>& components, Component::Hook hook);
    void Settle();
    void MarkExpired();
    void DestroyMarked();

    SceneObject* _root;
    bool _isStale = false;                                        // something was shown, hidden or moved since List
    bool _hasUnstarted = false;                                   // a component waits for Started
    std::vector<Component*> _starting, _updating, _lateUpdating;  // in tree order; memory is freed after Settle only

    std::vector<Ref<SceneObject>> _marked;  // marked for destruction
    struct Later
    {
        Ref<SceneObject> Object;
        double End;  // in game seconds
    };
    std::vector<Later> _later;
};
