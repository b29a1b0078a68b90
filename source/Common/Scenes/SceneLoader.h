#pragma once
#include "Engine/Services/Scope.h"
#include <map>

// The scenes by their address. Each lives in a scope of its own, and its objects with it.
class SceneLoader : public Object
{
public:
    using Compose = std::function<void(Scope& scene)>;

    explicit SceneLoader(Scope& project) : _project(project) {}
    void Add(std::string address, Compose compose) { _known[std::move(address)] = std::move(compose); }

    enum class Mode : uint8_t { Single, Additive };  // Single: in place of all others
    void Load(const std::string& address, Mode mode);
    void Unload(const std::string& address) { _loaded.erase(address); }
    bool IsLoaded(const std::string& address) const { return _loaded.contains(address); }

private:
    Scope& _project;
    std::map<std::string, Compose> _known;
    std::map<std::string, OwnedScope> _loaded;
};
