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

    Service<MyTeam> _myTeam;
    Service<TeamMembership> _membership;
    Service<IStorageSync> _sync;
    Service<TeamInfoDoor> _teamInfoDoor;
    Service<TeamLogoSprites> _teamLogos;
    Service<Topic<DoneTeamUpdate>> _teamUpdates;
};
