#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class SceneObject;
class Scrivo;
struct TeamBadgeUpdate;

// The marks on the team's tab: a count of requests that wait for the player, and a green one when lives can be asked
// for.
class TeamBadge : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void Show(const TeamBadgeUpdate& update);

    Ref<SceneObject> _badgePanel, _greenBadgePanel;
    Ref<Scrivo> _txtNotifCount;
    Service<Topic<TeamBadgeUpdate>> _updates;
};
