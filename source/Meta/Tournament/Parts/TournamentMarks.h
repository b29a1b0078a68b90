#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Tournament/TournamentKeys.h"

#include <optional>
#include <string>

class IStorageSync;
class MyProfile;
class PlayerPrefsPro;
struct DoneUserUpdate;
struct IOnlineTime;

// What ties the player to the tournaments between two starts. Every change is saved. A service of the menu.
class TournamentMarks
{
public:
    int64_t Now() const;  // by the server's clock
    bool IsMe(const std::string& userId) const;

    bool ProfileHas(const std::string& key) const;
    std::optional<int64_t> ProfileTime(const std::string& key) const;
    std::optional<int64_t> ProfileStamp(const std::string& key) const;  // when something was done
    void SetProfileTime(const std::string& key, int64_t time);
    void RemoveFromProfile(const std::string& key);
    void Announce();  // has the widgets look at the marks again

    bool DeviceHas(const std::string& key) const;
    std::optional<int64_t> DeviceStamp(const std::string& key) const;
    int DeviceNumber(const std::string& key) const;  // 0 when it is missing
    void StampDevice(const std::string& key) { StampDevice(key, Now()); }
    void StampDevice(const std::string& key, int64_t time);  // nothing when it was stamped later
    void SetDeviceNumber(const std::string& key, int number);
    void RemoveFromDevice(const std::string& key);
    void RemoveFromDevice(const std::string& key, int64_t until);  // unless it was stamped later

private:
    std::optional<int64_t> UnlessAhead(std::optional<int64_t> stamp) const;

    Service<MyProfile> _profile;
    Service<PlayerPrefsPro> _preferences;
    Service<IStorageSync> _sync;
    Service<IOnlineTime> _time;
    Service<Topic<DoneUserUpdate>> _userUpdates;
};
