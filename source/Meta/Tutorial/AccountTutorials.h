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
protected:
    AccountTutorial(const char* id, bool MenuState::*isActive) : _tutorialId(id), _isActive(isActive) {}

    bool CheckTutorial() override;

private:
    void MarkAsSeen() override;

    const char* _tutorialId;
    bool MenuState::*_isActive;
    Service<TutorialData> _tutorialData;
    Service<IStorageApi> _storageApi;
    Service<const MenuState> _menuState;
};

// While the widget only tells how the last chest has ended, there is none to fill: the lesson waits for the next.
class InTeamTournament_TLogic : public AccountTutorial
{
public:
    InTeamTournament_TLogic() : AccountTutorial("InTeamTournament_Tutorial", &MenuState::IsInTeamTournamentActive) {}

private:
    bool CheckTutorial() override;

    Service<const InTeamTournamentTime> _calendar;
    Service<const IOnlineTime> _onlineTime;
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
