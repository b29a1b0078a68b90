#include "Meta/Tournament/Parts/TournamentMarks.h"

#include "Common/Menu/StoredTime.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"

int64_t TournamentMarks::Now() const { return _time->UtcNowOffset(); }

bool TournamentMarks::IsMe(const std::string& userId) const
{
    return _profile->Profile() && _profile->Profile()->Id == userId;
}

bool TournamentMarks::ProfileHas(const std::string& key) const
{
    return _profile->Profile() && _profile->Profile()->FindMetaData(key);
}

std::optional<int64_t> TournamentMarks::ProfileTime(const std::string& key) const { return StoredTime(*_profile, key); }

std::optional<int64_t> TournamentMarks::ProfileStamp(const std::string& key) const
{
    return UnlessAhead(ProfileTime(key));
}

// What was done before the clock was set back must not count for every period until then.
std::optional<int64_t> TournamentMarks::UnlessAhead(std::optional<int64_t> stamp) const
{
    return stamp && *stamp <= Now() + IOnlineTime::Tolerance ? stamp : std::nullopt;
}

void TournamentMarks::SetProfileTime(const std::string& key, int64_t time)
{
    if (!_profile->Profile()) return;
    _profile->Profile()->AddMetaData(key, time);
    _sync->Save(*_profile).Forget();
}

void TournamentMarks::RemoveFromProfile(const std::string& key)
{
    if (_profile->Profile() && _profile->Profile()->Metadata.Remove(key)) _sync->Save(*_profile).Forget();
}

void TournamentMarks::Announce() { _userUpdates->Publish(); }

bool TournamentMarks::DeviceHas(const std::string& key) const { return _preferences->HasKey(key); }

std::optional<int64_t> TournamentMarks::DeviceStamp(const std::string& key) const
{
    return UnlessAhead(StoredTime(*_preferences, key));
}

int TournamentMarks::DeviceNumber(const std::string& key) const { return _preferences->GetInt(key); }

void TournamentMarks::StampDevice(const std::string& key, int64_t time)
{
    if (DeviceStamp(key).value_or(time) > time) return;
    _preferences->SetString(key, std::to_string(time));
    _preferences->Save();
}

void TournamentMarks::SetDeviceNumber(const std::string& key, int number)
{
    if (DeviceHas(key) && DeviceNumber(key) == number) return;
    _preferences->SetInt(key, number);
    _preferences->Save();
}

void TournamentMarks::RemoveFromDevice(const std::string& key)
{
    _preferences->DeleteKey(key);
    _preferences->Save();
}

void TournamentMarks::RemoveFromDevice(const std::string& key, int64_t until)
{
    if (DeviceStamp(key).value_or(0) <= until) RemoveFromDevice(key);
}
