#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Button;
class TabController;

// The team tab of a player without a team: tabs to join one, to search and to create one.
class NoTeamPage : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;
    Ref<Button> _join, _search, _create;
};
