#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"

class DynamicTexts;
class OfflineStorageSync;
class PlayerPrefsPro;
class Scope;
class Toast;

// Saves the player's choices every second, since phones give a game no time to say goodbye, and tells the player when
// the disk takes nothing any more. The game goes on in memory, and is saved as soon as there is room.
class ProgressKeeper : public Object, public IStart
{
public:
    explicit ProgressKeeper(Scope& project);
    void Start() override { Run().Forget(); }

private:
    Task<> Run();
    void Save();

    PlayerPrefsPro& _preferences;
    const OfflineStorageSync* _cache;  // none in an online build
    Toast& _toast;
    const DynamicTexts& _texts;
    int _failures = 0;  // in a row
};
