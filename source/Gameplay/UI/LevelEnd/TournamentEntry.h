#pragma once
class IStorageSync;
class MyProfile;
class PlayerPrefsPro;
class TournamentTime;
struct IOnlineTime;

// Notes on the device that a win has entered the player into the level tournament, until the server names the real one.
class TournamentEntry
{
public:
    TournamentEntry(MyProfile& profile, TournamentTime& period, const IOnlineTime& time, PlayerPrefsPro& preferences,
        IStorageSync& sync)
        : _profile(profile), _period(period), _time(time), _preferences(preferences), _sync(sync)
    {}

    void Mark();  // nothing when the player is in one already

private:
    MyProfile& _profile;
    TournamentTime& _period;
    const IOnlineTime& _time;
    PlayerPrefsPro& _preferences;
    IStorageSync& _sync;
};
