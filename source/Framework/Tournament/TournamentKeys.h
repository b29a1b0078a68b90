#pragma once
// Entries of the profile's metadata. The server writes its own copies, so a read of the profile keeps them.
namespace ProfileMark
{
inline constexpr char LevelId[] = "Level_Tournament_Id", LevelEnd[] = "Level_Tournament_EndTs";
inline constexpr char ChestEnd[] = "InTeam_Tournament_EndTs", ChestFinished[] = "InTeam_Tournament_Finished";
inline constexpr char BattleFinished[] = "Teams_Tournament_Finished";
inline constexpr char LeagueId[] = "Royal_League_Id", LeagueEnd[] = "Royal_League_EndTs";
inline constexpr char LeagueClaimed[] = "Royal_League_ClaimTs";
}  // namespace ProfileMark

// Stored preferences.
namespace DeviceMark
{
inline constexpr char LevelJoined[] = "Level_Tournament_Id";  // until the gift for joining is taken
inline constexpr char ChestEntered[] = "InTeam_Tournament_Entered", ChestFinished[] = "InTeam_Tournament_Finished";
inline constexpr char ChestIntroduced[] = "JoinTeamChestTime", ChestScore[] = "TeamChest_LastScore";
inline constexpr char BattleEntered[] = "Teams_Tournament_Entered";
inline constexpr char LeagueRank[] = "ChampLastRank";
inline constexpr char LeagueUnlockLevel[] = "Champ_UnlockLevel", LeagueMaxLevel[] = "Champ_MaxLevel";
}  // namespace DeviceMark
