#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include <functional>

class DynamicTexts;
class SceneObject;
class Scrivo;
class TeamMember;

// A member on a team's info page. Adds the role and the helps given to the PlayerRow on the same object.
class TeamMemberRowView : public Component
{
public:
    void UpdateContent(const TeamMember& member, int rank, std::function<void()> clicked);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _role, _helps;
    Ref<SceneObject> _requestMark;  // on those who wait to be accepted

    Service<DynamicTexts> _texts;

    std::function<void()> _clicked;
};
