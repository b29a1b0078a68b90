#include "Engine/Data/Preferences.h"
#include "Engine/Base/Log.h"

Preferences::Preferences(Files& files)
    : _files(files), _file(files.Data() / "preferences.json"), _previous(files.Data() / "preferences.previous.json")
{
    try
    {
        // None is left of a run that found it damaged and was killed before its first save.
        if (!Load(_file)) LoadPrevious();
    }
    catch (const std::exception& error)
    {
        KeepDamaged(error.what());
        LoadPrevious();
    }
}

bool Preferences::Load(const Path& file)
{
    const auto text = _files.Read(file);
    if (!text) return false;
    Json stored = Json::Parse(*text);
    if (!stored.IsObject()) throw BadData("an object is needed");
    for (auto& [key, value] : stored.Members()) _values.insert_or_assign(std::move(key), std::move(value));
    return true;
}

void Preferences::LoadPrevious()
{
    try
    {
        Load(_previous);
        _changed = !_values.empty();
    }
    catch (const std::exception& error)
    {
        Log::Warning("Nor can those saved before: {0}", error.what());
    }
}

// What can be saved by hand is not lost.
void Preferences::KeepDamaged(const std::string& why)
{
    Path kept = _file;
    kept += ".damaged";
    std::error_code failed;
    for (int n = 2; std::filesystem::exists(kept, failed); ++n) (kept = _file) += ".damaged" + std::to_string(n);
    std::filesystem::rename(_file, kept, failed);
    Log::Warning(
        "The preferences cannot be read, and go back to those saved before, if any; the file is kept as {0}: {1}",
        kept.filename().string(), why);
}

template <> std::string Preferences::Get(std::string_view key, std::string absent) const
{
    auto found = _values.find(key);
    return found != _values.end() && found->second.IsText() ? found->second.AsText() : absent;
}

template <> int32_t Preferences::Get(std::string_view key, int32_t absent) const
{
    auto found = _values.find(key);
    if (found == _values.end() || found->second.Type() != Json::Kind::Whole) return absent;
    int64_t value = found->second.AsWhole();
    return value == int32_t(value) ? int32_t(value) : absent;
}

template <> float Preferences::Get(std::string_view key, float absent) const
{
    auto found = _values.find(key);
    return found != _values.end() && found->second.Type() == Json::Kind::Number ? float(found->second.AsNumber())
                                                                                : absent;
}

void Preferences::Put(const std::string& key, Json value)
{
    Json& stored = _values[key];
    if (stored == value) return;
    stored = std::as_const(value);  // a copy uses the old text's memory again; new ones would each hold a page
    _changed = true;
}

void Preferences::Delete(std::string_view key)
{
    if (_values.erase(key)) _changed = true;
}

void Preferences::DeleteAll()
{
    _changed = _changed || !_values.empty();
    _values.clear();
}

void Preferences::Save()
{
    if (!_changed) return;
    JsonWriter writer;
    writer.Begin('{');
    for (const auto& [key, value] : _values)
    {
        writer.Name(key);
        writer.Value(value);
    }
    writer.End('}');
    _files.KeepAs(_previous, _file);
    _files.Write(_file, writer.Take(), Files::Flush::Later);  // saved in the middle of play
    _changed = false;
}
