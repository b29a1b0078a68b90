#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class AvatarPanel;
class DynamicTexts;
class EmblemView;
class MyProfile;
class RankView;
class Scrivo;
class ShinyScrivo;
class TeamLogoSprites;
class UserHeader;

// Fills a row of a list with a player: name, avatar, team, place and score. A row's own class shares its object and
// decides what a tap does.
class PlayerRow : public Component
{
public:
    void SetPlayer(const UserHeader& player, int rank = 0, bool mayHaveMedal = true);  // rank 0: no place
    void SetScore(int score);

    const std::string& UserId() const { return _userId; }
    bool IsMine() const;

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowTeam(const UserHeader& player);

    Ref<ShinyScrivo> _txtName;
    Ref<AvatarPanel> _avatar;
    Ref<RankView> _rank;  // this and the rest are optional
    Ref<Scrivo> _txtTeamName, _txtScore;
    Ref<EmblemView> _imgTeamLogo;
    Service<MyProfile> _myProfile;
    Service<TeamLogoSprites> _teamLogos;
    Service<DynamicTexts> _texts;
    std::string _userId;
    bool _hasTeam = false;
};
