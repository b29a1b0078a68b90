#pragma once
#include "Framework/Tournament/Leaderboard.h"
#include "Meta/Leaderboard/LeaderboardHandler.h"

class MyProfile;
class TabController;

// A ranking of the whole world or of the player's own location, as the location tabs say.
class LocationLeaderboard : public LeaderboardHandler
{
public:
    static constexpr char WorldTab[] = "World";

    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

protected:
    RequestRecordsDTO RequestFor(std::string boardId) const;

private:
    Ref<TabController> _locationTab;
    Service<MyProfile> _profile;
};
