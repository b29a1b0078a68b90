#pragma once
#include "Engine/Services/Service.h"
class IStorageSync;
class MyProfile;
class PlayerPrefsPro;
class TournamentTime;
struct IOnlineTime;

// Notes on the device that a win has entered the player into the level tournament, until the server names the real one.
class TournamentEntry
{
public:
    void Mark();  // nothing when the player is in one already

private:
    Service<MyProfile> _profile;
    Service<TournamentTime> _period;
    Service<const IOnlineTime> _time;
    Service<PlayerPrefsPro> _preferences;
    Service<IStorageSync> _sync;
};
