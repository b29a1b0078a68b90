#pragma once
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"

class DynamicTexts;
class OfflineStorageSync;
class PlayerPrefsPro;
class Toast;

// Saves the player's choices every second, since phones give a game no time to say goodbye, and tells the player when
// the disk takes nothing any more. The game goes on in memory, and is saved as soon as there is room.
class ProgressKeeper : public Object, public IStart
{
public:
    ProgressKeeper();
    void Start() override { Run().Forget(); }

private:
    Task<> Run();
    void Save();

    Service<PlayerPrefsPro> _preferences;
    OptionalService<const OfflineStorageSync> _cache;  // none in an online build
    Service<Toast> _toast;
    Service<const DynamicTexts> _texts;
    Service<Topic<AppPaused>> _paused;
    Service<Topic<AppQuitting>> _quitting;
    int _failures = 0;  // in a row
};
