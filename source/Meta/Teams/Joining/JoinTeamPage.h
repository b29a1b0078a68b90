#pragma once
#include "Meta/Teams/Joining/TeamListPageBase.h"

// The teams that the server offers.
class JoinTeamPage : public TeamListPageBase
{
public:
    void OnEnabled() override;
};
