#include "Meta/Tutorial/AccountTutorials.h"

#include "Framework/Storage/TutorialData.h"
#include "Framework/Sync/IStorageApi.h"

void AccountTutorial::Init(TutorialData& tutorialData, IStorageApi& storageApi, const MenuState& menuState)
{
    _tutorialData = &tutorialData;
    _storageApi = &storageApi;
    _menuState = &menuState;
}

bool AccountTutorial::CheckTutorial()
{
    return _menuState->*_isActive && !_tutorialData->IsTutorialPassed(_tutorialId);
}

void AccountTutorial::DisposeTutorial()
{
    if (ActiveTutorial)
    {
        _tutorialData->AddPassedTutorial(_tutorialId);
        _storageApi->Set(*_tutorialData, true).Forget();
    }
    MenuTutorial::DisposeTutorial();
}
