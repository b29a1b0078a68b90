#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Data/OrderedMap.h"

// Several small assets in one file, bundles/NAME.json, by name.
struct Bundle
{
    OrderedMap<std::string, Json> Contents;
    void Fields(FieldList& f) { f.Rest(Contents); }
};

// An asset inside a bundle. The file is opened once and kept until the bundles are unloaded.
class BundleLoader
{
public:
    std::string name, bundleName, path;

    bool IsValid() const { return !bundleName.empty() && !name.empty(); }
    template <class T> std::shared_ptr<const T> GetAsset(Assets& assets) const
    {
        if (!IsValid()) return nullptr;
        auto bundle = assets.Load<Bundle>("bundles/" + bundleName);
        auto found = bundle->Contents.find(path);
        if (found == bundle->Contents.end()) return nullptr;
        auto asset = std::make_shared<T>();
        Reading reading("bundles/" + bundleName + ".json " + path, true);
        reading.Sources = &assets;
        FieldRules<T>::Read(*asset, found->second, reading, {});
        return asset;
    }
    static void UnloadBundles(Assets& assets) { assets.Trim(); }
    void Fields(FieldList& f) { f("name", name)("bundleName", bundleName)("path", path); }
};

// One picture of a sheet, a folder of them; without it what stands at the path itself.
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
