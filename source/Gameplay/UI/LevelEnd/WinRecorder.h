#pragma once
#include "Common/Level/LevelsData.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

class Scope;
struct WinFacts;

// The bookkeeping of a won level: the record for the server, the heart that comes back, streak, gift and tournament, and
// the results that the menu shows. Whatever else a win counts for is added here; RecordOfWin lists its wallet items.
class WinRecorder : public Object
{
public:
    explicit WinRecorder(Scope& level) : _level(level) {}

    void RecordWin(DifficultyPrize prize);  // as soon as the winning move begins; a second call does nothing
    void ReportFinish(int remainingMoves);  // to the operators, when that move has played
    Task<> AddCoinToWin(int coins);         // what the last boosters brought

private:
    Task<> SendPreWinRequest(DifficultyPrize prize);
    WinFacts FindFacts(DifficultyPrize prize) const;
    bool UnlocksMergePrize(int level) const;
    void FillHeart(BankMeta meta);
    void SaveStreakAndGift(int level);
    void JoinTournament();
    int64_t Now() const;

    Scope& _level;
    std::optional<Task<>> _recording;
};
