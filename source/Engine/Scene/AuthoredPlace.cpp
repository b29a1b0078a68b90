#include "Engine/Scene/AuthoredPlace.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/SceneObject.h"
#include <algorithm>

AuthoredPlace::AuthoredPlace(
    const SceneObject& object, const std::string& file, const Assets* assets, std::string_view component)
    : _object(object), _file(file), _assets(assets), _component(component)
{}

std::string AuthoredPlace::PlaceOf(std::string_view member) const
{
    std::vector<std::string> path;  // from the template's root
    for (const SceneObject* at = &_object; at->Parent(); at = at->Parent()) path.insert(path.begin(), at->Name);
    std::string file;
    if (_assets) file = FindFile(_file, _assets->ReadJson(_file.substr(0, _file.rfind('.'))), path, member);
    std::string place = file.empty() ? _file : file;
    if (!_object.Name.empty()) place += " " + _object.Name;
    return _component.empty() ? place : place + " " + std::string(_component);
}

// What an object says itself goes over its base.
std::string AuthoredPlace::FindFile(
    const std::string& file, const Json& object, Names path, std::string_view member) const
{
    if (path.empty() && IsSetIn(object, member)) return file;
    if (!path.empty())
        for (const Json& child : object["children"].Items())
        {
            if (NameOf(child) != path.front()) continue;
            if (std::string found = FindFile(file, child, path.subspan(1), member); !found.empty()) return found;
        }
    const std::string& base = object["base"].AsText();
    return base.empty() ? "" : FindFile(base + ".json", _assets->ReadJson(base), path, member);
}

bool AuthoredPlace::IsSetIn(const Json& object, std::string_view member) const
{
    if (_component.empty()) return member.empty() || object.Find(member);
    return std::ranges::any_of(object["components"].Items(), [&](const Json& component) {
        return component["type"].AsText() == _component && (member.empty() || component.Find(member));
    });
}

std::string AuthoredPlace::NameOf(const Json& object) const
{
    const std::string &name = object["name"].AsText(), &base = object["base"].AsText();
    return name.empty() && !base.empty() ? NameOf(_assets->ReadJson(base)) : name;
}
