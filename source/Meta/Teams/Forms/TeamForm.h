#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Teams/TeamRequests.h"
#include "Meta/Teams/Forms/TeamLogoSelectPage.h"
#include <optional>
#include <string>

class Button;
class ButtonedEnumeration;
class DynamicTexts;
class EmblemView;
class InputField;
class TeamData;
class TeamLogoSprites;
class Toast;

// The settings of a team, as they are entered for a new one and changed for the player's own.
class TeamForm : public Component
{
public:
    void Fill(const TeamData& team);
    std::optional<CreateTeamDTO> Read() const;  // none, with a toast, while the name is missing

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnChooseLogoClicked();
    void SelectLogo(std::string id);

    Ref<Button> _chooseLogo;
    Ref<InputField> _teamName, _description;
    Ref<ButtonedEnumeration> _teamType, _requiredLevel;
    Ref<EmblemView> _selectedLogo;

    Service<TeamLogoSprites> _teamLogos;
    Service<TeamLogoSelectPage::Factory> _logoSelectFactory;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;

    std::string _selectedLogoId;
};
