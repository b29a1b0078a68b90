#pragma once
#include "Engine/Data/Files.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/OrderedMap.h"

// Small values kept on the device: texts, whole numbers and fractions. A value keeps its kind; asked for as another
// kind it is absent. Save makes the changes lasting.
class Preferences
{
public:
    explicit Preferences(Files& files);

    bool Has(std::string_view key) const { return _values.contains(key); }
    template <class T> T Get(std::string_view key, T absent) const;  // std::string, int32_t or float
    void Set(const std::string& key, std::string value) { Put(key, std::move(value)); }
    void Set(const std::string& key, const char* value) { Put(key, value); }
    void Set(const std::string& key, int32_t value) { Put(key, value); }
    void Set(const std::string& key, float value) { Put(key, value); }
    void Delete(std::string_view key);
    void DeleteAll();
    void Save();

private:
    void Put(const std::string& key, Json value);
    bool Load(const Path& file);  // false when there is none
    void LoadPrevious();
    void KeepDamaged(const std::string& why);

    Files& _files;
    Path _file, _previous;  // as saved last, and as saved before that
    OrderedMap<std::string, Json> _values;
    bool _changed = false;
};

template <> std::string Preferences::Get(std::string_view key, std::string absent) const;
template <> int32_t Preferences::Get(std::string_view key, int32_t absent) const;
template <> float Preferences::Get(std::string_view key, float absent) const;
