#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/Storage/OnlineStorageObject.h"

// What the server configures of the four tournaments.

class LevelTournamentDef : public DefinitionObject
{
public:
    int32_t UnlockLevel() const { return _unlockLevel; }
    int32_t PlayersCount() const { return _playersCount; }
    int32_t LevelsPerSegment() const { return _levelsPerSegment; }       // players of one segment of the road meet
    const std::vector<BankItemList>& Prizes() const { return _prizes; }  // by rank
    std::string DefinitionId() const override { return "level_tournament_def"; }
    void Fields(FieldList& f) override;

private:
    int32_t _unlockLevel = 0, _playersCount = 0, _levelsPerSegment = 0;
    std::vector<BankItemList> _prizes;
};

struct InTeamTournamentStep
{
    std::vector<int32_t> Steps;  // scores that open the chests of one row
    void Fields(FieldList& f);
};

struct InTeamTournamentPrize
{
    int32_t UnlockScore = 0;
    BankItemList Prizes;
    void Fields(FieldList& f);
};

class InTeamTournamentDef : public DefinitionObject
{
public:
    int32_t UnlockLevel = 0;
    std::vector<InTeamTournamentStep> ScoreSteps;
    std::vector<InTeamTournamentPrize> Prizes;
    std::vector<BankItemList> TopPlayerPrizes;

    std::string DefinitionId() const override { return "in_team_tournament_def"; }
    void Fields(FieldList& f) override;
};

class TeamsTournamentDef : public DefinitionObject
{
public:
    int32_t UnlockLevel = 0, TeamsCount = 0;
    std::vector<BankItemList> TopTeamPrizes, TopPlayerPrizes;

    std::string DefinitionId() const override { return "teams_tournament_def"; }
    void Fields(FieldList& f) override;
};

class RoyalLeagueDef : public DefinitionObject
{
public:
    int32_t PlayersCount() const { return _playersCount; }
    const std::vector<BankItemList>& Prizes1() const { return _prizes1; }
    const std::vector<BankItemList>& Prizes2() const { return _prizes2; }
    std::string DefinitionId() const override { return "royal_league_def"; }
    void Fields(FieldList& f) override;

private:
    int32_t _playersCount = 0;
    std::vector<BankItemList> _prizes1, _prizes2;
};
