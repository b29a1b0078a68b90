#include "Meta/Teams/Info/TeamActionPopUp.h"

#include "Common/Controls/PopUp.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Meta/Teams/TeamRoles.h"

void TeamActionPopUp::Created()
{
    auto runs = [this](Button& button, const Action& action) {
        button.AddListener(
            [this, &action] {
                Close();
                action(_member);
            },
            Life());
    };
    runs(*_kick, KickClicked);
    runs(*_promote, PromoteClicked);
    runs(*_demote, DemoteClicked);
    runs(*_viewProfile, ViewProfileClicked);
    _close->AddListener([this] { Close(); }, Life());
}

void TeamActionPopUp::Show(std::optional<TeamRole> myRole, const TeamMember& member, const SceneObject& row)
{
    _member = member;
    const MemberActions allowed = MemberActions::Of(myRole, member.Role);
    const bool isApplicant = member.Role == TeamRole::JoinRequest;
    SetButton(*_kick, allowed.Kick, isApplicant ? "DeclineJoinRequest" : "KickMember");
    SetButton(*_promote, allowed.Promote, isApplicant ? "AcceptJoinRequest" : "PromoteMember");
    SetButton(*_demote, allowed.Demote, "DemoteMember");
    _popUpTransform->SetPosition(row.Position());
    OpenPopUp(Owner());
}

void TeamActionPopUp::SetButton(Button& button, bool isOffered, const char* textKey)
{
    button.Owner().SetActive(isOffered);
    button.Owner().FindInChildren<Scrivo>()->SetText(_texts->GetText(textKey));
}

void TeamActionPopUp::Close() { ClosePopUp(Owner()); }

void TeamActionPopUp::Fields(FieldList& f)
{
    f.FIELDS(_close, _kick, _promote, _demote, _viewProfile, _popUpTransform);
}
