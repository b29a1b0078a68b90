#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"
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

    Service<GameRewardAnimations> _animations;
    Service<FlightTargets> _targets;
    Service<const LevelResults> _levelResults;
    Service<MiniGameResults> _miniGameResults;
    Service<const UserWallet> _wallet;
    Service<const MenuState> _menuState;
    Service<const LevelTournamentDef> _tournamentDef;
    Service<const LevelsData> _levelsData;
    Service<const PlayerPrefsPro> _preferences;
};
