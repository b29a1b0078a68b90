#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Data/AssetRef.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Files.h"
#include <map>
#include <typeindex>
#include <unordered_map>

struct NoAsset : BadData
{
    using BadData::BadData;
};

// What the game came with, by address: "pieces/box" is the file pieces/box.json of the assets folder. Each is read
// once and kept until nobody holds it and Trim is called. An asset with Loaded() or Unloaded() is told.
class Assets : public Object
{
public:
    explicit Assets(Files& files) : _files(files) {}

    template <class T> std::shared_ptr<const T> Load(const std::string& address);  // throws when missing or faulty
    template <class T> std::shared_ptr<const T> Find(const std::string& address);  // none when empty or unknown
    bool Has(const std::string& address, std::string_view ending = ".json") const;
    std::vector<std::string> In(const std::string& folder, std::string_view ending = ".json") const;  // by name
    void Trim();
    void Trim(const std::string& address);  // only this one

    // For assets that are more than their fields, such as pictures and templates.
    template <class T> void ReadWith(std::function<std::shared_ptr<const T>(const std::string& address)> read);
    Bytes Read(const std::string& address, std::string_view ending) const;
    Json ReadJson(const std::string& address) const;

private:
    using Maker = std::function<std::shared_ptr<const void>(const std::string& address)>;
    std::shared_ptr<const void> Get(const std::string& address, const std::type_info& type, const Maker& usual);
    template <class T> std::shared_ptr<const void> FromFields(const std::string& address);
    Path FileOf(const std::string& address, std::string_view ending) const;

    Files& _files;
    std::map<std::type_index, Maker> _makers;
    using Key = std::pair<std::string, std::type_index>;
    struct HashOfKey
    {
        size_t operator()(const Key& key) const { return std::hash<std::string>()(key.first) ^ key.second.hash_code(); }
    };
    std::unordered_map<Key, std::shared_ptr<const void>, HashOfKey> _loaded;  // null while it is read
};

template <class T> std::shared_ptr<const T> Assets::Load(const std::string& address)
{
    return std::static_pointer_cast<const T>(
        Get(address, typeid(T), [this](const std::string& at) { return FromFields<T>(at); }));
}

template <class T> std::shared_ptr<const T> Assets::Find(const std::string& address)
{
    try
    {
        return address.empty() ? nullptr : Load<T>(address);
    }
    catch (const NoAsset&)
    {
        return nullptr;
    }
}

template <class T> void Assets::ReadWith(std::function<std::shared_ptr<const T>(const std::string& address)> read)
{
    _makers[typeid(T)] = std::move(read);
}

template <class T> std::shared_ptr<const void> Assets::FromFields(const std::string& address)
{
    if constexpr (HasFields<T> && std::default_initializable<T>)
    {
        auto asset = std::make_unique<T>();
        Reading reading(address + ".json", true);
        reading.Sources = this;
        FieldRules<T>::Read(*asset, ReadJson(address), reading, {});
        if constexpr (requires(T& read) { read.Loaded(); }) asset->Loaded();
        return std::shared_ptr<const T>(asset.release(), [](const T* done) {
            std::unique_ptr<T> last(const_cast<T*>(done));
            if constexpr (requires(T& read) { read.Unloaded(); }) last->Unloaded();
        });
    }
    else throw std::logic_error("nothing reads assets of the type " + TypeName(typeid(T)));
}

// A member that refers to another asset is authored as its address.
template <class T> struct FieldRules<std::shared_ptr<const T>>
{
    static void Read(std::shared_ptr<const T>& to, const Json& json, Reading& reading, FieldRule)
    {
        if (!json.IsText() && !json.IsNull()) reading.Fail("the address of an asset is needed");
        if (!reading.Sources) reading.Fail("assets cannot be referred to from here");
        try
        {
            to = json.AsText().empty() ? nullptr : reading.Sources->template Load<T>(json.AsText());
        }
        catch (const std::exception& error)
        {
            reading.Fail(error.what());
        }
    }
    static void Write(const std::shared_ptr<const T>&, JsonWriter& writer, FieldRule)
    {
        writer.Null();
    }  // authored only
    static void Copy(std::shared_ptr<const T>& to, const std::shared_ptr<const T>& from, const Copying&) { to = from; }
};
template <class T> struct FieldRules<AssetRef<T>> : FieldRules<std::shared_ptr<const T>>
{};
