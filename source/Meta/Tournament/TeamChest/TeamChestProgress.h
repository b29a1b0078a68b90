#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Tournament/TournamentAnswers.h"

class InTeamTournamentDef;
class ProgressBar;
class TeamChestGift;
class TournamentMarks;

// The bar of the team's score with its three chests. It grows by what the team has scored since the player last looked.
class TeamChestProgress : public Component
{
public:
    Task<bool> Play(InTeamTournamentDTO tournament);  // true when a reached chest is still closed
    bool IsAnyReady() const;
    Task<bool> OpenReachedChests();  // one after another; false when the server did not open one

    void Fields(FieldList& f) override;

private:
    void PlaceChests(const std::vector<int32_t>& steps, const std::vector<bool>& opened);
    void Show(int score, int maximum);

    Ref<ProgressBar> _bar;
    std::vector<Ref<TeamChestGift>> _gifts;
    Motion _growing;
    Service<InTeamTournamentDef> _tournamentDef;
    Service<TournamentMarks> _marks;
};
