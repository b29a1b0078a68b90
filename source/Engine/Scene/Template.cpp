#include "Engine/Scene/Template.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/AuthoredPlace.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Engine/Scene/MisspeltObjects.h"
#include <algorithm>
#include <utility>

// ---- laying one over another ----

namespace
{

void Replace(Json& base, Json over)
{
    for (auto& [name, value] : over.Members()) base[name] = std::move(value);
}

// The n-th of one name goes over the n-th of that name.
template <class Lay> void MergeLists(Json& base, Json over, std::string_view name, Lay lay)
{
    std::vector<bool> isTaken(base.Items().size());
    for (Json& item : over.Items())
    {
        const Json& wanted = std::as_const(item)[name];
        size_t place = 0;
        while (place < isTaken.size() && (isTaken[place] || std::as_const(base.Items()[place])[name] != wanted))
            ++place;
        if (place == isTaken.size()) base.Add(std::move(item));
        else
        {
            isTaken[place] = true;
            lay(base.Items()[place], std::move(item));
        }
    }
}

void MergeObjects(Json& base, Json over)
{
    for (auto& [name, value] : over.Members())
    {
        if (name == "children") MergeLists(base[name], std::move(value), "name", MergeObjects);
        else if (name == "components") MergeLists(base[name], std::move(value), "type", Replace);
        else base[name] = std::move(value);
    }
}

}  // namespace

Json Template::Merge(Json base, Json over)
{
    MergeObjects(base, std::move(over));
    return base;
}

namespace
{

// Lays objects over their bases. A dialog names the same few dozens of times: each is read and merged once.
class Bases
{
public:
    explicit Bases(const Assets& assets) : _assets(assets) {}

    Json Under(Json object, const std::string& file, int depth = 0) const
    {
        constexpr int MostBases = 50;
        const std::string base = std::as_const(object)["base"].AsText();
        if (depth > MostBases) throw BadData("a template is its own base: " + base);
        if (std::as_const(object)["children"].IsList())
            for (Json& child : object["children"].Items()) child = Under(std::move(child), file, depth + 1);
        if (base.empty()) return object;
        if (!_merged.contains(base))
        {
            if (!_assets.Has(base))
            {
                const std::string& name = std::as_const(object)["name"].AsText();
                throw BadData(file + (name.empty() ? "" : " " + name) + ".base: there is no " + base);
            }
            _merged.emplace(base, Under(_assets.ReadJson(base), base + ".json", depth + 1));
        }
        RefuseMisspeltObjects(_merged.at(base), object, file);
        return Template::Merge(_merged.at(base), std::move(object));
    }

private:
    const Assets& _assets;
    mutable std::map<std::string, Json> _merged;
};

}  // namespace

Json Template::WithBases(const Json& json, const Assets& assets) { return Bases(assets).Under(json, "a template"); }

void Template::ReadFrom(Assets& assets, const ComponentTypes& types)
{
    // The bases are an asset themselves, so that Trim lets them go.
    assets.ReadWith<Bases>([&assets](const std::string&) { return std::make_shared<const Bases>(assets); });
    assets.ReadWith<Template>([&assets, &types](const std::string& address) {
        const Json whole = assets.Load<Bases>("bases")->Under(assets.ReadJson(address), address + ".json");
        return std::make_shared<const Template>(address + ".json", whole, types, &assets);
    });
}

// ---- reading ----

struct Template::Source
{
    const std::string& File;
    const ComponentTypes& Types;
    Assets* Others;
};

Template::Template(const std::string& file, const Json& json, const ComponentTypes& types, Assets* assets)
    : _file(file), _root(new SceneObject(nullptr, nullptr, nullptr))
{
    try
    {
        const Source source{file, types, assets};
        Build(*_root, json, source);
        Fill(*_root, *_root, json, source);
    }
    catch (...)
    {
        Free(*_root);
        throw;
    }
}

Template::~Template() { Free(*_root); }

void Template::Free(SceneObject& object)
{
    for (SceneObject* child : object._children) Free(*child);
    object.Release();
}

void Template::Build(SceneObject& object, const Json& json, const Source& source)
{
    Json others;  // read below and in Fill
    FieldList fields;
    fields("base", others)("components", others)("children", others);
    fields("name", object.Name)("tag", object.Tag)("active", object._isActive);
    fields("position", object._place)("rotation", object._rotation)("scale", object._scale);
    const AuthoredPlace place(object, source.File, source.Others);
    Reading reading(place);
    fields.Read(json, reading);
    object._isShown = false;

    const Json &components = json["components"], &children = json["children"];
    if (!components.IsNull() && !components.IsList()) reading.Fail("components: a list is needed");
    if (!children.IsNull() && !children.IsList()) reading.Fail("children: a list is needed");
    for (const Json& component : components.Items())
    {
        const std::string& type = component["type"].AsText();
        size_t mark = std::min(type.find('#'), type.size());
        try
        {
            object.Attach(source.Types.Get(type.substr(0, mark)))._id = type.substr(std::min(mark + 1, type.size()));
        }
        catch (const std::exception& error)
        {
            Reading(AuthoredPlace(object, source.File, source.Others, type)).Fail(error.what());
        }
    }
    for (const Json& child : children.Items()) Build(*new SceneObject(nullptr, &object, nullptr), child, source);
}

// Runs after all objects are made, because a field may refer to any of them.
void Template::Fill(SceneObject& object, SceneObject& outer, const Json& json, const Source& source)
{
    SceneObject& root = json["base"].AsText().empty() ? outer : object;
    for (size_t i = 0; i < object._components.size(); ++i)
    {
        Component& component = *object._components[i];
        const Json& members = json["components"].Items()[i];
        const AuthoredPlace place(object, source.File, source.Others, members["type"].AsText());
        Reading reading(place, &root);
        reading.Sources = source.Others;
        Json type;
        FieldList fields;
        fields("type", type)("enabled", component._isEnabled);
        component.Fields(fields);
        fields.Read(members, reading);
    }
    for (size_t i = 0; i < object._children.size(); ++i)
        Fill(*object._children[i], root, json["children"].Items()[i], source);
}

// ---- copying ----

void Template::NeedPlace(const Scope& scope, const SceneObject& parent) const
{
    scope.NeedLife();
    parent.NeedPlace(_root->Name);
}

SceneObject& Template::CopyInto(Scope& scope, SceneObject& parent, OwnedScope arguments) const
{
    auto& copy = *new SceneObject(&scope, &parent, parent._tree);
    copy._isAsleep = true;  // nothing is shown before all of it is ready
    copy._arguments = std::make_unique<OwnedScope>(std::move(arguments));
    copy.EndWith(scope);

    Pairs made;
    try
    {
        Clone(*_root, copy, made);
        for (auto [to, from] : made) CopyFields(*to, *from);
        for (auto [component, from] : made)
            if (component->Exists()) component->Create(_file);
    }
    catch (...)
    {
        copy.DestroyNow();
        throw;
    }
    copy._isAsleep = false;
    if (copy.Exists()) copy.Refresh(copy._parent->_isShown);
    return copy;
}

void Template::Clone(SceneObject& from, SceneObject& to, Pairs& made)
{
    from._newestCopy = &to;
    to.Name = from.Name;
    to.Tag = from.Tag;
    to._place = from._place;
    to._rotation = from._rotation;
    to._scale = from._scale;
    to._isActive = from._isActive;
    for (auto& component : from._components)
    {
        Component& copy = to.Attach(*component->_type);
        copy._id = component->_id;
        copy._isEnabled = component->_isEnabled;
        component->_newestCopy = &copy;
        made.push_back({&copy, component.get()});
    }
    for (SceneObject* child : from._children) Clone(*child, *new SceneObject(to._scope, &to, to._tree), made);
}
