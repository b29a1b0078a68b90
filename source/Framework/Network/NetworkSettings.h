#pragma once
#include <string>

// Which game server the game talks to, and how: assets/settings/network.json. A service of the project's scope.
struct NetworkSettings
{
    std::string Address = "127.0.0.1";
    int Port = 0;
    std::string Key;               // the server's; it admits the game to the sign-in
    bool Log = false;              // a line for every request
    bool IsDevelopServer = false;  // preferences and caches are kept apart from those of a release
    bool OfflineFirst = false;     // changes count at once and are sent later

    void Fields(auto& f)
    {
        f("Address", Address)("Port", Port)("Key", Key)("Log", Log);
        f("IsDevelopServer", IsDevelopServer)("OfflineFirst", OfflineFirst);
    }
};

// Whether this is an offline-first build. Whether there is a network is another question: Web::IsUnplugged. A service
// of the project's scope.
struct IsOffline
{
    bool Value = false;
    operator bool() const { return Value; }
};
