#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Base/Ref.h"
#include <functional>

class Button;

// Asks whether the player really wants to leave the team.
class LeaveTeamDialog : public AnimatedUIAsync<LeaveTeamDialog>
{
public:
    void SetCallback(std::function<void()> action);  // runs on "yes", while the dialog closes

    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnYes;
};
