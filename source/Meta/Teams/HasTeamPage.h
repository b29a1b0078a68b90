#pragma once
#include "Common/Menu/Doors.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"

class Button;
class EmblemView;
class IStorageSync;
class MyTeam;
class SceneObject;
class Scrivo;
class TeamLogoSprites;
class TeamMembership;
struct DoneTeamUpdate;

// The team tab of a member: the team's name and logo above its chat, and the way to its info page.
class HasTeamPage : public Component
{
public:
    void Init(MyTeam& myTeam, TeamMembership& membership, IStorageSync& sync, TeamInfoDoor& teamInfoDoor,
        TeamLogoSprites& teamLogos, Topic<DoneTeamUpdate>& teamUpdates);
    void Created() override;
    void OnEnabled() override { UpdatePageUI(); }
    void Fields(FieldList& f) override;

private:
    void UpdatePageUI();
    Task<> OpenTeamInfo();

    Ref<Button> _teamInfoButton;
    Ref<EmblemView> _teamLogo;
    Ref<Scrivo> _teamName, _txtRequests;
    Ref<SceneObject> _badgePanel;

    MyTeam* _myTeam = nullptr;
    TeamMembership* _membership = nullptr;
    IStorageSync* _sync = nullptr;
    TeamInfoDoor* _teamInfoDoor = nullptr;
    TeamLogoSprites* _teamLogos = nullptr;
};
