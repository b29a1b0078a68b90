#include "Meta/Teams/Forms/TeamForm.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Bump.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/InputField.h"
#include "Framework/Teams/TeamData.h"
#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/ButtonedEnumeration.h"

void TeamForm::Created()
{
    OnPress(*_chooseLogo, [this] { return OnChooseLogoClicked(); });
    SelectLogo(_teamLogos->Logos.back().Id);
}

void TeamForm::Fill(const TeamData& team)
{
    _teamName->Set(team.Name);
    _description->Set(team.Description);
    _requiredLevel->UpdateCurrentValueWithoutSound(team.GetRequiredLevel());
    _teamType->UpdateCurrentValueWithoutSound(int(team.Type));
    SelectLogo(team.Logo);
}

std::optional<CreateTeamDTO> TeamForm::Read() const
{
    if (_teamName->Value().empty())
    {
        _toast->Show(_texts->GetText("TeamNameRequired"));
        return std::nullopt;
    }
    return CreateTeamDTO{.Logo = _selectedLogoId,
        .Name = _teamName->Value(),
        .Description = _description->Value(),
        .TeamType = TeamType(_teamType->CurrentValue()),
        .RequiredLevel = _requiredLevel->CurrentValue()};
}

Task<> TeamForm::OnChooseLogoClicked()
{
    const Ref<TeamLogoSelectPage> page = co_await _logoSelectFactory->Create();
    page->LogoSelected.Subscribe(Life(), [this](const std::string& id) {
        SelectLogo(id);
        Bump::Play(_selectedLogo->Owner());
    });
}

void TeamForm::SelectLogo(std::string id)
{
    _selectedLogoId = std::move(id);
    _selectedLogo->Show((*_teamLogos)[_selectedLogoId]);
}

void TeamForm::Fields(FieldList& f)
{
    f.FIELDS(_chooseLogo, _teamName, _description, _teamType, _requiredLevel, _selectedLogo);
}
