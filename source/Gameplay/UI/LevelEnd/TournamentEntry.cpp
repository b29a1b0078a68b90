#include "Gameplay/UI/LevelEnd/TournamentEntry.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void TournamentEntry::Mark()
{
    constexpr const char *IdKey = "Level_Tournament_Id", *UnknownId = "DummyId";
    UserProfile* profile = _profile.Profile();
    if (!profile || profile->FindMetaData(IdKey)) return;
    profile->AddMetaData(IdKey, UnknownId);
    profile->AddMetaData("Level_Tournament_EndTs", _period.GetEndTs(_time.UtcNowOffset()));
    _preferences.SetString(IdKey, UnknownId);
    _preferences.Save();
    _sync.Save(_profile).Forget();
}
