#pragma once

#include "Common/Menu/MenuState.h"
#include "Meta/Tutorial/MenuTutorial.h"

class IStorageApi;
class TutorialData;

// A tutorial that is due while its feature runs. Its mark is kept on the server, and follows the player's account.
class AccountTutorial : public MenuTutorial
{
public:
    void Init(TutorialData& tutorialData, IStorageApi& storageApi, const MenuState& menuState);

protected:
    AccountTutorial(const char* id, bool MenuState::*isActive) : _tutorialId(id), _isActive(isActive) {}

private:
    bool CheckTutorial() override;
    void DisposeTutorial() override;

    const char* _tutorialId;
    bool MenuState::*_isActive;
    TutorialData* _tutorialData = nullptr;
    IStorageApi* _storageApi = nullptr;
    const MenuState* _menuState = nullptr;
};

class InTeamTournament_TLogic : public AccountTutorial
{
public:
    InTeamTournament_TLogic() : AccountTutorial("InTeamTournament_Tutorial", &MenuState::IsInTeamTournamentActive) {}
};

class TeamTournament_TLogic : public AccountTutorial
{
public:
    TeamTournament_TLogic() : AccountTutorial("TeamsTournament_Tutorial", &MenuState::IsTeamsTournamentActive) {}
};

class ZestlePass_TLogic : public AccountTutorial
{
public:
    ZestlePass_TLogic() : AccountTutorial("ZestlePass_Tutorial", &MenuState::IsZestlePassActive) {}
};
