#pragma once
#include "Engine/Base/Need.h"
#include "Engine/Scene/Transform.h"
#include "Engine/Services/Scope.h"
#include <map>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

class SceneObject;
class Component;
class FieldList;

// ---- fields ----

struct BadAsset : std::runtime_error { using std::runtime_error::runtime_error; };
struct Reading { std::string Where; SceneObject* Root = nullptr; };

template <class T> void CopyField(T& to, const T& from);
template <class T> void ReadField(T& to, const Json& json, Reading& reading);

struct FieldType
{
    void (*Copy)(void* to, const void* from);
    void (*Read)(void* to, const Json& json, Reading& reading);
};
template <class T> constexpr FieldType FieldTypeOf{
    [](void* to, const void* from) { CopyField(*static_cast<T*>(to), *static_cast<const T*>(from)); },
    [](void* to, const Json& json, Reading& reading) { ReadField(*static_cast<T*>(to), json, reading); }};

// Every record, component and asset names its fields once.
class FieldList
{
public:
    struct Field { const char* Name; void* Value; const FieldType* Type; };
    template <class T> FieldList& operator()(const char* name, T& value)
    {
        All.push_back({name, &value, &FieldTypeOf<T>});
        return *this;
    }
    std::vector<Field> All;
};

// The methods that authored events may call by name, with one value at most.
class ActionList
{
public:
    struct Action { std::string Name; std::function<void(const Json& value)> Call; };
    explicit ActionList(Component& of) : _of(of) {}
    template <class C, class R> ActionList& operator()(const char* name, R (C::*method)())
    {
        All.push_back({name, [&of = _of, method](const Json&) { (void)(static_cast<C&>(of).*method)(); }});
        return *this;
    }
    template <class C, class R, class A> ActionList& operator()(const char* name, R (C::*method)(A))
    {
        All.push_back({name, [&of = _of, method](const Json& value) { (void)(static_cast<C&>(of).*method)(value.get<std::remove_cvref_t<A>>()); }});
        return *this;
    }
    std::vector<Action> All;
private:
    Component& _of;
};

template <class T> concept HasFields = requires(T& t, FieldList& f) { t.Fields(f); };

// ---- scene ----

class Component : public Object
{
public:
    SceneObject& Owner() const { return *_owner; }
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const { return _isOn; }                     // enabled, and shown in the hierarchy

    virtual void Created() {}                                   // once, inside the copy, after Init
    virtual void OnEnabled() {}
    virtual void Started() {}                                   // once, before the first Update or drawing
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisabled() {}
    virtual void ParentChanged(bool /*keptPlace*/) {}           // in the world; also when siblings change places
    virtual void Destroyed() {}                                 // once, when Created has run
    virtual void Fields(FieldList&) {}
    virtual void Actions(ActionList&) {}

private:
    friend class SceneObject;
    friend class SceneTree;
    friend class Template;
    SceneObject* _owner = nullptr;
    const struct ComponentType* _type = nullptr;
    std::string _id;                                            // tells several of one type apart
    bool _enabled = true, _isOn = false, _created = false, _started = false;
};

struct ComponentType
{
    std::string Name;
    const ComponentType* Base;
    std::unique_ptr<Component> (*Make)();
    void (*Init)(Component&, Scope&);                           // null when the class has none of its own
};

// The component classes a template may name. Each room lists its own.
class ComponentTypes
{
public:
    template <class T, class Base = Component> void Add(std::string name = ShortName(typeid(T)))
    {
        static_assert(std::derived_from<T, Base>);
#if !defined(__clang__)                                         // g++ can tell the direct base
        static_assert(std::same_as<typename std::tr2::direct_bases<T>::type::first::type, Base>, "name the direct base");
#endif
        const ComponentType* base = nullptr;
        if constexpr (!std::same_as<Base, Component>) base = &Get(ShortName(typeid(Base)));
        ComponentType type{name, base, nullptr, nullptr};
        if constexpr (std::default_initializable<T>) type.Make = [] { return std::unique_ptr<Component>(new T); };
        if constexpr (requires { &T::Init; })
        {
            using Init = InitOf<decltype(&T::Init)>;
            static_assert(std::same_as<typename Init::Class, T> || std::derived_from<Base, typename Init::Class>, "name the direct base");
            if constexpr (std::same_as<typename Init::Class, T>)
                type.Init = [](Component& component, Scope& scope) { Init::Call(static_cast<T&>(component), scope); };
        }
        if (!_types.emplace(name, type).second) throw std::logic_error("two components are named " + name);
    }
    const ComponentType& Get(const std::string& name) const
    {
        auto found = _types.find(name);
        if (found == _types.end()) throw std::runtime_error("unknown component " + name);
        return found->second;
    }
    static std::string ShortName(const std::type_info& type)
    {
        std::string name = TypeName(type);
        return name.substr(name.rfind(':') + 1);
    }
private:
    std::map<std::string, ComponentType> _types;
};

class SceneTree;

class SceneObject : public Home
{
public:
    std::string Name, Tag;

    // Places are in units, rotations in degrees about z. World places are remembered until something moves.
    Vector3 LocalPosition() const { return _place; }
    void SetLocalPosition(Vector3 place) { _place = place; Moved(); }
    float LocalRotation() const { return _rotation; }
    void SetLocalRotation(float degrees) { _rotation = degrees; Moved(); }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalScale(Vector3 scale) { _scale = scale; Moved(); }
    void SetLocalScale(float all) { SetLocalScale({all, all, all}); }
    Vector3 Position() const { return World().Place; }
    void SetPosition(Vector3 place) { SetLocalPosition(_parent ? _parent->World().Undo(place) : place); }
    float Rotation() const { return World().Rotation; }
    void SetRotation(float degrees);
    Vector3 WorldScale() const { return World().Scale; }
    const Transform& World() const
    {
        if (_moved)
        {
            _world = (_parent ? _parent->World() : Transform()).With(_place, _rotation, _scale);
            _moved = false;
        }
        return _world;
    }

    Scope& In() const override { return _scope; }
    SceneObject* Parent() const { return _parent; }
    const std::vector<SceneObject*>& Children() const { return _children; }
    bool IsActiveSelf() const { return _active; }
    bool IsActive() const { return _shown; }
    CancelToken Use() { return _use.Token(); }                  // ends when it goes back to its pool, or is destroyed

    void SetActive(bool active)
    {
        if (_active == active) return;
        _active = active;
        Refresh(!_parent || _parent->_shown);
    }
    void SetParent(SceneObject& parent, bool keepPlace = false)
    {
        NeedPlace(Name);                                        // what is ending stays where it is
        parent.NeedPlace(Name);
        Transform before = World();
        if (_parent) std::erase(_parent->_children, this);
        _parent = &parent;
        parent._children.push_back(this);
        Moved();
        if (keepPlace) StandAt(before);
        TellParentChanged(keepPlace);
        Refresh(parent._shown);
        if (!_ending) EndWith(_scope);                          // no longer through the root of its copy
    }

    template <class T> T* Find() const                          // first component that is a T, or has it as interface
    {
        for (auto& component : _components)
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T> T& Get() const
    {
        if (T* found = Find<T>()) return *found;
        throw std::logic_error(Name + " has no " + TypeName(typeid(T)));
    }

    // These begin with the object itself and see hidden ones too, depth first.
    template <class T> std::vector<T*> All() const
    {
        std::vector<T*> found;
        for (auto& component : _components)
            if (T* one = dynamic_cast<T*>(component.get())) found.push_back(one);
        return found;
    }
    template <class T> T* FindInChildren() const
    {
        if (T* found = Find<T>()) return found;
        for (SceneObject* child : _children)
            if (T* found = child->FindInChildren<T>()) return found;
        return nullptr;
    }
    template <class T> T* FindInParents() const
    {
        for (const SceneObject* at = this; at; at = at->_parent)
            if (T* found = at->Find<T>()) return found;
        return nullptr;
    }
    template <class T> std::vector<T*> AllInChildren() const
    {
        std::vector<T*> found = All<T>();
        for (SceneObject* child : _children)
            for (T* one : child->AllInChildren<T>()) found.push_back(one);
        return found;
    }
    SceneObject* Child(const std::string& path) const;          // "Buttons/Play"; none when there is no such child
    int Index() const;                                          // among its parent's children
    void SetIndex(int index);                                   // −1: the last
    void Remove(Component& component);

    template <class T> T& Add();                                // like a copy of one component

    template <class T> T& WithId(const std::string& id) const
    {
        for (auto& component : _components)
            if (component->_id == id)
                if (T* found = dynamic_cast<T*>(component.get())) return *found;
        throw std::logic_error(Name + " has no " + TypeName(typeid(T)) + "#" + id);
    }

    void Destroy(double afterGameSeconds = 0);                  // at the end of the frame in which the time has passed
    void DestroyNow();                                          // the hooks have run when this returns
    void Dispose();                                             // back to its pool, else Destroy

private:
    friend class SceneTree;
    friend class Template;
    template <class T> friend class Pool;
    friend class Component;
    friend struct Twin;

    SceneObject(Scope& scope, SceneObject* parent, SceneTree* tree) : Home(scope.Loop()), _scope(scope), _parent(parent), _tree(tree)
    {
        _scope.Hold();
        if (_parent) { _parent->_children.push_back(this); _shown = false; }
    }
    ~SceneObject()
    {
        while (!_components.empty()) _components.pop_back();
        _scope.Release();
    }

    void Moved()
    {
        if (_moved) return;                                     // then so are all below
        _moved = true;
        for (SceneObject* child : _children) child->Moved();
    }
    void StandAt(const Transform& world);
    void TellParentChanged(bool keptPlace)
    {
        for (size_t i = 0; i < _components.size(); ++i) Guard([&] { _components[i]->ParentChanged(keptPlace); });
    }

    void NeedPlace(const std::string& child) const
    {
        if (_ending || !Exists()) throw Gone("the place for " + child + " is gone");
    }

    // A hook may show or hide the object again: the newest wish holds.
    void Refresh(bool parentShown)
    {
        bool shown = parentShown && _active && !_asleep && !_ending;
        if (shown == _shown) return;
        _shown = shown;
        if (shown)
        {
            Switch(true);
            for (size_t i = 0; _shown && i < _children.size(); ++i) _children[i]->Refresh(true);
        }
        else
        {
            for (size_t i = _children.size(); !_shown && i-- > 0;) if (i < _children.size()) _children[i]->Refresh(false);
            Switch(false);
        }
    }
    void Switch(bool on)
    {
        for (size_t n = 0, count = _components.size(); n < count && _shown == on; ++n)
            Turn(*_components[on ? n : count - 1 - n], on);
    }
    void Turn(Component& component, bool on);
    template <class F> void Guard(F&& action)
    {
        try { action(); }
        catch (...) { Log::Exception(std::current_exception(), Name); }
    }
    void EndAll();
    void EndWith(Scope& scope) { _withScope.Start(scope.Closing(), [this] { DestroyNow(); }); }

    Vector3 _place, _scale{1, 1, 1};
    float _rotation = 0;
    mutable bool _moved = true;
    mutable Transform _world;

    Scope& _scope;
    SceneObject* _parent;
    SceneTree* _tree;
    std::vector<SceneObject*> _children;
    std::vector<std::unique_ptr<Component>> _components;
    CancelSource _use;
    std::function<void(SceneObject&)> _giveBack;
    SceneObject* _twin = nullptr;                               // the copy made of it, while copying
    bool _active = true, _shown = true, _asleep = false, _ending = false;
    OwnedScope _own;                                          // of its spawn arguments
    CancelLink _withScope;
};

inline void Component::SetEnabled(bool enabled)
{
    _enabled = enabled;
    _owner->Turn(*this, _owner->_shown);
}

class SceneTree : public Object
{
public:
    explicit SceneTree(Scope& scope) : _root(new SceneObject(scope, nullptr, this))
    {
        _root->EndWith(scope);
        _root->Name = "Root";
        FrameLoop& loop = scope.Loop();
        loop.Every(FrameLoop::Hook::Start, Life(), [this] { Walk(); Start(); });
        loop.Every(FrameLoop::Hook::Update, Life(), [this] { for (Component* c : _list) if (c->_isOn && c->_started) Call(*c, &Component::Update); });
        loop.Every(FrameLoop::Hook::LateUpdate, Life(), [this] { for (Component* c : _list) if (c->_isOn && c->_started) Call(*c, &Component::LateUpdate); });
        loop.Every(FrameLoop::Hook::Settle, Life(), [this] { Settle(); });
    }
    SceneObject& Root() { return *_root; }
    SceneObject* FindActive(const std::string& name) const { return FindActive(*_root, name); }
    template <class T> T* First() const { return _root->FindInChildren<T>(); }
    SceneObject& Make(Scope& scope, SceneObject& parent, std::string name)
    {
        parent.NeedPlace(name);
        auto* object = new SceneObject(scope, &parent, this);
        object->Name = std::move(name);
        object->_shown = parent._shown;
        object->EndWith(scope);
        return *object;
    }

private:
    friend class SceneObject;
    static SceneObject* FindActive(SceneObject& at, const std::string& name)
    {
        if (!at._shown) return nullptr;
        if (at.Name == name) return &at;
        for (SceneObject* child : at._children)
            if (SceneObject* found = FindActive(*child, name)) return found;
        return nullptr;
    }
    void Call(Component& component, void (Component::*hook)()) { component._owner->Guard([&] { (component.*hook)(); }); }
    void Walk() { _list.clear(); Collect(*_root); }
    void Collect(SceneObject& object)
    {
        if (!object._shown) return;
        for (auto& component : object._components) if (component->_isOn) _list.push_back(component.get());
        for (SceneObject* child : object._children) Collect(*child);
    }
    void Start()
    {
        _fresh = false;
        for (Component* c : _list)
            if (c->_isOn && !c->_started) { c->_started = true; Call(*c, &Component::Started); }
    }
    void EndDying()
    {
        for (auto& [object, end] : _later) if (object && object->Loop().Time() >= end) _dying.push_back(object);
        std::erase_if(_later, [](auto& later) { return !later.first || later.first->Loop().Time() >= later.second; });
        std::vector<Ref<SceneObject>> dying;
        dying.swap(_dying);
        for (auto& object : dying) if (object) object->DestroyNow();
    }

    // What was marked goes before anything new starts: the new may read what the old one left.
    void Settle()
    {
        EndDying();
        while (_fresh || !_dying.empty())
        {
            EndDying();
            if (_fresh) { Walk(); Start(); }
        }
    }

    SceneObject* _root;
    bool _fresh = false;                                        // a component waits for Started
    std::vector<Component*> _list;                              // of this frame; its memory stays until the frame's end
    std::vector<Ref<SceneObject>> _dying;
    std::vector<std::pair<Ref<SceneObject>, double>> _later;
};

inline void SceneObject::Turn(Component& component, bool on)
{
    on = on && component._enabled;
    if (component._isOn == on || !component.Exists()) return;
    component._isOn = on;
    if (on && !component._started) _tree->_fresh = true;
    Guard([&] { on ? component.OnEnabled() : component.OnDisabled(); });
}

inline void SceneObject::Destroy(double afterGameSeconds)
{
    if (afterGameSeconds <= 0) _tree->_dying.push_back(*this);
    else _tree->_later.push_back({*this, Loop().Time() + afterGameSeconds - 0.0005});
}

inline void SceneObject::SetRotation(float degrees)
{
    if (!_parent) return SetLocalRotation(degrees);
    float local = degrees - _parent->Rotation();
    SetLocalRotation(_parent->World().IsMirrored() ? -local : local);
}

inline void SceneObject::StandAt(const Transform& world)
{
    Vector3 outer = _parent ? _parent->WorldScale() : Vector3(1, 1, 1);
    auto part = [](float whole, float by) { return by != 0 ? whole / by : whole; };
    SetLocalScale({part(world.Scale.X, outer.X), part(world.Scale.Y, outer.Y), part(world.Scale.Z, outer.Z)});
    SetRotation(world.Rotation);
    SetPosition(world.Place);
}

inline int SceneObject::Index() const
{
    if (!_parent) return 0;
    auto& all = _parent->_children;
    return int(std::find(all.begin(), all.end(), this) - all.begin());
}

inline void SceneObject::SetIndex(int index)
{
    if (!_parent) return;
    auto& all = _parent->_children;
    std::erase(all, this);
    all.insert(index < 0 || size_t(index) > all.size() ? all.end() : all.begin() + index, this);
    TellParentChanged(true);
}

inline SceneObject* SceneObject::Child(const std::string& path) const
{
    const SceneObject* at = this;
    for (size_t start = 0; start < path.size() && at;)
    {
        size_t end = std::min(path.find('/', start), path.size());
        SceneObject* next = nullptr;
        for (SceneObject* child : at->_children)
            if (path.compare(start, end - start, child->Name) == 0) { next = child; break; }
        at = next;
        start = end + 1;
    }
    return const_cast<SceneObject*>(at);
}

inline void SceneObject::Remove(Component& component)
{
    if (&component.Owner() != this || !component.Exists()) return;
    Turn(component, false);
    if (std::exchange(component._created, false)) Guard([&] { component.Destroyed(); });
    End(component);
}

inline void SceneObject::DestroyNow()
{
    if (_ending) return;
    EndAll();
    if (_parent) std::erase(_parent->_children, this);
    _parent = nullptr;
}

inline void SceneObject::EndAll()
{
    _ending = true;                                             // no hook shows it again, ends it twice or adds to it
    Refresh(false);
    while (!_children.empty())
    {
        SceneObject* child = _children.back();
        if (!child->_ending) child->EndAll();
        std::erase(_children, child);
        child->_parent = nullptr;
    }
    for (size_t i = _components.size(); i-- > 0;)
    {
        Turn(*_components[i], false);                           // when its end came while it was being hidden
        if (_components[i]->_created) Guard([&] { _components[i]->Destroyed(); });
        End(*_components[i]);
    }
    _withScope.Disconnect();
    _use.Cancel();
    End(*this);
    _own.reset();
    Release();
}

inline void SceneObject::Dispose()
{
    if (_ending || !Exists()) return;
    if (!_giveBack) Destroy();
    else std::exchange(_giveBack, [](SceneObject&) {})(*this);  // a second return does nothing
}

// ---- copying and reading fields ----

struct Twin                                                     // what a reference inside the template means in the copy
{
    static SceneObject* Of(const SceneObject* object) { return object ? object->_twin : nullptr; }
    static size_t Place(const Component& component)
    {
        auto& all = component.Owner()._components;
        return std::find_if(all.begin(), all.end(), [&](auto& c) { return c.get() == &component; }) - all.begin();
    }
    static Component& At(SceneObject& object, size_t place) { return *object._components[place]; }
};

template <class T> struct IsRef : std::false_type {};
template <class T> struct IsRef<Ref<T>> : std::true_type { using Type = T; };
template <class T> struct IsVector : std::false_type {};
template <class T> struct IsVector<std::vector<T>> : std::true_type {};

template <class T> void CopyField(T& to, const T& from)
{
    if constexpr (IsRef<T>::value)
    {
        using Type = typename IsRef<T>::Type;
        Type* old = from.Get();
        if (!old) { to = {}; return; }
        if constexpr (std::derived_from<Type, SceneObject>)
        {
            SceneObject* twin = Twin::Of(old);
            to = twin ? Ref<Type>(*twin) : from;
        }
        else
        {
            auto& component = dynamic_cast<const Component&>(*old);
            SceneObject* twin = Twin::Of(&component.Owner());
            to = twin ? Ref<Type>(dynamic_cast<Type*>(&Twin::At(*twin, Twin::Place(component)))) : from;
        }
    }
    else if constexpr (IsVector<T>::value)
    {
        to.resize(from.size());
        for (size_t i = 0; i < from.size(); ++i) CopyField(to[i], from[i]);
    }
    else if constexpr (HasFields<T>)
    {
        FieldList a, b;
        to.Fields(a);
        const_cast<T&>(from).Fields(b);
        for (size_t i = 0; i < a.All.size(); ++i) a.All[i].Type->Copy(a.All[i].Value, b.All[i].Value);
    }
    else to = from;
}

inline SceneObject& FindPath(SceneObject& root, const std::string& path)
{
    SceneObject* at = &root;
    for (size_t start = 0; start < path.size();)
    {
        size_t end = std::min(path.find('/', start), path.size());
        std::string name = path.substr(start, end - start);
        SceneObject* next = nullptr;
        for (SceneObject* child : at->Children()) if (child->Name == name) { next = child; break; }
        if (!next) throw std::runtime_error("no object " + path);
        at = next;
        start = end + 1;
    }
    return *at;
}

template <class T> void ReadField(T& to, const Json& json, Reading& reading)
{
    if constexpr (IsRef<T>::value)
    {
        using Type = typename IsRef<T>::Type;
        std::string path = json.get<std::string>();
        size_t mark = std::min(path.find('#'), path.size());
        SceneObject& object = FindPath(*reading.Root, path.substr(0, mark));
        if constexpr (std::derived_from<Type, SceneObject>) to = object;
        else to = mark < path.size() ? object.WithId<Type>(path.substr(mark + 1)) : object.Get<Type>();
    }
    else if constexpr (IsVector<T>::value)
    {
        to.resize(json.size());
        for (size_t i = 0; i < json.size(); ++i) ReadField(to[i], json[i], reading);
    }
    else if constexpr (HasFields<T>)
    {
        FieldList list;
        to.Fields(list);
        for (auto& entry : json.items())
        {
            const std::string& key = entry.key();
            const Json& value = entry.value();
            auto field = std::find_if(list.All.begin(), list.All.end(), [&](auto& f) { return key == f.Name; });
            if (field == list.All.end()) throw BadAsset(reading.Where + ": unknown field " + key);
            Reading inner{reading.Where + "." + key, reading.Root};
            try { field->Type->Read(field->Value, value, inner); }
            catch (const BadAsset&) { throw; }
            catch (const std::exception& e) { throw BadAsset(inner.Where + ": " + e.what()); }
        }
    }
    else to = json.get<T>();
}
