#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Base/Ref.h"
#include "Engine/Services/Topic.h"
#include <string>

class BaseBoard;
class TeamLogoSprites;

// Offers every team logo, the newest first, and closes with the choice.
class TeamLogoSelectPage : public AnimatedUIAsync<TeamLogoSelectPage>
{
public:
    Topic<std::string> LogoSelected;  // its id

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<BaseBoard> _items;
    Service<TeamLogoSprites> _teamLogos;
};
