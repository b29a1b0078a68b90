#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

class FlightTargets;
class GameRewardAnimations;
class LevelsData;
class LevelTournamentDef;
class PlayerPrefsPro;
class UserWallet;
struct LevelResults;
struct MenuState;
struct MiniGameResults;

// Flies what a mini-game and a won level have brought to the counters, when the menu opens. A service of the menu.
class ResultRewards : public Object
{
public:
    ResultRewards(GameRewardAnimations& animations, FlightTargets& targets, const LevelResults& levelResults,
        MiniGameResults& miniGameResults, const UserWallet& wallet, const MenuState& menuState,
        const LevelTournamentDef& tournamentDef, const LevelsData& levelsData, const PlayerPrefsPro& preferences);

    void PreparePrize();   // sets the counters back by what the won level will bring
    Task<> ExecuteTask();  // however it ends, every counter follows the wallet afterwards

    Task<> ShowMiniGameResults(CancelToken ct);
    Task<> ShowLevelResults(CancelToken ct);

private:
    Task<> FlyMiniGamePrizes(CancelToken ct);
    Task<> FlyLevelPrizes(CancelToken ct);
    Task<> FlyStars(int stars, int factor, CancelToken ct);
    Task<> FlyKeys(int keys, int factor, CancelToken ct);
    Task<> EndMadnessFlights();

    bool HasWon() const;
    bool IsStarChestActive() const;

    GameRewardAnimations& _animations;
    FlightTargets& _targets;
    const LevelResults& _levelResults;
    MiniGameResults& _miniGameResults;
    const UserWallet& _wallet;
    const MenuState& _menuState;
    const LevelTournamentDef& _tournamentDef;
    const LevelsData& _levelsData;
    const PlayerPrefsPro& _preferences;
};
