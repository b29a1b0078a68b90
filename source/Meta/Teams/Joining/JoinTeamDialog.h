#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Base/Ref.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"

class Button;
struct SwitchTabIndex;

// Leads a player without a team to the team tab.
class JoinTeamDialog : public AnimatedUIAsync<JoinTeamDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnTeamClicked();

    Ref<Button> _btnTeam;
    Service<Topic<SwitchTabIndex>> _switchTab;
};
