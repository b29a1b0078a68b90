#include "Meta/Tournament/Team/JoinTeamPrompt.h"

#include "Common/ShellMessages.h"

Task<> JoinTeamPrompt::Proceed()
{
    constexpr int TeamTab = 1;
    _switchTab->Publish({TeamTab});
    co_return;
}
