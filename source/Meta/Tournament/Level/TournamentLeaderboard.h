#pragma once
#include "Framework/Tournament/Leaderboard.h"
#include "Meta/Leaderboard/LeaderboardHandler.h"

class IBankApi;
class IStorageSync;
class ITournamentApi;
class LevelTournamentDef;
class MyProfile;
class TournamentDialog;
class TournamentMarks;
class TournamentPrizes;
class UserWallet;

// The standings of the player's level tournament and, once it has ended, the claim.
class TournamentLeaderboard : public LeaderboardHandler
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<bool> LoadLeaderboardRecords(CancelToken load) override;
    void SetItem(SceneObject& row, int index) override;
    int MyRank() const;
    Task<> TimerTask(int64_t end);
    Task<> BtnClaimClicked();
    void LeaveTournament();
    Task<> EnterNext();

    Ref<TournamentDialog> _dialog;
    std::vector<std::string> _chestDialogs;  // by rank
    Service<ITournamentApi> _tournamentApi;
    Service<LevelTournamentDef> _tournamentDef;
    Service<TournamentMarks> _marks;
    Service<TournamentPrizes> _prizes;
    Service<IStorageSync> _storageSync;
    Service<MyProfile> _myProfile;
    Service<IBankApi> _bankApi;
    Service<UserWallet> _userWallet;
    std::string _tournamentId;
    std::vector<LeaderboardRecord> _records;
};
