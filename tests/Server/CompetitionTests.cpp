/*
 * Plays rankings, level tournaments, leagues, team chests and team battles through the server's
 * procedures and checks ranks, payouts and refusals. Time stands in Now, which the tests move by
 * hand: they enter a period with Win, pass its end, then ask or claim. Expected coins include the
 * 1000 that a new player owns, so 1300 means a prize of 300. Claims are often repeated on purpose,
 * because a second one must leave the sums as they are.
 */
#include "Framework/Friends/FriendList.h"
#include "Framework/Prize/PendingPrizeDTO.h"
#include "Framework/Tournament/TournamentAnswers.h"
#include "Framework/Tournament/TournamentKeys.h"
#include "Server/ServerWorld.h"
#include <algorithm>

struct Competition : ServerWorld
{
    void Win(const Player& player, const char* counter, int amount)
    {
        // Each win gets a second of its own, so that equal scores still have an order: who reached
        // the score first ranks higher.
        ++Now;
        Call(player, "records_add", Items({{counter, amount}}));
    }
    // A win that has waited in the queue of a game without a network.
    void WinBelated(const Player& player, int stars, int64_t madeAt)
    {
        WebRequest win = CallOf(player, "records_add", Items({{"Star", stars}}));
        // The sum gives two wins sent at the same Now different ids as long as their times differ;
        // with equal ids they could pass for one request sent twice. Now itself stays as it is,
        // unlike in Win.
        win.SetHeader("X-Request-Id", std::to_string(Now + madeAt));
        win.SetHeader("X-Request-Time", std::to_string(madeAt));
        EXPECT_EQ(Send(win).Status, 200);
    }
    static int RankOf(const Player& player, const std::optional<LeaderboardRecordsDTO>& page)
    {
        // The page must hold a value and a list. A player who is not on it gets 0, which would
        // pass a check for a rank of at most 10, so such a check needs a lower bound beside it.
        for (const LeaderboardRecord& record : *page->Records)
            if (record.UserData.Id == player.Id) return record.Rank;
        return 0;
    }
    // When it ends, and what the team has scored.
    template <class Tournament> std::pair<int64_t, int> StandingIn(const Player& player, const char* procedure)
    {
        const auto tournament = Get<Tournament>(player, procedure);
        return {tournament.EndTs, tournament.Score};
    }
    void StartWithSamples()
    {
        // The setting has to be in place before Start, which brings up the server with it.
        Settings.HasSampleWorld = true;
        Start();
    }
};

TEST_F(Competition, RankingsOrderByLevelThenCrownsAndPage)
{
    // The two players of level 60 tie until the crowns put players[2] ahead. With three records to
    // a page, players[0] of level 5 comes fourth and falls on the second page, which is the last
    // and so has no next cursor.
    std::vector<Player> players = {NewPlayer(5), NewPlayer(60), NewPlayer(60), NewPlayer(9)};
    Win(players[2], "Crown", 3);
    RequestRecordsDTO request{.LeaderboardId = "Level_Leaderboard_" + Settings.Location, .Limit = 3};
    auto first = Get<LeaderboardRecordsDTO>(players[0], "leaderboard_players", ToJson(request));
    EXPECT_EQ(RankOf(players[2], first), 1);
    EXPECT_EQ(first.Records->at(0).Score, 61);
    EXPECT_EQ(first.Records->at(0).SubScore, 3);
    request.Cursor = first.NextCursor;
    auto second = Get<LeaderboardRecordsDTO>(players[0], "leaderboard_players", ToJson(request));
    EXPECT_EQ(RankOf(players[0], second), 4);
    EXPECT_EQ(second.NextCursor, "");
    request.Cursor = second.PreviousCursor;
    EXPECT_EQ(Call(players[0], "leaderboard_players", ToJson(request)), ToJson(first)) << "the page before";

    NewTeam(players[1]);
    std::string best = NewTeam(players[0], {players[3]});
    // The members count 6 and 10, one more than the levels given to NewPlayer, just as level 60
    // shows as 61 above. With the 50 won here that makes 66, enough to pass the other team's 61.
    Win(players[3], "Level", 50);
    auto teams =
        Get<TeamLeaderboardRecordsDTO>(players[0], "leaderboard_teams", R"({"LeaderboardId":"Team_Leaderboard"})");
    EXPECT_EQ(teams.Records->at(0).Id, best);
    EXPECT_EQ(teams.Records->at(0).Score, 66);
    EXPECT_EQ(teams.Records->at(0).Capacity, "2/50");

    // Asks the server anew at each call, since the share of active members changes with the clock
    // and not only with wins.
    auto activity = [&] { return Get<TeamData>(players[0], "teams_get_data", best).GetActivity(); };
    EXPECT_EQ(activity(), 50) << "one of the two has won a level this week";
    Now += Week;
    EXPECT_EQ(activity(), 0);
}

TEST_F(Competition, WhoHasAsManyFriendsAsPossibleIsRankedAmongThem)
{
    Player last;
    std::vector<std::string> owners;
    while (owners.size() <= FriendList::MaxFriends) owners.push_back((last = NewPlayer()).Id);
    // The list holds one id more than MaxFriends: the friends and the player. All have the same
    // level and the last one made ranks behind the rest, so 101 shows that nobody was cut off,
    // although Limit is 100.
    RequestRecordsDTO request{.LeaderboardId = "Level_Leaderboard", .Limit = 100, .OwnersId = owners};
    EXPECT_EQ(RankOf(last, Get<LeaderboardRecordsDTO>(last, "leaderboard_players_id", ToJson(request))), 101);
}

TEST_F(Competition, TheLevelTournamentGroupsByTwentyAndSegmentAndPaysEachRankOnce)
{
    std::vector<Player> players;
    // The first twenty fill one group and players[20] opens another. In the full group players[1]
    // leads with 9 and the others tie at 2, so players[0] is second and players[i] from 2 on has
    // rank i + 1.
    for (int i = 0; i < 21; ++i) Win(players.emplace_back(NewPlayer(20)), "StarCup", i == 1 ? 9 : 2);
    Player ahead = NewPlayer(45);
    Win(ahead, "StarCup", 1);
    auto running = Get<LevelTournamentDTO>(players[0], "level_tournament_get");
    EXPECT_EQ(running.RecordsDto->Records->size(), 20u);
    EXPECT_EQ(running.EndTs, Monday + 2 * Day);
    EXPECT_EQ(RankOf(players[0], running.RecordsDto), 2);  // of equals, who was there first
    for (const Player& alone : {players[20], ahead})
        EXPECT_EQ(Get<LevelTournamentDTO>(alone, "level_tournament_get").RecordsDto->Records->size(), 1u);
    EXPECT_EQ(StatusOfCall(players[0], "level_tournament_claim", running.Id), 409);

    // This lies past the end at Monday + 2 days and inside the next tournament. The win below
    // counts for that one, yet the get still answers the old one until it is claimed.
    Now += 3 * Day;
    Win(players[0], "StarCup", 50);  // for the next one
    EXPECT_EQ(Get<LevelTournamentDTO>(players[0], "level_tournament_get").Id, running.Id);
    // A tournament is claimed by its own group: this player of a higher level was never in it, so
    // the id is not found for her.
    EXPECT_EQ(StatusOfCall(ahead, "level_tournament_claim", running.Id), 404);
    EXPECT_EQ(Get<PendingPrizeDTO>(players[0], "level_tournament_claim", running.Id).Prize.Rewards.at(0).Value, 300);
    EXPECT_EQ(Call(players[0], "level_tournament_claim", running.Id), "");
    EXPECT_EQ(Owned(players[0], "Coin"), 1300);
    EXPECT_EQ(Owned(players[0], "StarCup_2"), 1);
    // With rank 16 there is no prize, but the claim still settles the tournament: the profile
    // drops its id, so that the player is free for the next one.
    EXPECT_EQ(Call(players[15], "level_tournament_claim", running.Id), "");

    EXPECT_EQ(Call(players[15], "users_get_profile").find("Level_Tournament_Id"), std::string::npos);
    auto next = Get<LevelTournamentDTO>(players[0], "level_tournament_get");
    EXPECT_EQ(next.EndTs, Monday + 5 * Day);
    // The 50 stand alone here; the 2 of the ended tournament are not carried over.
    EXPECT_EQ(next.RecordsDto->Records->at(0).Score, 50);
}

TEST_F(Competition, WhatWasEnteredAndClaimedBeforeTheClockWasSetBackHoldsUpNothing)
{
    Player anna = NewPlayer(30);
    NewTeam(anna);
    // One round enters both contests, the level tournament by StarCup and the team chest by Star,
    // and yields the end of the former.
    auto play = [&] {
        Win(anna, "StarCup", 1);
        Win(anna, "Star", 30);
        return Get<LevelTournamentDTO>(anna, "level_tournament_get").EndTs;
    };
    Now += 3 * Week;
    const int32_t later = play();
    Now += 5 * Day;
    Call(anna, "in_team_tournament_claim", Get<InTeamTournamentDTO>(anna, "in_team_tournament_get").Id);

    Now = Monday + Hour;
    // The schedule repeats weekly, so the same weekday three weeks earlier must end exactly three
    // weeks earlier. An answer equal to later would mean that the entry from the future still
    // holds the player.
    EXPECT_EQ(play(), later - 3 * Week);
    Now += 5 * Day;
    auto chest = Get<InTeamTournamentDTO>(anna, "in_team_tournament_get");
    // The 30 are those of the second round; the stars won three weeks ahead belong to another
    // period and would make it 60.
    EXPECT_EQ(chest.Score, 30);
    EXPECT_EQ(chest.EndTs, Monday + 4 * Day);
    EXPECT_FALSE(chest.ChestsState.back()) << "it is still to be claimed";
}

TEST_F(Competition, TheLeaguesPrizeListsTakeTurns)
{
    Player anna = NewPlayer(60);
    // Level 59 is one too low for the league, which the server answers with an empty id and not
    // with an error.
    EXPECT_EQ(Get<RoyalLeagueDTO>(NewPlayer(59), "royal_league_get").Id, "");
    for (int league = 0; league < 2; ++league)
    {
        Win(anna, "ProfileCrown", 1);
        Now += 2 * Week;
        auto ended = Get<RoyalLeagueDTO>(anna, "royal_league_get");
        EXPECT_EQ(StatusOfCall(anna, "level_tournament_claim", ended.Id), 404) << "it pays by other lists";
        auto prize = Get<PendingPrizeDTO>(anna, "royal_league_claim", ended.Id).Prize.Rewards;
        // Either list may come first, so the loop only checks that the prize fits the announced
        // type. The sums below show that both had their turn: 1000 coins more and 5 Disco.
        EXPECT_EQ(prize.at(0).Id, ended.PrizeType == 2 ? "Disco" : "Coin");
    }
    EXPECT_EQ(Owned(anna, "Coin"), 2000);
    EXPECT_EQ(Owned(anna, "Disco"), 5);
}

TEST_F(Competition, ATeamChestOpensOnceAPeriodWhateverTeamsOneJoins)
{
    Player anna = NewPlayer(30), ben = NewPlayer(30), carla = NewPlayer(30);
    std::string team = NewTeam(anna, {ben}), other = NewTeam(carla);
    // The first chest opens at 30 stars of the whole team: at 29 it is refused, and the one star
    // more opens it also for Ben, who has won none himself.
    Win(anna, "Star", 29);
    EXPECT_EQ(StatusOfCall(ben, "in_team_tournament_open_chest", "0"), 409);
    Win(anna, "Star", 1);
    // Carla's team reaches the chest too, so that Ben is refused a second payment there for having
    // opened one, and not for a lack of stars.
    Win(carla, "Star", 30);
    for (int i = 0; i < 2; ++i) Call(ben, "in_team_tournament_open_chest", "0");
    Status(ben, "POST", "/groups/" + team + "/leave");
    EXPECT_EQ(Call(ben, "users_get_profile").find(ProfileMark::ChestEnd), std::string::npos);
    Call(ben, "teams_join", other);
    Call(ben, "in_team_tournament_open_chest", "0");
    // He has tried three times with two teams and is paid once, 1000 + 50.
    EXPECT_EQ(Owned(ben, "Coin"), 1050);

    Now += Week;  // the next period runs, but the unclaimed one comes first
    auto ended = Get<InTeamTournamentDTO>(anna, "in_team_tournament_get");
    EXPECT_EQ(ended.EndTs, Monday + 4 * Day);
    // Carla belongs to another team, so this id is unknown to her (404). The late member below
    // does belong to the team, but came after the end, which is a conflict (409).
    EXPECT_EQ(StatusOfCall(carla, "in_team_tournament_claim", ended.Id), 404);
    Player late = NewPlayer(30);
    Call(late, "teams_join", team);
    EXPECT_EQ(StatusOfCall(late, "in_team_tournament_claim", ended.Id), 409);
    EXPECT_EQ(Owned(late, "Coin"), 1000);
    for (int i = 0; i < 2; ++i) Call(anna, "in_team_tournament_claim", ended.Id);
    EXPECT_EQ(Owned(anna, "Disco"), 1);
    EXPECT_EQ(Owned(anna, "Coin"), 1050);  // the chest that she had left closed

    // That claim came while the next period was running, whose result is shown all the same.
    Win(anna, "Star", 1);
    Now += Week;
    ended = Get<InTeamTournamentDTO>(anna, "in_team_tournament_get");
    // The second period started while the first was still unclaimed, so the late claim must not
    // have skipped it.
    EXPECT_EQ(ended.StartTs, Monday + Week);
    Call(anna, "in_team_tournament_claim", ended.Id);
    EXPECT_EQ(Owned(anna, "Disco"), 2);
}

TEST_F(Competition, AWinThatWasMadeInTimeCountsAlsoWhenItArrivesAfterTheEnd)
{
    Player anna = NewPlayer(40);
    NewTeam(anna);
    // Both kinds of tournament are reduced to the same pair, so one loop can check them. The chest
    // comes first because the clock only moves forward here: an hour after its end the battle is
    // running.
    const auto standing = [&](bool isBattle) {
        return isBattle ? StandingIn<TeamsTournamentDTO>(anna, "teams_tournament_get")
                        : StandingIn<InTeamTournamentDTO>(anna, "in_team_tournament_get");
    };
    for (const bool isBattle : {false, true})
    {
        const auto [end, stars] = standing(isBattle);
        Now = end + Hour;
        // The end is exclusive: a win made one second before it counts, one made at the end does
        // not. The expected score is therefore stars + 1 after both.
        for (const int64_t madeAt : {end - 1, end})
        {
            WinBelated(anna, 1, madeAt);
            EXPECT_EQ(standing(isBattle).second, stars + 1) << isBattle;
        }
    }
}

TEST_F(Competition, WhoJoinsATeamAfterAPeriodsEndGetsNothingOfWhatItReached)
{
    Player anna = NewPlayer(30), ben = NewPlayer(30), carla = NewPlayer(30), dora = NewPlayer(30);
    std::string former = NewTeam(anna), team = NewTeam(ben, {}, TeamType::Closed);
    // The team is closed, so this is a request that waits until Ben promotes her in the loop
    // below, after the period has ended.
    Call(dora, "teams_join", team);
    Win(anna, "Star", 1);
    Win(ben, "Star", 30);
    Now += 5 * Day;  // between two periods
    // Anna settles the period with her former team first. Whatever the new team has reached must
    // then not pay her a second time.
    Call(anna, "in_team_tournament_claim", Get<InTeamTournamentDTO>(anna, "in_team_tournament_get").Id);
    Status(anna, "POST", "/groups/" + former + "/leave");
    for (const Player& late : {anna, carla}) Call(late, "teams_join", team);
    for (const Player& late : {anna, carla, dora})  // who had asked in time, but was let in after the end
    {
        Status(ben, "POST", "/groups/" + team + "/promote?users=" + late.Id);
        EXPECT_EQ(Call(late, "users_get_profile").find("InTeam_Tournament_EndTs"), std::string::npos);
        const std::vector<bool> chests = Get<InTeamTournamentDTO>(late, "in_team_tournament_get").ChestsState;
        EXPECT_EQ(chests, std::vector<bool>(4, true)) << "the game offers what is neither opened nor claimed";
        EXPECT_EQ(StatusOfCall(late, "in_team_tournament_open_chest", "0"), 409);
        EXPECT_EQ(Owned(late, "Coin"), 1000);
    }

    // The win was made within the ended period but is sent from the new team. It must not reopen
    // that period for her: the last entry stays settled and she keeps the one Disco of her own
    // claim.
    WinBelated(anna, 1, Monday + 2 * Hour);  // for her new team
    EXPECT_TRUE(Get<InTeamTournamentDTO>(anna, "in_team_tournament_get").ChestsState.back());
    EXPECT_EQ(Owned(anna, "Disco"), 1) << "the period has paid its rank once";
}

TEST_F(Competition, WhoOpenedAChestIsPaidTheOthersAlsoAfterChangingTeams)
{
    Player anna = NewPlayer(30), ben = NewPlayer(30);
    NewTeam(anna, {ben});
    const std::string next = NewTeam(NewPlayer(30));
    Win(anna, "Star", 30);
    Call(ben, "in_team_tournament_open_chest", "0");
    // With 150 stars the team reaches further chests, which Ben has not opened when the period
    // ends.
    Win(anna, "Star", 120);
    Now += 5 * Day;
    Call(ben, "teams_change", next);
    for (int i = 0; i < 2; ++i) Call(ben, "in_team_tournament_get");
    // The 1000 at the start, 50 for the chest he opened and 200 for the others, paid once although
    // he asks twice.
    EXPECT_EQ(Owned(ben, "Coin"), 1250);
}

TEST_F(Competition, ABattleClaimAnswersTheEndedBattleAndPaysTeamAndMemberOnce)
{
    Player anna = NewPlayer(40), ben = NewPlayer(40), carla = NewPlayer(40), late = NewPlayer(40);
    NewTeam(anna, {ben});
    std::string winner = NewTeam(carla);
    Win(anna, "Star", 99);  // on a Monday there is none
    Now += 4 * Day;
    Win(anna, "Star", 2);
    Win(ben, "Star", 3);
    Win(carla, "Star", 6);
    auto running = Get<TeamsTournamentDTO>(anna, "teams_tournament_get");
    // The 2 and 3 won during the battle. The 99 from Monday are left out, which is why the other
    // team leads with 6.
    EXPECT_EQ(running.Score, 5);
    EXPECT_EQ(running.TeamRecords->Records->at(0).Id, winner);

    Now += Week;
    for (int i = 0; i < 2; ++i)
    {
        auto claimed = Get<TeamsTournamentDTO>(anna, "teams_tournament_claim");
        // By now the next battle is running, but the claim answers the ended one, and the repeated
        // claim does so again. A claim time after the start is how the answer says that it is
        // settled.
        EXPECT_EQ(claimed.Id, running.Id);
        EXPECT_GT(claimed.LastClaimTs, claimed.StartTs);
    }
    // A claim marks the member who made it and nobody else in the team, so Ben can still make his
    // own.
    for (auto [player, hasClaimed] : {std::pair(anna, true), {ben, false}})
        EXPECT_EQ(Call(player, "users_get_profile").find(ProfileMark::BattleFinished) != std::string::npos, hasClaimed);
    EXPECT_EQ(Owned(anna, "Coin"), 1300);
    EXPECT_EQ(Owned(anna, "RowPowerUp"), 1);
    // After the claim the get moves on to the battle now running, which has not been claimed yet.
    EXPECT_EQ(Get<TeamsTournamentDTO>(anna, "teams_tournament_get").LastClaimTs, 0);

    Call(late, "teams_join", winner);
    Call(late, "teams_tournament_claim");
    EXPECT_EQ(Owned(late, "Coin"), 1000) << "joining the winners after the end pays nothing";
}

TEST_F(Competition, ABattleThatTheGameNoLongerOffersIsPaidAllTheSame)
{
    Player anna = NewPlayer(40), ben = NewPlayer(40);
    NewTeam(anna, {ben});
    const std::string next = NewTeam(NewPlayer(40));
    Now += 4 * Day;
    Win(anna, "Star", 2);
    Win(ben, "Star", 3);
    Now += 3 * Day;  // it has ended
    Call(ben, "teams_change", next);
    // Whichever of the two is called first, Ben has his 500 for the old team by then, and the
    // second call adds nothing.
    for (const char* procedure : {"teams_tournament_get", "teams_tournament_claim"})
    {
        const auto shown = Get<TeamsTournamentDTO>(ben, procedure);
        EXPECT_GT(shown.LastClaimTs, shown.StartTs) << "nothing is left to claim with the new team";
        EXPECT_EQ(Owned(ben, "Coin"), 1500);
    }

    // Ben's payment leaves Anna's open. She stays in the team and asks only a week later, when the
    // battle is no longer offered, and is still paid 500, once.
    EXPECT_EQ(Owned(anna, "Coin"), 1000);
    Now += Week;
    for (int i = 0; i < 2; ++i) Call(anna, "teams_tournament_get");
    EXPECT_EQ(Owned(anna, "Coin"), 1500);
}

TEST_F(Competition, ComputerPlayersFillTheGroupsAndTenWinsPassEnoughOfThem)
{
    StartWithSamples();
    Player anna = NewPlayer(20), ben = NewPlayer(25);
    for (int period = 0; period < 6; ++period)
    {
        Win(anna, "StarCup", 13);
        Win(ben, "StarCup", 1);
        auto begun = Get<LevelTournamentDTO>(anna, "level_tournament_get");
        // The end is exclusive, so at this very second the tournament is over and the same get
        // answers its final table.
        Now = begun.EndTs;
        auto ended = Get<LevelTournamentDTO>(anna, "level_tournament_get");
        EXPECT_EQ(ended.RecordsDto->Records->size(), 20u);
        // Sixth place scores more at the end than at the beginning although no player of the test
        // has won anything in between: the computer players go on scoring.
        EXPECT_GT(ended.RecordsDto->Records->at(5).Score, begun.RecordsDto->Records->at(5).Score);
        // A rank above 10 also proves that Ben is in Anna's group, since RankOf gives 0 for
        // someone missing.
        EXPECT_GT(RankOf(ben, ended.RecordsDto), 10);
        EXPECT_LE(RankOf(anna, ended.RecordsDto), 10);
        EXPECT_GE(RankOf(anna, ended.RecordsDto), 1) << "a computer player has given way to Ben, not she";
        // Both have to claim, or the next round would be shown this tournament again.
        for (const Player& player : {anna, ben}) Call(player, "level_tournament_claim", ended.Id);
    }
}
