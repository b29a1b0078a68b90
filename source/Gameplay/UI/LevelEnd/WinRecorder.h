#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Storage/StorageTopics.h"
#include "Gameplay/UI/LevelEnd/WinFactsFinder.h"

class BankDef;
class IBankApi;
class IRecordApi;
class IStorageApi;
class PlayerPrefsPro;
class SeagullGiftData;
class TournamentEntry;
class WinStreakData;
struct LevelResults;

// The bookkeeping of a won level: the record for the server, the heart that comes back, streak, gift and tournament,
// and the results that the menu shows. RecordOfWin lists the wallet's items; whatever else a win counts for belongs
// here.
class WinRecorder : public Object
{
public:
    // As soon as the winning move begins, with what the last boosters will bring. A second call does nothing.
    void RecordWin(DifficultyPrize prize, int finalCoins);
    Task<> FinishWin();  // ends when the menu can show the results

private:
    Task<> SendPreWinRequest(WinFacts facts, int finalCoins);
    void FillHeart(BankMeta meta);

    Service<WinFactsFinder> _facts;
    Service<TournamentEntry> _tournament;
    Service<LevelResults> _results;
    Service<UserWallet> _wallet;
    Service<const BankDef> _bankDef;
    Service<IBankApi> _bankApi;
    Service<IRecordApi> _records;
    Service<IStorageApi> _storage;
    Service<const IOnlineTime> _time;
    Service<PlayerPrefsPro> _preferences;
    Service<WinStreakData> _streak;
    Service<SeagullGiftData> _gift;
    Service<Topic<NeedUserUpdate>> _needUser;
    Service<Topic<NeedTeamUpdate>> _needTeam;
    Service<Topic<NeedEventsUpdate>> _needEvents;
    std::optional<Task<>> _recording;
};
