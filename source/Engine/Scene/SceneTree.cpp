#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Engine/Services/Scope.h"

SceneTree::SceneTree(Scope& scope) : _root(new SceneObject(&scope, nullptr, this))
{
    _root->Name = "Root";
    _root->EndWith(scope);
    FrameLoop& loop = scope.Loop();
    loop.Every(FrameLoop::Hook::Start, Life(), [this] {
        List();
        Start();
    });
    loop.Every(FrameLoop::Hook::Update, Life(), [this] { Run(_updating, &Component::Update); });
    loop.Every(FrameLoop::Hook::LateUpdate, Life(), [this] { Run(_lateUpdating, &Component::LateUpdate); });
    loop.Every(FrameLoop::Hook::Settle, Life(), [this] { Settle(); });
}

SceneObject& SceneTree::Make(Scope& scope, SceneObject& parent, std::string name)
{
    scope.NeedLife();
    parent.NeedPlace(name);
    auto* object = new SceneObject(&scope, &parent, this);
    object->Name = std::move(name);
    object->_isShown = parent._isShown;
    object->EndWith(scope);
    return *object;
}

SceneObject* SceneTree::FindActive(SceneObject& from, std::string_view name)
{
    if (!from._isShown) return nullptr;
    if (from.Name == name) return &from;
    for (SceneObject* child : from._children)
        if (SceneObject* found = FindActive(*child, name)) return found;
    return nullptr;
}

void SceneTree::List()
{
    if (!_isStale) return;
    _isStale = false;
    _starting.clear();
    _updating.clear();
    _lateUpdating.clear();
    List(*_root);
}

void SceneTree::List(const SceneObject& object)
{
    if (!object._isShown) return;
    for (auto& component : object._components)
    {
        if (!component->_isOn) continue;
        if (!component->_isStarted) _starting.push_back(component.get());
        if (component->_type->Updates) _updating.push_back(component.get());
        if (component->_type->LateUpdates) _lateUpdating.push_back(component.get());
    }
    for (SceneObject* child : object._children) List(*child);
}

void SceneTree::Start()
{
    _hasUnstarted = false;
    for (Component* component : _starting)
        if (component->_isOn && !std::exchange(component->_isStarted, true)) component->Run(&Component::Started);
    _starting.clear();
}

void SceneTree::Run(const std::vector<Component*>& components, Component::Hook hook)
{
    for (Component* component : components)
        if (component->_isOn && component->_isStarted) component->Run(hook);
}

void SceneTree::Mark(SceneObject& object, double afterGameSeconds)
{
    if (afterGameSeconds <= 0) _marked.push_back(object);
    else _later.push_back({object, object.Loop().Time() + afterGameSeconds - FrameLoop::Slack});
}

void SceneTree::MarkExpired()
{
    std::erase_if(_later, [this](const Later& later) {
        bool isDue = !later.Object || later.Object->Loop().Time() >= later.End;
        if (isDue) _marked.push_back(later.Object);
        return isDue;
    });
}

void SceneTree::DestroyMarked()
{
    std::vector<Ref<SceneObject>> dying;
    dying.swap(_marked);
    for (auto& object : dying)
        if (object) object->DestroyNow();
}

// What was marked goes before anything new starts: the new may read what the old one left.
void SceneTree::Settle()
{
    MarkExpired();
    while (_hasUnstarted || !_marked.empty())
    {
        DestroyMarked();
        if (!_hasUnstarted) continue;
        List();
        Start();
    }
}
