#include "Meta/Widgets/PlayerRow.h"

#include "Common/Text/DynamicTexts.h"
#include "Common/Text/ShinyScrivo.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/RankView.h"

void PlayerRow::Created()
{
    if (!_txtTeamName) return;
    _txtTeamName->OnLanguageChanged.Subscribe(Life(), [this](const LanguageChanged&) {
        if (!_hasTeam) _txtTeamName->SetText(_texts->GetText("NoTeamTitle"));
    });
}

void PlayerRow::SetPlayer(const UserHeader& player, int rank, bool mayHaveMedal)
{
    _userId = player.Id;
    const AvatarData avatar = player.Avatar();
    ShinyScrivoExtension::SetText(*_txtName, player.GetDisplayName(), avatar);
    _avatar->SetPanel(avatar);
    if (_rank) _rank->Show(rank, IsMine(), mayHaveMedal);
    ShowTeam(player);
}

void PlayerRow::SetScore(int score)
{
    if (_txtScore) _txtScore->SetText(std::to_string(score));
}

bool PlayerRow::IsMine() const { return _myProfile->Profile() && _myProfile->Profile()->Id == _userId; }

void PlayerRow::ShowTeam(const UserHeader& player)
{
    const Json name = player.Metadata.Or("TeamName", Json()), logo = player.Metadata.Or("TeamAvatar", Json());
    _hasTeam = name.IsText();
    if (_txtTeamName) _txtTeamName->SetText(_hasTeam ? name.AsText() : _texts->GetText("NoTeamTitle"));
    if (_imgTeamLogo) _imgTeamLogo->Show(logo.IsText() ? (*_teamLogos)[logo.AsText()] : _teamLogos->GetNoTeamLogo());
}

void PlayerRow::Fields(FieldList& f) { f.FIELDS(_txtName, _avatar, _rank, _txtTeamName, _txtScore, _imgTeamLogo); }
