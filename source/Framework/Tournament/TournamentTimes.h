#pragma once
#include "Framework/Storage/OnlineStorageObject.h"
#include "Framework/Storage/Period.h"

// The clocks of the four tournaments: an authored first period, from which the current one is counted on. Only the
// server changes them.

class TournamentClock : public StorageObject
{
public:
    bool IsServersAlone() const override { return true; }
};

class TournamentTime : public TournamentClock
{
public:
    int32_t Index = 0;  // of the period that was last asked for: they last 2, 3 and 2 days in turn

    int64_t GetEndTs(int64_t nowTime);
    std::string StorageId() const override { return "tournament_time"; }
    void Fields(FieldList& f) override;

private:
    int64_t _firstEndTs = 0;
    int32_t _firstIndex = 0;
};

class InTeamTournamentTime : public TournamentClock, public WeeklyPeriod
{
public:
    int64_t CalculateStartTsBasedOnEndTs(int64_t endTs) const { return AddCapped(endTs, -_duration); }
    void SetDuration(int64_t seconds) { _duration = seconds; }  // authored, not stored

    std::string StorageId() const override { return "in_team_tournament_time"; }
    bool IgnoreCache() const override { return true; }
    void Fields(FieldList& f) override;

private:
    int64_t _duration = 52200;
};

class TeamsTournamentTime : public TournamentClock, public WeeklyPeriod
{
public:
    static constexpr int64_t Duration = 3 * Day;

    int64_t CalculateStartTsBasedOnEndTs(int64_t endTs) const { return AddCapped(endTs, -Duration); }

    std::string StorageId() const override { return "teams_tournament_time"; }
    bool IgnoreCache() const override { return true; }
    void Fields(FieldList& f) override;
};

class RoyalLeagueTime : public TournamentClock
{
public:
    int64_t GetEndTs(int64_t nowTime) const { return NextAfter(_endTs, nowTime, 2 * Week); }
    int32_t UnlockLevel() const { return _unlockLevel; }

    std::string StorageId() const override { return "royal_league_time"; }
    bool IgnoreCache() const override { return true; }
    void Fields(FieldList& f) override;

private:
    int64_t _endTs = 0;
    int32_t _unlockLevel = 0;
};
