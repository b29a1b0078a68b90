#pragma once

#include "Common/Menu/MenuState.h"
#include "Meta/Tutorial/MenuTutorial.h"

class InTeamTournamentTime;
class IStorageApi;
class TutorialData;
struct IOnlineTime;

// A tutorial that is due while its feature runs. Its mark is kept on the server, and follows the player's account.
class AccountTutorial : public MenuTutorial
{
public:
    void Init(TutorialData& tutorialData, IStorageApi& storageApi, const MenuState& menuState);

protected:
    AccountTutorial(const char* id, bool MenuState::*isActive) : _tutorialId(id), _isActive(isActive) {}

    bool CheckTutorial() override;

private:
    void DisposeTutorial() override;

    const char* _tutorialId;
    bool MenuState::*_isActive;
    TutorialData* _tutorialData = nullptr;
    IStorageApi* _storageApi = nullptr;
    const MenuState* _menuState = nullptr;
};

// While the widget only tells how the last chest has ended, there is none to fill: the lesson waits for the next.
class InTeamTournament_TLogic : public AccountTutorial
{
public:
    InTeamTournament_TLogic() : AccountTutorial("InTeamTournament_Tutorial", &MenuState::IsInTeamTournamentActive) {}
    void Init(const InTeamTournamentTime& calendar, const IOnlineTime& onlineTime);

private:
    bool CheckTutorial() override;

    const InTeamTournamentTime* _calendar = nullptr;
    const IOnlineTime* _onlineTime = nullptr;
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
