#include "Engine/Scene/References.h"

SceneReferences::Path SceneReferences::Read(const Json& json, Reading& reading)
{
    if (json.IsNull()) return {};
    auto* root = static_cast<SceneObject*>(reading.Context);
    if (!root) reading.Fail("only templates refer to objects");
    if (!json.IsText()) reading.Fail("the path of an object is needed");
    const std::string& text = json.AsText();
    size_t mark = std::min(text.find('#'), text.size());
    Path path{nullptr, mark < text.size() ? text.substr(mark + 1) : ""};
    for (; root && !path.Object; root = root->Parent()) path.Object = root->Child(text.substr(0, mark));
    if (!path.Object) reading.Fail("no object " + text.substr(0, mark));
    return path;
}

void SceneReferences::Miss(const Path& path, const std::type_info& type, Reading& reading)
{
    reading.Fail(path.Object->Name + " has no " + TypeName(type) + (path.Id.empty() ? "" : "#" + path.Id));
}
