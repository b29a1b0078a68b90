#pragma once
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
    WinRecorder(WinFactsFinder& facts, TournamentEntry& tournament, LevelResults& results, UserWallet& wallet,
        const BankDef& bankDef, IBankApi& bankApi, IRecordApi& records, IStorageApi& storage, const IOnlineTime& time,
        PlayerPrefsPro& preferences, WinStreakData& streak, SeagullGiftData& gift, Topic<NeedUserUpdate>& needUser,
        Topic<NeedTeamUpdate>& needTeam, Topic<NeedEventsUpdate>& needEvents);

    // As soon as the winning move begins, with what the last boosters will bring. A second call does nothing.
    void RecordWin(DifficultyPrize prize, int finalCoins);
    Task<> FinishWin();  // ends when the menu can show the results

private:
    Task<> SendPreWinRequest(WinFacts facts, int finalCoins);
    void FillHeart(BankMeta meta);

    WinFactsFinder& _facts;
    TournamentEntry& _tournament;
    LevelResults& _results;
    UserWallet& _wallet;
    const BankDef& _bankDef;
    IBankApi& _bankApi;
    IRecordApi& _records;
    IStorageApi& _storage;
    const IOnlineTime& _time;
    PlayerPrefsPro& _preferences;
    WinStreakData& _streak;
    SeagullGiftData& _gift;
    Topic<NeedUserUpdate>& _needUser;
    Topic<NeedTeamUpdate>& _needTeam;
    Topic<NeedEventsUpdate>& _needEvents;
    std::optional<Task<>> _recording;
};
