#include "Meta/Leaderboard/Leaderboard.h"

#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Leaderboard/LeaderboardPage.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"
#include "Meta/Leaderboard/PlayersLeaderboard.h"
#include "Meta/Leaderboard/TeamLeaderboardItem.h"
#include "Meta/Leaderboard/TeamsLeaderboard.h"

const Feature LeaderboardFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            types.Add<LeaderboardPage>();
            types.Add<LeaderboardPageItem>();
            types.Add<PlayersLeaderboard>();
            types.Add<TeamLeaderboardItem>();
            types.Add<TeamsLeaderboard>();
        },
};
