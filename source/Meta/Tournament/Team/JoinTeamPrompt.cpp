#include "Meta/Tournament/Team/JoinTeamPrompt.h"

#include "Common/ShellMessages.h"

Task<> JoinTeamPrompt::Proceed()
{
    _switchTab->Publish({TeamTabIndex});
    co_return;
}
