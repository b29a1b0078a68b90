#pragma once
#include "Engine/Scene/Component.h"

class EmblemView;
class MyTeam;
class Scrivo;
class SocialDialogs;
class TeamLogoSprites;
struct TeamLeaderboardRecord;

// A team in a ranking; a tap offers its page. Needs a RankView and a Button on the same object.
class TeamLeaderboardItem : public Component
{
public:
    virtual void SetItemData(const TeamLeaderboardRecord& data);

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    virtual bool MayHaveMedal(const TeamLeaderboardRecord&) const { return true; }

private:
    void OfferTeam();

    Ref<Scrivo> _txtTeamName, _txtScore, _txtCapacity;
    Ref<EmblemView> _imgAvatar;
    Service<SocialDialogs> _socialDialogs;
    Service<TeamLogoSprites> _teamLogoSprites;
    Service<MyTeam> _myTeam;
    std::string _teamId;
};
