#pragma once
#include "Common/Controls/TabController.h"

// The friends' part of the rankings tab. It always opens on their ranking.
class FriendListHandler : public Component
{
public:
    void OnEnabled() override { _friendTab->ActivateItem("FriendsList"); }
    void Fields(FieldList& f) override { f.FIELDS(_friendTab); }

private:
    Ref<TabController> _friendTab;
};
