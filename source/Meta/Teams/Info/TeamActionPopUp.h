#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Framework/Teams/TeamData.h"
#include <functional>
#include <optional>

class Button;
class DynamicTexts;
class SceneObject;

// The buttons beside a tapped member: the profile, and what the player's role allows. Any tap closes it.
class TeamActionPopUp : public Component
{
public:
    using Action = std::function<void(const TeamMember&)>;
    Action KickClicked, PromoteClicked, DemoteClicked, ViewProfileClicked;

    void Show(std::optional<TeamRole> myRole, const TeamMember& member, const SceneObject& row);
    void Close();

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetButton(Button& button, bool isOffered, const char* textKey);

    Ref<Button> _close, _kick, _promote, _demote, _viewProfile;
    Ref<SceneObject> _popUpTransform;

    Service<DynamicTexts> _texts;

    TeamMember _member;
};
