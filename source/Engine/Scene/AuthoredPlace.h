#pragma once
#include "Engine/Data/Fields.h"
#include <span>

class SceneObject;

// Names the file, the object and the component of a template's member for errors. A template is read with its bases
// merged in, so the file that set the member is searched for once something is wrong.
class AuthoredPlace final : public Reading::Search
{
public:
    // Without a component it is a member of the object itself; without assets there is only one file.
    AuthoredPlace(
        const SceneObject& object, const std::string& file, const Assets* assets, std::string_view component = {});
    std::string PlaceOf(std::string_view member) const override;

private:
    using Names = std::span<const std::string>;
    std::string FindFile(const std::string& file, const Json& object, Names path, std::string_view member) const;
    bool IsSetIn(const Json& object, std::string_view member) const;
    std::string NameOf(const Json& object) const;

    const SceneObject& _object;
    const std::string& _file;
    const Assets* _assets;
    const std::string_view _component;
};
