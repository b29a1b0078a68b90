#pragma once
#include "Engine/Scene/Scene.h"

// A tree of objects with components and fields, read once, copied many times.
class Template : public Object
{
public:
    Template(const std::string& address, const Json& json, const ComponentTypes& types, Scope& assets) : _root(new SceneObject(assets, nullptr, nullptr))
    {
        _root->_shown = false;
        _root->EndWith(assets);
        Build(*_root, json, types);
        Reading reading{address, _root};
        ReadFields(*_root, json, reading, address);
    }

    // Lays "over" on "base": objects and components of one name are merged field by field, new ones follow.
    static Json Merge(Json base, const Json& over)
    {
        for (auto& [key, value] : over.items())
        {
            if (key == "children" || key == "components")
                for (const Json& item : value)
                {
                    const char* id = key == "children" ? "name" : "type";
                    Json& list = base[key];
                    auto same = std::find_if(list.begin(), list.end(), [&](const Json& old) { return old.value(id, "") == item.value(id, ""); });
                    if (same == list.end()) list.push_back(item);
                    else *same = Merge(*same, item);
                }
            else base[key] = value;
        }
        return base;
    }

    // Components made and filled, injected, created, enabled: all inside this call.
    template <class... Args>
    SceneObject& Copy(Scope& scope, SceneObject& parent, Args... args) const
    {
        if (!scope.Exists()) throw Gone("the scope for " + _root->Name + " is gone");
        parent.NeedPlace(_root->Name);
        if constexpr (sizeof...(Args) == 0) return Finish(scope, parent, {});
        else
        {
            auto own = Scope::Open(scope);
            (own->template Add<Args>(std::move(args)), ...);
            Scope& in = *own;
            return Finish(in, parent, std::move(own));
        }
    }
    const SceneObject& Root() const { return *_root; }          // its fields can be read without any scene

private:
    friend class SceneObject;
    struct Pair { Component* Copy; const Component* From; };
    SceneObject& Finish(Scope& scope, SceneObject& parent, OwnedScope own) const
    {
        std::vector<Pair> made;
        SceneObject& copy = Clone(*_root, scope, parent, made);
        copy._own = std::move(own);
        copy.EndWith(scope);
        for (auto [to, from] : made) CopyFields(*to, *from);
        Forget(*_root);
        try { for (auto [component, from] : made) Inject(*component, component->_type, scope); }
        catch (...) { copy.DestroyNow(); throw; }
        for (Pair& pair : made) if (pair.Copy->Exists()) Create(*pair.Copy);
        if (copy.Exists()) { copy._asleep = false; copy.Refresh(parent._shown); }
        return copy;
    }
    static SceneObject& Clone(SceneObject& from, Scope& scope, SceneObject& parent, std::vector<Pair>& made)
    {
        auto* to = new SceneObject(scope, &parent, parent._tree);
        to->Name = from.Name;
        to->Tag = from.Tag;
        to->_place = from._place, to->_rotation = from._rotation, to->_scale = from._scale;
        to->_active = from._active;
        to->_asleep = from._parent == nullptr;
        from._twin = to;
        Home::Building in(to);
        for (auto& old : from._components)
        {
            made.push_back({&Attach(*to, *old->_type), old.get()});
            made.back().Copy->_id = old->_id;
        }
        for (SceneObject* child : from._children) Clone(*child, scope, *to, made);
        return *to;
    }
    static Component& Attach(SceneObject& object, const ComponentType& type)
    {
        if (!type.Make) throw std::runtime_error(type.Name + " is abstract");
        Home::Building in(&object);
        auto component = type.Make();
        component->_owner = &object;
        component->_type = &type;
        object._components.push_back(std::move(component));
        return *object._components.back();
    }
    static void CopyFields(Component& to, const Component& from)
    {
        FieldList a, b;
        to.Fields(a);
        const_cast<Component&>(from).Fields(b);
        for (size_t i = 0; i < a.All.size(); ++i) a.All[i].Type->Copy(a.All[i].Value, b.All[i].Value);
    }
    static void Inject(Component& component, const ComponentType* type, Scope& scope)
    {
        if (!type) return;
        Inject(component, type->Base, scope);
        if (!type->Init) return;
        try { type->Init(component, scope); }
        catch (const std::logic_error& e) { throw std::logic_error(type->Name + ": " + e.what()); }
    }
    static void Create(Component& component)
    {
        component._created = true;
        component.Owner().Guard([&] { component.Created(); });
    }
    static void Forget(SceneObject& object)
    {
        object._twin = nullptr;
        for (SceneObject* child : object._children) Forget(*child);
    }
    static void Build(SceneObject& object, const Json& json, const ComponentTypes& types)
    {
        object.Name = json.value("name", "");
        object.Tag = json.value("tag", "");
        object._active = json.value("active", true);
        auto vector = [&](const char* name, Vector3 v) 
        {
            Json at = json.value(name, Json::object());
            return Vector3(at.value("x", v.X), at.value("y", v.Y), at.value("z", v.Z));
        };
        object._place = vector("position", {});
        object._rotation = json.value("rotation", 0.0f);
        object._scale = vector("scale", {1, 1, 1});
        for (const Json& component : json.value("components", Json::array())) 
        {
            std::string type = component.at("type");
            size_t mark = std::min(type.find('#'), type.size());
            Attach(object, types.Get(type.substr(0, mark)))._id = mark < type.size() ? type.substr(mark + 1) : "";
        }
        for (const Json& child : json.value("children", Json::array()))
        {
            auto* made = new SceneObject(object._scope, &object, nullptr);
            Build(*made, child, types);
        }
    }
    static void ReadFields(SceneObject& object, const Json& json, Reading& reading, const std::string& where)
    {
        size_t place = 0;
        for (Json component : json.value("components", Json::array()))
        {
            Component& target = *object._components[place++];
            reading.Where = where + " " + object.Name + " " + component.at("type").get<std::string>();
            component.erase("type");
            ReadField(target, component, reading);
        }
        place = 0;
        for (const Json& child : json.value("children", Json::array())) ReadFields(*object._children[place++], child, reading, where);
    }

    SceneObject* _root;
};

template <class T> T& SceneObject::Add()
{
    NeedPlace(TypeName(typeid(T)));
    const ComponentType& type = _scope.Get<ComponentTypes>().Get(ComponentTypes::ShortName(typeid(T)));
    auto& added = static_cast<T&>(Template::Attach(*this, type));
    try { Template::Inject(added, &type, _scope); }
    catch (...) { _components.pop_back(); throw; }
    Template::Create(added);
    Turn(added, _shown);
    return added;
}
