#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Data/OrderedMap.h"

// Several small assets in one file, bundles/NAME.json, by name.
struct Bundle
{
    OrderedMap<std::string, Json> Contents;
    void Fields(FieldList& f) { f.Rest(Contents); }
};

// An asset inside a bundle. The file is opened once and kept until it is unloaded.
class BundleLoader
{
public:
    std::string name, bundleName, path;

    bool IsValid() const { return !bundleName.empty() && !name.empty(); }
    template <class T> std::shared_ptr<const T> GetAsset(Assets& assets) const
    {
        if (!IsValid()) return nullptr;
        auto bundle = assets.Load<Bundle>(AddressOf(bundleName));
        auto found = bundle->Contents.find(path);
        if (found == bundle->Contents.end()) return nullptr;
        auto asset = std::make_shared<T>();
        Reading reading(AddressOf(bundleName) + ".json " + path, true);
        reading.Sources = &assets;
        FieldRules<T>::Read(*asset, found->second, reading, {});
        return asset;
    }
    static void UnloadBundles(Assets& assets) { assets.Trim(); }
    static void UnloadBundle(Assets& assets, const std::string& bundleName) { assets.Trim(AddressOf(bundleName)); }
    void Fields(FieldList& f) { f("name", name)("bundleName", bundleName)("path", path); }

private:
    static std::string AddressOf(const std::string& bundleName) { return "bundles/" + bundleName; }
};
