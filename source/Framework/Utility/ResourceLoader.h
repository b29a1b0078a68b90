#pragma once
#include "Engine/Data/Assets.h"

// The asset of a name in the folder at a path; when there is none, the asset at the path itself.
class ResourceLoader
{
public:
    std::string name, path;

    template <class T> std::shared_ptr<const T> GetAsset(Assets& assets) const
    {
        return GetAssetHandler<T>(assets, path);
    }
    template <class T>
    std::shared_ptr<const T> GetAsset(Assets& assets, std::string_view from, std::string_view to) const
    {
        std::string at = path;
        for (size_t i = 0; !from.empty() && (i = at.find(from, i)) != at.npos; i += to.size())
            at.replace(i, from.size(), to);
        return GetAssetHandler<T>(assets, at);
    }
    void Fields(FieldList& f) { f("name", name)("path", path); }

private:
    template <class T> std::shared_ptr<const T> GetAssetHandler(Assets& assets, const std::string& at) const
    {
        auto one = name.empty() ? nullptr : assets.Find<T>(at + "/" + name);
        return one ? one : assets.Find<T>(at);
    }
};
