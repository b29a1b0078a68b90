#pragma once
#include "Engine/Scene/Component.h"
#include <functional>
#include <optional>

class AvatarPanel;
class Button;
class DynamicTexts;
class EmblemView;
class InfoPopup;
class LevelsData;
class Scrivo;
class ShinyScrivo;
class TeamLogoSprites;
class TimeUtility;
class UserHeader;

// What the player's own page and the profile of another have in common: who they are, their team, how far they have
// got.
class ProfileView : public Component
{
public:
    using Amounts = std::function<int(const std::string& id)>;

    void ShowPlayer(const UserHeader& player);
    void ShowTeam(const std::string& name, const std::string& logo);
    void ShowNoTeam();
    void ShowProgress(const Amounts& amountOf);
    Button& TeamButton() const { return *_btnViewTeam; }

    void Created() override;
    void Fields(FieldList& f) override;

private:
    std::string JoinMonth() const;  // "2023/04", in UTC; "---" when it is unknown
    void ShowPlayingSince();

    Ref<ShinyScrivo> _txtUserName;
    Ref<AvatarPanel> _userAvatar;
    Ref<EmblemView> _imgTeamLogo;
    Ref<Scrivo> _txtTeamName, _txtJoinDate, _txtLevel, _txtCrown;
    Ref<SceneObject> _crownPanel;  // past the last level
    Ref<Button> _btnViewTeam, _btnPlayingSince;
    Ref<InfoPopup> _infoPopup;

    Service<LevelsData> _levelsData;
    Service<DynamicTexts> _dynamicTexts;
    Service<TeamLogoSprites> _teamLogoSprites;
    Service<const TimeUtility> _timeUtility;

    int64_t _joinDate = 0;
};
