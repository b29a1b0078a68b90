#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Services/Scope.h"
#include <algorithm>

SceneObject::SceneObject(Scope* scope, SceneObject* parent, SceneTree* tree)
    : MemoryOwner(scope ? &scope->Loop() : nullptr), _scope(scope), _parent(parent), _tree(tree)
{
    if (_scope) _scope->Hold();
    if (!_parent) return;
    _parent->_children.push_back(this);
    _isShown = false;
}

SceneObject::~SceneObject()
{
    while (!_components.empty()) _components.pop_back();
    if (_scope) _scope->Release();
}

Scope& SceneObject::In() const
{
    if (!_scope) throw std::logic_error(Name + " belongs to a template");
    return *_scope;
}

// ---- places ----

const Transform& SceneObject::FindWorld() const
{
    _world = (_parent ? _parent->World() : Transform()).With(_place, _rotation, _scale);
    _isMoved = false;
    return _world;
}

void SceneObject::Moved()
{
    if (_isMoved) return;
    _isMoved = true;
    for (SceneObject* child : _children) child->Moved();
}

void SceneObject::SetLocalPosition(Vector3 place)
{
    _place = place;
    Moved();
}

void SceneObject::SetLocalRotation(float degrees)
{
    _rotation = degrees;
    Moved();
}

void SceneObject::SetLocalScale(Vector3 scale)
{
    _scale = scale;
    Moved();
}

void SceneObject::SetPosition(Vector3 place) { SetLocalPosition(_parent ? _parent->World().Undo(place) : place); }

void SceneObject::SetRotation(float degrees)
{
    if (!_parent) return SetLocalRotation(degrees);
    float local = degrees - _parent->Rotation();
    SetLocalRotation(_parent->World().IsMirrored() ? -local : local);
}

void SceneObject::StandAt(const Transform& world)
{
    Vector3 outer = _parent->WorldScale();
    auto part = [](float whole, float by) { return by != 0 ? whole / by : whole; };
    SetLocalScale({part(world.Scale.X, outer.X), part(world.Scale.Y, outer.Y), part(world.Scale.Z, outer.Z)});
    SetRotation(world.Rotation);
    SetPosition(world.Place);
}

// ---- the tree ----

void SceneObject::NeedPlace(const std::string& child) const
{
    if (_isEnding || !Exists()) throw Gone("the place for " + child + " is gone");
}

void SceneObject::SetParent(SceneObject& parent, bool keepPlace)
{
    if (&parent == _parent) return;
    NeedPlace(Name);  // what is ending stays where it is
    parent.NeedPlace(Name);
    for (SceneObject* up = &parent; up; up = up->_parent)
        if (up == this) throw std::logic_error(Name + " cannot lie within itself");

    Transform before = World();
    if (_parent) std::erase(_parent->_children, this);
    _parent = &parent;
    _parent->_children.push_back(this);
    Moved();
    if (keepPlace) StandAt(before);
    EndWith(*_scope);  // no longer through the root of its copy
    TellParentChanged(keepPlace);
    if (_parent) Refresh(_parent->_isShown);
}

int SceneObject::Index() const
{
    if (!_parent) return 0;
    auto& all = _parent->_children;
    return int(std::find(all.begin(), all.end(), this) - all.begin());
}

void SceneObject::SetIndex(int index)
{
    if (!_parent) return;
    auto& all = _parent->_children;
    std::erase(all, this);
    all.insert(index < 0 || size_t(index) > all.size() ? all.end() : all.begin() + index, this);
    TellParentChanged(true);
}

void SceneObject::TellParentChanged(bool keptPlace)
{
    if (_tree) _tree->_isStale = true;
    for (size_t i = 0; i < _components.size(); ++i) _components[i]->TellParentChanged(keptPlace);
}

SceneObject* SceneObject::Child(std::string_view path) const
{
    const SceneObject* at = this;
    while (at && !path.empty())
    {
        size_t end = std::min(path.find('/'), path.size());
        auto& all = at->_children;
        auto found = std::find_if(
            all.begin(), all.end(), [&](SceneObject* child) { return child->Name == path.substr(0, end); });
        at = found == all.end() ? nullptr : *found;
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return const_cast<SceneObject*>(at);
}

// ---- showing and hiding: a hook may do it again, and the newest call wins ----

void SceneObject::SetActive(bool active)
{
    if (_isActive == active) return;
    _isActive = active;
    Refresh(!_parent || _parent->_isShown);
}

void SceneObject::Refresh(bool parentIsShown)
{
    bool shown = parentIsShown && _isActive && !_isAsleep && !_isEnding;
    if (shown == _isShown) return;
    _isShown = shown;
    if (shown)
    {
        Switch(true);
        for (size_t i = 0; _isShown && i < _children.size(); ++i) _children[i]->Refresh(true);
    }
    else
    {
        for (size_t i = _children.size(); !_isShown && i-- > 0;)
            if (i < _children.size()) _children[i]->Refresh(false);
        Switch(false);
    }
}

void SceneObject::Switch(bool on)
{
    for (size_t n = 0, count = _components.size(); n < count && _isShown == on; ++n)
        Turn(*_components[on ? n : count - 1 - n], on);
}

void SceneObject::Turn(Component& component, bool on)
{
    on = on && component._isEnabled && component._isCreated && !component._isRemoved;
    if (component._isOn == on || !component.Exists() || !_tree) return;
    component._isOn = on;
    _tree->_isStale = true;
    if (on && !component._isStarted) _tree->_hasUnstarted = true;
    component.Run(on ? &Component::OnEnabled : &Component::OnDisabled);
}

// ---- components ----

Component& SceneObject::Attach(const ComponentType& type)
{
    Building in(*this);
    auto component = type.New();
    component->_owner = this;
    component->_type = &type;
    return *_components.emplace_back(std::move(component));
}

Component& SceneObject::Add(const std::type_info& type)
{
    NeedPlace(TypeName(type));
    Component& added = Attach(In().Get<ComponentTypes>().Get(type));
    added._isCreated = true;
    added.Run(&Component::Created);
    Turn(added, _isShown);
    return added;
}

void SceneObject::Remove(Component& component)
{
    if (component._owner != this || component._isRemoved || _isEnding) return;
    component._isRemoved = true;
    EndComponent(component);
}

void SceneObject::EndComponent(Component& component)
{
    Turn(component, false);
    if (std::exchange(component._isCreated, false)) component.Run(&Component::Destroyed);
    End(component);
}

// ---- the end ----

void SceneObject::Destroy(double afterGameSeconds) { _tree->Mark(*this, afterGameSeconds); }

void SceneObject::DestroyNow()
{
    if (_isEnding) return;
    EndAll();
    if (_parent) std::erase(_parent->_children, this);
    _parent = nullptr;
}

void SceneObject::EndAll()
{
    _isEnding = true;  // no hook shows it again, ends it twice or adds to it
    Refresh(false);
    for (size_t i = _components.size(); i-- > 0;) _components[i]->Run(&Component::Ending);
    while (!_children.empty())
    {
        SceneObject* child = _children.back();
        if (!child->_isEnding) child->EndAll();
        std::erase(_children, child);
        child->_parent = nullptr;
    }
    for (size_t i = _components.size(); i-- > 0;) EndComponent(*_components[i]);
    _withScope.Disconnect();
    _use.Cancel();
    End(*this);
    _arguments.reset();
    Release();
}

void SceneObject::EndWith(Scope& scope)
{
    _withScope.Start(scope.Closing(), [this] { DestroyNow(); });
}

void SceneObject::Dispose()
{
    if (_isEnding || !Exists()) return;
    if (!_giveBack) Destroy();
    else std::exchange(_giveBack, [](SceneObject&) {})(*this);  // a second return does nothing
}
