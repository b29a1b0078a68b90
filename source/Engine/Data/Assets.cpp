#include "Engine/Data/Assets.h"

std::shared_ptr<const void> Assets::Get(const std::string& address, const std::type_info& type, const Maker& usual)
{
    const Key key{address, type};
    const auto [place, isNew] = _loaded.try_emplace(key);
    std::shared_ptr<const void>& asset = place->second;  // stays in place while others are added
    if (asset) return asset;
    if (!isNew) throw BadData(address + ": refers to itself");
    try
    {
        auto maker = _makers.find(type);
        return asset = (maker == _makers.end() ? usual : maker->second)(address);
    }
    catch (...)
    {
        _loaded.erase(key);
        throw;
    }
}

void Assets::Trim()
{
    // An asset may have held others: go on until nothing more is let go.
    while (std::erase_if(_loaded, [](const auto& entry) { return entry.second && entry.second.use_count() == 1; })) {}
}

void Assets::Trim(const std::string& address)
{
    std::erase_if(_loaded, [&](const auto& entry) {
        return entry.first.first == address && entry.second && entry.second.use_count() == 1;
    });
}

Path Assets::FileOf(const std::string& address, std::string_view ending) const
{
    for (const Path& part : Path(address))
        if (part == ".." || part.is_absolute() || part.has_root_path()) throw BadData("this is no address: " + address);
    return _files.Packaged() / (address + std::string(ending));
}

bool Assets::Has(const std::string& address, std::string_view ending) const
{
    std::error_code missing;
    return std::filesystem::is_regular_file(FileOf(address, ending), missing);
}

std::vector<std::string> Assets::In(const std::string& folder, std::string_view ending) const
{
    std::vector<std::string> addresses;
    for (const FileInfo& file : _files.List(FileOf(folder, "")))
        if (std::string name = file.Place.filename(); name.ends_with(ending))
            addresses.push_back(folder + "/" + name.substr(0, name.size() - ending.size()));
    return addresses;
}

Bytes Assets::Read(const std::string& address, std::string_view ending) const
{
    auto bytes = _files.Read(FileOf(address, ending));
    if (!bytes) throw NoAsset("there is no asset " + address + std::string(ending));
    return std::move(*bytes);
}

Json Assets::ReadJson(const std::string& address) const
{
    return Json::Parse(Read(address, ".json"), address + ".json");
}
