#pragma once
#include "Common/Menu/DialogFlows.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include <string>

class Button;
class EmblemView;
class SceneObject;
class Scrivo;
class TeamData;
class TeamLogoSprites;
class TeamMembership;
struct DoneTeamUpdate;

// A team in a list. The one that the player has asked to join says so on its button.
class TeamRowView : public Component
{
public:
    void UpdateContent(const TeamData& team, TaskAction clicked);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetItemUI();

    Ref<Scrivo> _name, _capacity;
    Ref<Button> _view, _btnPending;
    Ref<EmblemView> _logo;
    Ref<SceneObject> _closedMark;

    Service<TeamLogoSprites> _teamLogos;
    Service<TeamMembership> _membership;
    Service<Topic<DoneTeamUpdate>> _teamUpdates;

    std::string _teamId;
    TaskAction _clicked;
};
