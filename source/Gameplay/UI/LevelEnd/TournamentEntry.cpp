#include "Gameplay/UI/LevelEnd/TournamentEntry.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Tournament/TournamentKeys.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void TournamentEntry::Mark()
{
    constexpr char UnknownId[] = "DummyId";
    UserProfile* profile = _profile->Profile();
    if (!profile || profile->FindMetaData(ProfileMark::LevelId)) return;
    profile->AddMetaData(ProfileMark::LevelId, UnknownId);
    profile->AddMetaData(ProfileMark::LevelEnd, _period->GetEndTs(_time->UtcNowOffset()));
    _preferences->SetString(DeviceMark::LevelJoined, UnknownId);
    _preferences->Save();
    _sync->Save(*_profile).Forget();
}
