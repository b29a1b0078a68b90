#include "Meta/Teams/Joining/LeaveTeamDialog.h"

#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"

void LeaveTeamDialog::SetCallback(std::function<void()> action)
{
    _btnYes->AddListener(
        [this, action = std::move(action)] {
            CloseAnimated();
            if (action) action();
        },
        Life());
}

void LeaveTeamDialog::Fields(FieldList& f) { f.FIELDS(_btnYes); }
