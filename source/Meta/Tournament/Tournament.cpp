#include "Meta/Tournament/Tournament.h"

#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Tournament/League/RoyalLeagueController.h"
#include "Meta/Tournament/League/RoyalLeagueLeaderboard.h"
#include "Meta/Tournament/League/RoyalLeagueLeaderboardPageItem.h"
#include "Meta/Tournament/Level/LevelTournamentController.h"
#include "Meta/Tournament/Level/TournamentLeaderboard.h"
#include "Meta/Tournament/Level/TournamentLeaderboardPageItem.h"
#include "Meta/Tournament/Parts/ClaimPanel.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/Parts/TournamentPrizes.h"
#include "Meta/Tournament/Parts/TournamentTimer.h"
#include "Meta/Tournament/Team/MemberRanking.h"
#include "Meta/Tournament/Team/MemberRankingItem.h"
#include "Meta/Tournament/TeamBattle/TeamBattleSchedule.h"
#include "Meta/Tournament/TeamBattle/TeamsTabHandler.h"
#include "Meta/Tournament/TeamBattle/TeamsTournamentController.h"
#include "Meta/Tournament/TeamBattle/TeamsTournamentTeamItem.h"
#include "Meta/Tournament/TeamChest/InTeamTournamentController.h"
#include "Meta/Tournament/TeamChest/TeamChestGift.h"
#include "Meta/Tournament/TeamChest/TeamChestProgress.h"
#include "Meta/Tournament/TeamChest/TeamChestSchedule.h"

static void AddSharedParts(ComponentTypes& types)
{
    types.Add<ClaimPanel>();
    types.Add<TournamentTimer>();
    types.Add<MemberRanking>();
    types.Add<MemberRankingItem>();
}

static void AddSoloTournaments(ComponentTypes& types)
{
    types.Add<JoinTournamentDialog>();
    types.Add<LevelTournamentController>();
    types.Add<LevelTournamentDialog>();
    types.Add<TournamentLeaderboard>();
    types.Add<TournamentLeaderboardPageItem>();
    types.Add<TournamentRewardDialog>();

    types.Add<RoyalLeagueController>();
    types.Add<RoyalLeagueDialog>();
    types.Add<RoyalLeagueLeaderboard>();
    types.Add<RoyalLeagueLeaderboardPageItem>();
}

static void AddTeamTournaments(ComponentTypes& types)
{
    types.Add<InTeamTournamentController>();
    types.Add<InTeamTournamentDialog>();
    types.Add<JoinTeamChestDialog>();
    types.Add<TeamChestGift>();
    types.Add<TeamChestJoinTeamDialog>();
    types.Add<TeamChestProgress>();

    types.Add<TeamBattleJoinTeamDialog>();
    types.Add<TeamsTabHandler>();
    types.Add<TeamsTournamentController>();
    types.Add<TeamsTournamentDialog>();
    types.Add<TeamsTournamentTeamItem>();
}

static void AddTournamentsToMenu(Scope& menu, SceneObject& dialogs)
{
    menu.Add<TournamentMarks>();
    menu.Add<TournamentPrizes>();
    menu.Add<TeamChestSchedule>();
    menu.Add<TeamBattleSchedule>();

    BindTemplateAsync<JoinTournamentDialog>(menu, "tournament/level/join", dialogs);
    BindTemplateAsync<LevelTournamentDialog>(menu, "tournament/level/dialog", dialogs);
    BindTemplateAsync<TournamentRewardDialog>(menu, "tournament/level/reward", dialogs);
    BindTemplateAsync<RoyalLeagueDialog>(menu, "tournament/league/dialog", dialogs);
    BindTemplateAsync<InTeamTournamentDialog>(menu, "tournament/team-chest/dialog", dialogs);
    BindTemplateAsync<JoinTeamChestDialog>(menu, "tournament/team-chest/introduction", dialogs);
    BindTemplateAsync<TeamChestJoinTeamDialog>(menu, "tournament/team-chest/join-team", dialogs);
    BindTemplateAsync<TeamsTournamentDialog>(menu, "tournament/team-battle/dialog", dialogs);
    BindTemplateAsync<TeamBattleJoinTeamDialog>(menu, "tournament/team-battle/join-team", dialogs);
}

const Feature TournamentFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            AddSharedParts(types);
            AddSoloTournaments(types);
            AddTeamTournaments(types);
        },
    .AddToMenu = AddTournamentsToMenu,
};
