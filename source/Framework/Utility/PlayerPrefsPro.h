#pragma once
#include "Engine/Data/Preferences.h"

// Whether this build talks to the development server; a service of the project's scope.
struct DevelopmentBuild
{
    bool Value = false;
};

// The features' way to the stored preferences. Development and release builds on one device never see each other's
// values: the former store theirs under keys that end in "-dev".
class PlayerPrefsPro
{
public:
    PlayerPrefsPro(Preferences& preferences, DevelopmentBuild build) : _preferences(preferences), _devBuild(build.Value)
    {}

    std::string GetKey(const std::string& key) const { return _devBuild ? key + "-dev" : key; }
    bool HasKey(const std::string& key) const { return _preferences.Has(GetKey(key)); }
    std::string GetString(const std::string& key, const std::string& absent = "") const
    {
        return _preferences.Get(GetKey(key), absent);
    }
    int32_t GetInt(const std::string& key, int32_t absent = 0) const { return _preferences.Get(GetKey(key), absent); }
    float GetFloat(const std::string& key, float absent = 0) const { return _preferences.Get(GetKey(key), absent); }
    void SetString(const std::string& key, const std::string& value) { _preferences.Set(GetKey(key), value); }
    void SetInt(const std::string& key, int32_t value) { _preferences.Set(GetKey(key), value); }
    void SetFloat(const std::string& key, float value) { _preferences.Set(GetKey(key), value); }
    void DeleteKey(const std::string& key) { _preferences.Delete(GetKey(key)); }
    void DeleteAll() { _preferences.DeleteAll(); }  // of both kinds of build
    Preferences& Shared() { return _preferences; }  // for values that both are to see; Save them here all the same

    // Never throws: a full disk must not cut short what a feature is doing. What was not saved is by the next call.
    bool Save();
    bool HasSaveFailed() const { return _hasSaveFailed; }  // the last time

    // What belongs together reaches the disk in one step: a queued request and its effect on the cached wallet, a price
    // and its goods. Until SaveFrame is called, later in the same frame, Save leaves everything to it.
    void HoldForFrame() { _waitsForFrame = true; }
    bool SaveFrame();

private:
    bool Write();

    Preferences& _preferences;
    bool _devBuild;
    bool _hasSaveFailed = false, _waitsForFrame = false;
};
