#include "Meta/Tutorial/AccountTutorials.h"

#include "Framework/Storage/TutorialData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Tournament/TournamentTimes.h"

bool AccountTutorial::CheckTutorial()
{
    return _menuState->*_isActive && !_tutorialData->IsTutorialPassed(_tutorialId);
}

void AccountTutorial::MarkAsSeen()
{
    if (_tutorialData->IsTutorialPassed(_tutorialId)) return;
    _tutorialData->AddPassedTutorial(_tutorialId);
    _storageApi->Set(*_tutorialData, true).Forget();
}

bool InTeamTournament_TLogic::CheckTutorial()
{
    const int64_t now = _onlineTime->UtcNowOffset();
    return now < _calendar->GetCurrentTournamentEndTs(now) && AccountTutorial::CheckTutorial();
}
