#include "Meta/Teams/Info/TeamMemberRowView.h"

#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Utility/AddCapped.h"
#include "Meta/Teams/TeamRoles.h"
#include "Meta/Widgets/PlayerRow.h"

void TeamMemberRowView::Created()
{
    Owner().Get<Button>().AddListener([this] { _clicked(); }, Life());
}

void TeamMemberRowView::UpdateContent(const TeamMember& member, int rank, std::function<void()> clicked)
{
    _clicked = std::move(clicked);
    auto& row = Owner().Get<PlayerRow>();
    row.SetPlayer(member, rank);
    row.SetScore(AddCapped(member.GetLevel(), 1));
    _role->SetText(_texts->GetText(TeamRoleKey(member.Role)));
    _helps->SetText(std::to_string(member.GetHelps()));
    _requestMark->SetActive(member.Role == TeamRole::JoinRequest);
}

void TeamMemberRowView::Fields(FieldList& f) { f.FIELDS(_role, _helps, _requestMark); }
