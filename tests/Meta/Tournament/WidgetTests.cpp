#include "App/TourPlayer.h"

TEST(TournamentWidgets, FollowTheWeekOfAGameThatIsNeverQuit)
{
    TourPlayer player("--wallet Level=30 --now 2024-05-04T12:00");  // a Saturday
    player.Does(R"(wait TeamsTournament
        absent TeamChest
        away +2d
        wait TeamChest
        absent TeamsTournament
        away +4d
        wait TeamsTournament
        absent TeamChest)");
}
