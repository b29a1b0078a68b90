#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"
#include "MiniGames/Arcade/MiniGameCatalogue.h"
#include <map>

class IBankApi;
class ProgressionDataManager;
class UserWallet;
struct IRemoteTexts;

// Which level offers which game, which game is played next, and what a win or a skip does to the offers.
class MiniGamesCollection : public Object, public IStart
{
public:
    std::optional<MiniGameLevelData> CurrentData;  // the offer that the last CheckLevel found

    MiniGameRef CheckLevel(int level);  // the game that the level offers now, which is then selected; or none
    MiniGameRef GetGame();              // the selected one; without a selection, that of the player's level
    void SetGameTemp(MiniGameRef game) { _current = std::move(game); }  // selects it, whatever the level offers

    // Both end the offer of the player's level.
    void SkipMiniGame();
    void SetWin();

private:
    void Start() override { GetConfigs().Forget(); }
    Task<> GetConfigs();
    std::optional<MiniGameLevelData> OfferAt(int level) const;
    void UpdateUserWallet(const char* reason);

    Service<const MiniGameCatalogue> _catalogue;
    Service<const UserWallet> _wallet;
    Service<IBankApi> _bankApi;
    Service<ProgressionDataManager> _progression;
    Service<IRemoteTexts> _configs;

    std::vector<MiniGameLevelData> _offers = _catalogue->LevelBaseMiniGames;  // until the operators send others
    MiniGameRef _current;
    std::map<MiniGameNames, int> _skipCount;  // in this run of the program
};
