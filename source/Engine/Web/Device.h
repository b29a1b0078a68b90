#pragma once
#include "Engine/Data/Files.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"

class Web;

// The player followed a link that leads into the game.
struct LinkOpened
{
    std::string Address;
};

struct KeyboardChanged
{
    float Height = 0;  // pixels; 0: it is hidden
};

// What the program calls itself.
struct AppIdentity
{
    std::string Package, Version;
    void Fields(auto& f) { f("Package", Package)("Version", Version); }
};

// The device the game runs on, a service. A device is its data folder: two folders are two players.
class Device : public Object, public IStart
{
public:
    static constexpr const char* UnknownId = "n/a";

    // Whoever follows a link starts the program, perhaps a second time: then it leaves the link to the game that runs.
    static void HandOverLink(const Path& dataOfRunningGame, const std::string& link);

    Device(Files& files, const Web& web, Topic<PageRequested>& pages, AppIdentity app, std::string startLink = {});

    // Drawn once and kept in a file of its own. UnknownId when that file is damaged; throws while it cannot be written.
    // The id that was last in use takes the place of one whose file is gone.
    std::string Id(const std::string& last = {});
    const std::string& Version() const { return _app.Version; }
    const std::string& Package() const { return _app.Package; }
    bool IsOnline() const;
    void Open(std::string address);  // in the system's browser

    Topic<LinkOpened>
        Links;  // the link the game was started with arrives in the first frame, later ones within a second
    Topic<KeyboardChanged> Keyboard;

private:
    void Start() override;
    Task<> DeliverLinks();

    Files& _files;
    const Web& _web;
    Topic<PageRequested>& _pages;
    AppIdentity _app;
    std::string _startLink, _id;
};

// 122 bits that nobody can guess, as "8f14e45f-ceea-467f-a0e6-5b3c1d2e9a77".
std::string NewGuid();
