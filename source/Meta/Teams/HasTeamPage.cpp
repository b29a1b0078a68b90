#include "Meta/Teams/HasTeamPage.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Network/Response.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Teams/MyTeam.h"
#include "Meta/Teams/PlayerText.h"
#include "Meta/Teams/TeamMembership.h"
#include "Meta/Teams/TeamPage.h"
#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"

void HasTeamPage::Created()
{
    _teamUpdates->Subscribe(Life(), [this](const DoneTeamUpdate&) { UpdatePageUI(); });
    OnPress(*_teamInfoButton, [this] { return OpenTeamInfo(); });
}

void HasTeamPage::UpdatePageUI()
{
    const int requests = _membership->GetJoinRequests();
    _badgePanel->SetActive(requests > 0);
    _txtRequests->SetText(std::to_string(requests));
    if (!_myTeam->Team) return;
    _teamName->SetText(PlayerText::Name(_myTeam->Team->Name));
    _teamLogo->Show((*_teamLogos)[_myTeam->Team->Logo]);
}

Task<> HasTeamPage::OpenTeamInfo()
{
    constexpr double Soon = 0.3;  // seconds: the wait panel would only flash before an answer that comes sooner
    const Ref<TeamPage> tab = Owner().FindInParents<TeamPage>();
    const Task<Response> reading = _sync->OnlineGet(*_myTeam);
    const double soon = Owner().Loop().Time() + Soon;
    co_await WaitWhile([this, reading, soon] { return reading.IsPending() && Owner().Loop().Time() < soon; }, Life());
    if (reading.IsPending()) tab->SetActiveWaitPanel(true);
    const Response read = co_await reading;
    if (!tab) co_return;
    tab->SetActiveWaitPanel(false);

    if (!read.IsSuccessful()) tab->RecheckTeam();
    else if (_myTeam->HasTeam()) co_await _teamInfoDoor->Create(*_myTeam->Team);
    else tab->ReloadTeam();  // the player has lost the team without hearing of it
}

void HasTeamPage::Fields(FieldList& f) { f.FIELDS(_teamInfoButton, _teamLogo, _teamName, _txtRequests, _badgePanel); }
