#include "Meta/Teams/Joining/TeamRowView.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Base/Format.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/TeamData.h"
#include "Meta/Teams/PlayerText.h"
#include "Meta/Teams/TeamMembership.h"
#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"

void TeamRowView::Created()
{
    _teamUpdates->Subscribe(Life(), [this](const DoneTeamUpdate&) { SetItemUI(); });
    for (Button* button : {&*_view, &*_btnPending}) OnPress(*button, [this] { return _clicked(); });
}

void TeamRowView::UpdateContent(const TeamData& team, TaskAction clicked)
{
    _teamId = team.Id;
    _clicked = std::move(clicked);
    _name->SetText(PlayerText::Name(team.Name));
    _capacity->SetText(Format("{0}/{1}", team.MemberCount, team.MaximumMembers));
    _logo->Show((*_teamLogos)[team.Logo]);
    _closedMark->SetActive(team.Type == TeamType::Closed);
    SetItemUI();
}

void TeamRowView::SetItemUI()
{
    const bool isPending = _membership->HasAskedToJoin(_teamId);
    _view->Owner().SetActive(!isPending);
    _btnPending->Owner().SetActive(isPending);
}

void TeamRowView::Fields(FieldList& f) { f.FIELDS(_name, _capacity, _view, _btnPending, _logo, _closedMark); }
