#include "Meta/Teams/Forms/EditTeamDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Network/ConnectionType.h"
#include "Common/Network/NetworkCaller.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Framework/Network/Response.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Teams/TeamRequests.h"
#include "Meta/Teams/Forms/TeamForm.h"
#include <optional>

void EditTeamDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_save, [this] { return OnSaveClick(); });
}

// Only now has the form set its own defaults.
void EditTeamDialog::Started()
{
    if (!_myTeam->HasTeam()) return CloseAnimated();
    _teamId = _myTeam->Team->Id;
    _form->Fill(*_myTeam->Team);
}

Task<> EditTeamDialog::OnSaveClick()
{
    const std::optional<CreateTeamDTO> form = _form->Read();
    if (!form) co_return;

    const UpdateTeamDTO update{_teamId, form->Logo, form->Name, form->Description, form->TeamType, form->RequiredLevel};
    const Response saved = co_await _networkCaller->Invoke(
        [&] { return _teamsApi->UpdateTeam(update); }, ConnectionType::ForceRetryCancel);
    if (!saved.IsSuccessful()) co_return;

    _doneTeamUpdate->Publish();
    _needLeaderboardUpdate->Publish();
    if (Exists()) CloseAnimated();
}

void EditTeamDialog::Fields(FieldList& f) { f.FIELDS(_form, _save); }
